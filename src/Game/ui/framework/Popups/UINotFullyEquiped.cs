namespace Marchwyn.UI;

/// <summary>Offers to equip missing cards or a hero before a match starts.</summary>
public sealed class UINotFullyEquiped : UIFeedbackPanelBase, IFeedbackPanel
{
    /// <summary>The preference that is false once the player has chosen "don't ask again".</summary>
    public const string AskKey = "EquipCheckEnabled";

    private GameScreen goToScreen;
    private string currentJoinRoomCode = "";

    void IFeedbackPanel.Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3)
    {
        if (param1 is GameScreen screen)
            InitFeedbackPanel(screen, param2 as string ?? "");
    }

    public void InitFeedbackPanel(GameScreen screen, string joinRoomCode)
    {
        goToScreen = screen;
        currentJoinRoomCode = joinRoomCode;
    }

    public void ActionPlay()
    {
        MainUIController.Instance.CheckAndStartBattle(currentJoinRoomCode, true);
        ActionClose();
    }

    /// <summary>Opens the screen where the missing item is equipped.</summary>
    public void ActionEquip()
    {
        MainUIController.Instance.OpenScreen(goToScreen, goToScreen);
        ActionClose();
    }

    public void DontAskAgainToogle(bool isOn) => Preferences.Set(AskKey, !isOn);
}
