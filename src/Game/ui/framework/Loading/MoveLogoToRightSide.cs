/*
 * Puts LogoRectTransform back at the local origin when a game panel opens or closes, a round
 * finishes or OnCancelGameStarted is raised.
 */
namespace Marchwyn.UI;

/// <summary>Resets the logo's position when the in-match panels change.</summary>
public sealed class MoveLogoToRightSide : Component
{
    public Rect LogoRectTransform { get; set; }

    /// <summary>
    /// The events are static and outlive this component, so each subscription needs its counterpart
    /// in Disabled; otherwise a disabled logo would still be reset.
    /// </summary>
    protected override void Enabled()
    {
        GUIController.OnGamePanelOpenClose += HandleOnGamePanelOpenClose;
        LeaderboardController.OnRoundFinished += HandleOnRoundFinished;
        GameController.OnCancelGameStarted += ResetPosition;
    }

    protected override void Disabled()
    {
        GUIController.OnGamePanelOpenClose -= HandleOnGamePanelOpenClose;
        LeaderboardController.OnRoundFinished -= HandleOnRoundFinished;
        GameController.OnCancelGameStarted -= ResetPosition;
    }

    private void HandleOnGamePanelOpenClose(bool isAnyGamePanelOpen) => ResetPosition();

    private void HandleOnRoundFinished(RoomPlayer playerWhoWon) => ResetPosition();

    private void ResetPosition() => LogoRectTransform.Object.LocalPosition = Vector3.Zero;
}
