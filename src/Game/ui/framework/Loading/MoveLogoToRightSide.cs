namespace Marchwyn.UI;

/// <summary>Puts a logo back to its place when the panels of a match change.</summary>
public sealed class MoveLogoToRightSide : Component
{
    public Rect LogoRectTransform { get; set; }

    protected override void Enabled()
    {
        GUIController.OnGamePanelOpenClose += HandleOnGamePanelOpenClose;
        LeaderboardController.OnRoundFinished += HandleOnRoundFinished;
        GameController.OnCancelGameStarted += PutBack;
    }

    protected override void Disabled()
    {
        GUIController.OnGamePanelOpenClose -= HandleOnGamePanelOpenClose;
        LeaderboardController.OnRoundFinished -= HandleOnRoundFinished;
        GameController.OnCancelGameStarted -= PutBack;
    }

    private void HandleOnGamePanelOpenClose(bool isAnyGamePanelOpen) => PutBack();

    private void HandleOnRoundFinished(RoomPlayer playerWhoWon) => PutBack();

    private void PutBack() => LogoRectTransform.Object.LocalPosition = Vector3.Zero;
}
