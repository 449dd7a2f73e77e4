namespace Marchwyn.UI;

/// <summary>Offers to repair a worn card, before a match or when the card menu opens.</summary>
public sealed class UIAskForRepair : CardPurchasePanel, IFeedbackPanel
{
    // null once the player has answered, so that a second press does nothing
    private ActiveSkillData? currentSkillData;
    private bool canStartBattle;
    private string currentJoinRoomCode = "";

    public UISelectedSkillCard SelectedSkillCard { get; set; }
    public Text DescText { get; set; }

    void IFeedbackPanel.Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3)
    {
        if (param1 is ActiveSkillData card)
            Init(card, param2 is true, param3 as string ?? "");
    }

    public void Init(ActiveSkillData skillData, bool startBattle, string joinRoomCode)
    {
        MainUIController.Instance.CheckRepairAtSkillCardMenu = false;
        (currentSkillData, canStartBattle, currentJoinRoomCode) = (skillData, startBattle, joinRoomCode);
        SelectedSkillCard.InitSkillCard(skillData, isInit: true);
        DescText.Value = Texts.Get("FeedbackSkillRepair.Desc").Replace("[SkillName]", Texts.Get(skillData.TitleTerm));
        ShowRepairPrice(skillData);
    }

    /// <summary>A repair never starts the match.</summary>
    public void ActionRepair()
    {
        if (currentSkillData is not { } card)
            return;
        currentSkillData = null;
        BuyRepair(card);
        ActionClose();
    }

    public void ActionCancel()
    {
        if (currentSkillData is not { } card)
            return;
        currentSkillData = null;
        ActionClose();
        if (canStartBattle)
            MainUIController.Instance.StartBattleUnrepaired(card, currentJoinRoomCode);
    }
}
