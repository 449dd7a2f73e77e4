/*
 * Keeps the input flags in step with the match. Enabled subscribes to the match, panel and goat
 * events, and Disabled unsubscribes. The handlers only set flags; Frame reads isTapAllowed,
 * isDelayActive and isInTutorial on its next run to decide whether a tap counts.
 */
namespace Marchwyn.Core;

/// <summary>Events that enable and disable input.</summary>
public sealed partial class InputController
{
    /// <summary>
    /// These events belong to types and keep a reference to this component. Each subscription
    /// therefore needs its counterpart in Disabled, or the handler would run twice after the
    /// component is enabled again.
    /// </summary>
    protected override void Enabled()
    {
        LogoAnimationCanvas.OnMatchCountdownStarted += HandleOnMatchCountdownStarted;
        LogoAnimationCanvas.OnMatchCountdownEnded += HandleOnMatchCountdownEnded;
        GameController.OnFriendsMatchStarted += HandleOnFriendsMatchStarted;
        GameController.OnRestart += HandleOnRestart;
        GameController.OnCancelGame += HandleOnCancelGame;
        LeaderboardController.OnRoundFinished += HandleOnRoundFinished;
        GUIController.OnGamePanelOpenClose += HandleOnGamePanelOpenClose;
        TerrorGoat.OnTerrorGoatStateChanged += HandleOnTerrorGoatStateChanged;
    }

    protected override void Disabled()
    {
        LogoAnimationCanvas.OnMatchCountdownStarted -= HandleOnMatchCountdownStarted;
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
        GameController.OnFriendsMatchStarted -= HandleOnFriendsMatchStarted;
        GameController.OnRestart -= HandleOnRestart;
        GameController.OnCancelGame -= HandleOnCancelGame;
        LeaderboardController.OnRoundFinished -= HandleOnRoundFinished;
        GUIController.OnGamePanelOpenClose -= HandleOnGamePanelOpenClose;
        TerrorGoat.OnTerrorGoatStateChanged -= HandleOnTerrorGoatStateChanged;
    }

    private void HandleOnMatchCountdownStarted() => isTapAllowed = IsInMatch = false;

    private void HandleOnMatchCountdownEnded(bool afterRespawn)
    {
        IsInMatch = true;
        // Set through the property, so OnActionFreeze listeners also hear that the freeze is over.
        ActionFreezeCoolDownIsActive = false;
        isDelayActive = false;
        // Frame uses this copy, so it has to be refreshed before taps are accepted.
        isInTutorial = TutorialController.Instance.IsInTutorial;
        // a friends' room takes no input until its round starts
        isTapAllowed = !NetworkController.Instance.IsWaitingForFriends;
    }

    /// <summary>
    /// Opens the input that the end of the countdown left closed in a friends' room.
    /// </summary>
    private void HandleOnFriendsMatchStarted() => isTapAllowed = true;

    /// <summary>
    /// Leaves isTapAllowed as it is; the end of the countdown decides about taps.
    /// </summary>
    private void HandleOnRestart() => IsInMatch = true;

    private void HandleOnCancelGame(bool forceCancel, bool skipWaitingTime) => IsInMatch = false;

    private void HandleOnRoundFinished(RoomPlayer playerWhoWon) => isTapAllowed = IsInMatch = false;

    private void HandleOnGamePanelOpenClose(bool isAnyGamePanelOpen) => isTapAllowed = IsInMatch = !isAnyGamePanelOpen;

    /// <summary>
    /// Goats of other groups change nothing: with local actor 2, an event for group 3 leaves the
    /// flag as it was.
    /// </summary>
    private void HandleOnTerrorGoatStateChanged(TerrorGoat terrorGoat, int groupId, bool isActive)
    {
        // no input while the local player's goat is running
        if (groupId == Multiplayer.Client.LocalPlayer.Actor)
            isTapAllowed = !isActive;
    }
}
