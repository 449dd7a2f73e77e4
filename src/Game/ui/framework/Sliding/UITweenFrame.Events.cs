namespace Marchwyn.UI;

/// <summary>The frame's visibility events.</summary>
public sealed partial class UITweenFrame
{
    public delegate void OnUITweenFrameVisibilityChangedHandler(bool isVisible);

    [PublicAPI]
    public static event OnUITweenFrameVisibilityChangedHandler? OnUITweenFrameVisibilityChanged;

    public delegate void OnHighScoreVisibilityChangedHandler(bool isVisible);

    public static event OnHighScoreVisibilityChangedHandler? OnHighScoreVisibilityChanged;

    public delegate void OnMissionVisibilityChangedHandler(bool isVisible);

    public static event OnMissionVisibilityChangedHandler? OnMissionVisibilityChanged;

    public void SetIsVisible()
    {
        IsVisible = true;
        ShowButton(SpriteButtonIn);
        OnUITweenFrameVisibilityChanged?.Invoke(true);
    }

    public void SetIsInVisible()
    {
        IsVisible = false;
        ShowButton(SpriteButtonOut);
        OnUITweenFrameVisibilityChanged?.Invoke(false);
        if (IsConnectedToHighScorePanel)
            OnHighScoreVisibilityChanged?.Invoke(false);
        if (IsConnectedToMissionPanel)
            OnMissionVisibilityChanged?.Invoke(false);
    }

    private void RaisePanelEvents(bool isVisible)
    {
        if (IsConnectedToMissionPanel)
            OnMissionVisibilityChanged?.Invoke(isVisible);
        if (IsConnectedToHighScorePanel)
            OnHighScoreVisibilityChanged?.Invoke(isVisible);
    }

    private void ShowButton(Sprite? sprite)
    {
        if (InOutImage is not null)
            InOutImage.Sprite = sprite;
    }
}
