namespace Marchwyn.UI;

/// <summary>Offers to equip missing cards or a hero before a match starts.</summary>
public sealed class UINotFullyEquiped : UIFeedbackPanelBase, IFeedbackPanel
{
    /// <summary>The preference that is false once the player has chosen "don't ask again".</summary>
    public const string AskKey = "EquipCheckEnabled";

    private GameScreen goToScreen;
    private string currentJoinRoomCode = "";

    public Text DescriptionText { get; set; }

    void IFeedbackPanel.Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3)
    {
        if (param1 is GameScreen screen)
            InitFeedbackPanel(screen, param2 as string ?? "");
    }

    public void InitFeedbackPanel(GameScreen screen, string joinRoomCode)
    {
        goToScreen = screen;
        currentJoinRoomCode = joinRoomCode;
        DescriptionText.Value = DescribeMissing();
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

    private static string DescribeMissing()
    {
        int emptySlots = SkillCardController.Instance.GetCurrentSelectedSkillIds().Count(static id => id == 0);
        List<string> missing = [];
        if (emptySlots > 0)
            missing.Add(Texts.Get(emptySlots == 1 ? "NotFullyEquipped.OneCard" : "NotFullyEquipped.BothCards"));
        if (MainUIController.IsHeroMissing)
            missing.Add(Texts.Get("NotFullyEquipped.Hero"));
        return string.Join(' ', missing);
    }
}
