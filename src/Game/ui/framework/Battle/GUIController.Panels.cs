namespace Marchwyn.UI;

public sealed partial class GUIController
{
    public bool IsKillScreenActive() => PanelKilledBy.IsActive;

    public bool IsSkillQuickEquipActive() => PanelSkillQuickEquip.IsActive;

    public bool IsBattleScreen() =>
        TutorialController.Instance.IsInTutorial || MainUIController.Instance.CurrentGameScreen == GameScreen.Battle;

    /// <summary>Hides all panels; <paramref name="leaveGame"/> also unloads the HUD.</summary>
    public void DisablePanels(bool leaveGame)
    {
        StopRoutines();
        if (leaveGame)
            RemoveGameUI();
        else
            panelGameUI.OrNull()?.SetActive(false);
        HidePanelsBehindLeaveDialog();
        PanelExitGame.SetActive(false);
    }

    public void DisablePanelsAfterLeaveGame() => DisablePanels(true);

    /// <summary>The Escape key: closes the panel on top, or opens the leave dialog.</summary>
    public void GoBack()
    {
        if (IsSkillQuickEquipActive())
            PanelSkillQuickEquip.SetActive(false);
        else if (PanelExitGame.IsActive)
            UILeaveLiveGame.ContinueMatch();
        else if (GuiGame.Instance.OrNull() is { } hud && (hud.CancelButtonObject.IsActive || IsKillScreenActive()))
            hud.ActionLeaveGameClick();
    }

    /// <summary>Shows the leave dialog.</summary>
    public void ShowLeaveGame()
    {
        if (!IsBattleScreen())
            return;
        DisablePanels(false);
        PanelExitGame.SetActive(true);
    }

    public void ShowSkillQuickEquip(ActiveSkillType skillType)
    {
        PanelSkillQuickEquip.SetActive(true);
        PanelSkillQuickEquip.GetRequired<UIQuickEquipActiveSkill>().InitScreen(skillType);
    }

    /// <summary>Shows the banner with the name of the defeated player.</summary>
    public void ShowKilledPlayer(string killedByName)
    {
        if (IsKillScreenActive() || TutorialStep < TutorialSteps.FirstRegularMatch)
            return;
        PanelKilled.SetActive(true);
        PanelKilled.GetRequired<SetKilledByName>().InitKilledPlayer(killedByName);
        HideEmojiReaction();
    }

    public void HideEmojiReaction()
    {
        if (PanelEmojiReaction.IsActive)
            PanelEmojiReaction.GetRequired<UIShowEmojiReactionButtons>().Hide();
    }

    public void ShowEmojiReaction()
    {
        if (IsKillScreenActive() || PanelExitGame.IsActive || TutorialController.Instance.IsInTutorialMatch)
            return;
        PanelEmojiReaction.SetActive(true);
        PanelEmojiReaction.GetRequired<UIShowEmojiReactionButtons>().Init(true);
    }

    public void ShowKilledByAndRespawnDelayed(string? name, RoomPlayer? killer, SwarmGroupController? killerArmy)
    {
        // the screen has emoji buttons of its own
        PanelEmojiReaction.SetActive(false);
        PanelKilledBy.SetActive(true);
        PanelKilledBy.GetRequired<UIKilledBy>().Init(name, killer, killerArmy);
    }

    public void ShowDeathVignette()
    {
        // an army that dies in the trees never comes out of them
        PanelHideInTreeVignette.SetActive(false);
        PanelDeathVignette.SetActive(true);
    }

    public void ShowStartMatchUI() => LogoAnimationCanvas.Instance.StartCountdownAnimationAfterRespawn();

    public void StartGameUI(bool afterRespawn)
    {
        if (!IsBattleScreen())
            return;
        // the end of a live mission brings armies back; a player who is about to leave sees his when he continues
        if (afterRespawn && PanelExitGame.IsActive)
        {
            HidePanelsBehindLeaveDialog();
            return;
        }
        DisablePanels(!afterRespawn);
        PanelHideInTreeVignette.SetActive(true);
        ShowGameUI(true, afterRespawn);
        // a player who stays out watches the killer, who no longer has to make room for the killed-by screen
        if (CameraController.Instance.FollowSwarmTarget.OrNull() is { } watched && !watched.IsMine())
            CameraController.Instance.FollowSwarm(watched, isEnemy: false);
    }

    public void ShowLostConnectionUI()
    {
        DebugController.Log("#### ShowLostConnectionUI");
        if (!IsBattleScreen())
            return;
        DisablePanels(false);
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.ConnectionLost);
    }

    public void UpdateGameUIAfterWhenLiveMissionStateChanged()
    {
        if (!IsKillScreenActive())
            panelGameUI.OrNull()?.Get<GuiGame>()?.SetButtonActivity(false);
    }

    private void HidePanelsBehindLeaveDialog()
    {
        PanelHideInTreeVignette.SetActive(false);
        PanelKilled.SetActive(false);
        PanelKilledBy.SetActive(false);
        PanelDeathVignette.SetActive(false);
        PanelEmojiReaction.SetActive(false);
        PanelSkillQuickEquip.SetActive(false);
    }
}
