namespace Marchwyn.UI;

/// <summary>The dark backdrop of the score frames; a tap on it closes them.</summary>
public sealed class UIScoreDarkBackground : Component
{
    public delegate void OnScoreDarkBackgroundTappedHandler();

    public static event OnScoreDarkBackgroundTappedHandler? OnScoreDarkBackgroundTapped;

    public void ActionOnTap() => OnScoreDarkBackgroundTapped?.Invoke();
}
