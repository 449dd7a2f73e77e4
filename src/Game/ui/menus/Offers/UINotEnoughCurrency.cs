namespace Marchwyn.UI;

/// <summary>Tells that a wallet is short, and offers the pack that would cover the gap.</summary>
/// <remarks>Where no rubies are on sale, it leads to where they are won.</remarks>
public sealed class UINotEnoughCurrency : UIFeedbackPanelBase, IFeedbackPanel
{
    public UIShopEntryGold EntryGold { get; set; }
    public UIShopEntryGem EntryGem { get; set; }

    /// <summary>Shown in place of an entry.</summary>
    public Image ImageCurrency { get; set; }
    public Text TextTitle { get; set; }
    public Text TextDescription { get; set; }

    // one of these is shown
    public SceneObject ShopButton { get; set; }
    public SceneObject QuestsButton { get; set; }
    public SceneObject FreeRubiesButton { get; set; }

    void IFeedbackPanel.Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3)
    {
        if (param1 is Reward reward)
            InitScreen(reward);
    }

    /// <param name="reward">What is missing; no rubies at all when the player only asks how to get more.</param>
    public void InitScreen(Reward reward)
    {
        var offer = IABController.Instance.GetIabItemOffer(reward);
        Show(EntryGold, reward.RewardType == RewardType.Gold ? offer : null);
        Show(EntryGem, reward.RewardType == RewardType.Rubies ? offer : null);
        ImageCurrency.Object.SetActive(offer is null);
        ImageCurrency.Sprite = AtlasManager.FindMenuSprite($"SkillCard_{reward.RewardType}");
        bool mustBeWon = reward.RewardType == RewardType.Rubies && offer is null;
        bool hasTasks = mustBeWon && PreOfferwallController.Instance.HasRubiesToEarn;
        bool isOnlyAsking = mustBeWon && reward.RewardValue == 0;
        TextTitle.Term = isOnlyAsking ? "NotEnough.MoreRubies.Title" : "NotEnough.Title";
        TextDescription.Term =
            isOnlyAsking ? "NotEnough.MoreRubies"
            : hasTasks ? "NotEnough.Rubies.Tasks"
            : $"NotEnough.{reward.RewardType}";
        ShopButton.SetActive(!mustBeWon);
        QuestsButton.SetActive(mustBeWon && !hasTasks);
        FreeRubiesButton.SetActive(hasTasks);
    }

    public void ActionOpenShop()
    {
        ActionClose();
        MainUIController.Instance.OpenScreen(GameScreen.Shop);
    }

    public void ActionOpenQuests()
    {
        ActionClose();
        MainUIController.Instance.OpenScreen(GameScreen.Quest);
    }

    public void ActionOpenFreeRubies()
    {
        ActionClose();
        FreeRubiesList.OpenInShop();
    }

    private static void Show(UIShopEntry entry, IABItem? offer)
    {
        entry.Object.SetActive(offer is not null);
        if (offer is not null)
            entry.InitShopEntry(offer);
    }
}
