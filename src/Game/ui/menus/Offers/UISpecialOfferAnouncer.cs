namespace Marchwyn.UI;

/// <summary>Presents the running special offer with its countdown, until it ends or is bought.</summary>
public sealed class UISpecialOfferAnouncer : UIFeedbackPanelBase
{
    private UIShopEntryOffer? heroOfferEntry;

    public Text TextTimer { get; set; }
    public Text TextDescription { get; set; }
    public SceneObject GoHeroOfferEntryContent { get; set; }

    /// <summary>The entry of the starter package.</summary>
    public UIShopEntryOffer OfferEntry { get; set; }

    public void Init(SpecialOffer specialOffer)
    {
        var item = IABController.Instance.GetItemInfo(specialOffer.GetProductId());
        OfferEntry.Object.SetActive(false);
        if (item is not null && specialOffer.Type == SpecialOfferType.StarterPackage)
            InitAsStarterSpecialOffer(item);
        else if (item is not null && specialOffer.Type == SpecialOfferType.Hero)
            InitAsHeroSpecialOffer(item, specialOffer.GetHeroId());
        else
            DebugController.LogWarning($"Init of SpecialOffer-Type {specialOffer.Type} not implemented!");
    }

    public override void ActionClose()
    {
        base.ActionClose();
        if (TutorialController.Instance.IsWaitingForMissionTutorialMatchStart)
            TutorialController.Instance.StartMissionTutorial();
    }

    public void CloseAfterBuy()
    {
        TutorialController.Instance.IsWaitingForMissionTutorialMatchStart = false;
        ActionClose();
    }

    protected override void Enabled()
    {
        base.Enabled();
        TimeController.OnTickAction += HandleOnTickAction;
        if (SpecialOfferController.IsSpecialOfferActive)
        {
            Init(SpecialOfferController.ActiveSpecialOffer);
            HandleOnTickAction();
            return;
        }
        DebugController.LogWarning("SpecialOffer Announcer was opened, ActiveSpecialOffer is null -> Close!");
        // the popup can be closed only once it has become the current one
        CallLater(nameof(HandleOnTickAction), 0);
    }

    protected override void Disabled()
    {
        base.Disabled();
        TimeController.OnTickAction -= HandleOnTickAction;
        OfferEntry.OnPurchasePressed -= CloseAfterBuy;
        heroOfferEntry.OrNull()?.Object.Destroy();
    }

    private void InitAsStarterSpecialOffer(IABItem item)
    {
        TextDescription.Term = item.ProductID + ".desc";
        Show(OfferEntry, item);
    }

    private void InitAsHeroSpecialOffer(IABItem item, int heroId)
    {
        TextDescription.Value = Texts
            .Get("Panel.SpecialOffer.Hero.Description")
            .Replace("[Hero]", Helpers.GetLocalizedHeroNameFormHeroId(heroId));
        heroOfferEntry = UIShopEntryOffer.CreateForHero(item, GoHeroOfferEntryContent);
        Show(heroOfferEntry ?? OfferEntry, item);
    }

    private void Show(UIShopEntryOffer entry, IABItem item)
    {
        entry.Object.SetActive(true);
        entry.InitShopEntry(item);
        entry.OnPurchasePressed += CloseAfterBuy;
    }

    private void HandleOnTickAction()
    {
        if (SpecialOfferController.IsSpecialOfferActive)
            TextTimer.Value = Helpers.GetTimeStringFromTimeSpan(SpecialOfferController.ActiveSpecialOffer.TimeLeft);
        else if (UIFeedbackController.Instance.CurrentFeedbackScreen == FeedbackScreen.SpecialOffer)
            ActionClose();
    }
}
