/*
 * Connects the HUD to the game's static events. Enabled calls Subscribe and Disabled calls
 * Unsubscribe, so the two lists must match. The handlers switch the power-up permission, the bomb
 * and leave buttons, the top panel and the potion-wheel flag.
 */
namespace Marchwyn.UI;

// The events that show and hide the HUD's buttons.
public sealed partial class GuiGame
{
    private readonly AimingListener aiming;

    /// <summary>
    /// Built in the constructor because a field initializer can't refer to instance methods.
    /// </summary>
    public GuiGame() => aiming = new AimingListener(UpdateBombButton, HandleOnZoomInCameraForRangeAttack);

    private void Subscribe()
    {
        aiming.Subscribe();
        GameController.OnFriendsMatchStarted += HandleOnFriendsMatchStarted;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat += HandleOnPlayerBecomeGoldenGoat;
        MissionController.OnMissionComplete += HandleOnMissionComplete;
        TerrorGoat.OnTerrorGoatStateChanged += HandleOnTerrorGoatStateChanged;
        MainUIController.OnPotionWheelVisibilityChanged += HandleOnPotionWheelVisibilityChanged;
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
    }

    private void Unsubscribe()
    {
        aiming.Unsubscribe();
        GameController.OnFriendsMatchStarted -= HandleOnFriendsMatchStarted;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat -= HandleOnPlayerBecomeGoldenGoat;
        MissionController.OnMissionComplete -= HandleOnMissionComplete;
        TerrorGoat.OnTerrorGoatStateChanged -= HandleOnTerrorGoatStateChanged;
        MainUIController.OnPotionWheelVisibilityChanged -= HandleOnPotionWheelVisibilityChanged;
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
    }

    private void HandleOnFriendsMatchStarted()
    {
        // InitButtons overwrites this with the mission's rules, so the true lasts only when it
        // returns early, as on an inactive HUD.
        SetButtonPowerUpAndPotionActivity(true);
        InitButtons(true);
    }

    private void HandleOnZoomInCameraForRangeAttack()
    {
        // In a mission that lends the range attack, the power-up permission ends with the aiming.
        if (LiveMissionController.Instance.Rules.LendsRangeAttack)
            SetButtonPowerUpAndPotionActivity(false);
        UpdateBombButton();
    }

    private void HandleOnPlayerBecomeGoldenGoat(int newGoldenGoatId, int oldGoldenGoatId)
    {
        // Reacts only when the local player has just lost the role. With local actor 3, the event
        // (5, 3) grants the permission and (3, 5) changes nothing here.
        if (oldGoldenGoatId == Multiplayer.Client.LocalPlayer.Actor)
            SetButtonPowerUpAndPotionActivity(true);
    }

    private void HandleOnMissionComplete(Mission mission)
    {
        if (TutorialController.Instance.IsInTutorial && mission.Number == TutorialMissions.KillerKing)
            ShowHidePanelTop(true);
    }

    private void HandleOnTerrorGoatStateChanged(TerrorGoat terrorGoat, int groupId, bool isActive)
    {
        // Other players' goats raise the event too, and must not touch this HUD.
        if (groupId != Multiplayer.Client.LocalPlayer.Actor)
            return;
        if (!isActive)
        {
            ResetButtonsAfterTerrorGoatMode();
            return;
        }
        // ResetButtonsAfterTerrorGoatMode undoes both of these steps when the goat ends.
        CancelButtonObject.SetActive(false);
        HideButtons();
    }

    private void HandleOnPotionWheelVisibilityChanged(bool visible) => isPotionWheelOpen = visible;

    private void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        // the last dialogs of the two scripted matches
        if (dialogIndex is TutorialDialogs.ArenaEnds or TutorialDialogs.MissionPause)
            CancelButtonObject.SetActive(true);
    }
}
