namespace Marchwyn.UI;

/// <summary>The shop screen. Above its lists it shows the special offer with its countdown, or else the news.</summary>
public sealed class UIShop : Component
{
    private UIShopEntryOffer? heroOfferEntry;

    /// <summary>The player was elsewhere since it was last opened; a purchase opens it again, too.</summary>
    private bool wasLeft = true;

    public SceneObject GoNewsContent { get; set; }

    /// <summary>The offer page, and the parent of a hero's entry.</summary>
    public SceneObject GoOfferContent { get; set; }
    public UIShopEntryStartOfferIntro OfferEntry { get; set; }
    public Text TextTimer { get; set; }
    public Text TextOfferDescription { get; set; }
    public ScrollView View { get; set; }

    /// <summary>
    /// Scrolls to the list that the opener asks for with an <see cref="Enums.IabShopType"/>, or else to the top. A
    /// player who was already in the shop, or comes back from a chest bought there, stays where he was.
    /// </summary>
    public void InitScreen(object? parameter)
    {
        Enums.IABCategory? category = parameter switch
        {
            Enums.IabShopType.CurrencyGold => Enums.IABCategory.Goldpack,
            Enums.IabShopType.CurrencyRubies => Enums.IABCategory.Rubypack,
            Enums.IabShopType.Heroes => Enums.IABCategory.Heroes,
            _ => null,
        };
        if (View.Object.GetAllInChildren<UIShopContent>().Find(list => list.Category == category) is { } list)
            ScrollTo(list.Object);
        else if (wasLeft)
            View.NormalizedPosition = Vector2.Zero;
        wasLeft = false;
    }

    public void ScrollTo(SceneObject list) => StartRoutine(ScrollWhenFilled(list));

    public void SetNewsPage(bool hasOffer)
    {
        GoNewsContent.SetActive(!hasOffer);
        GoOfferContent.SetActive(hasOffer);
    }

    public void SetSpecialOffer(SpecialOffer offer)
    {
        OfferEntry.Object.SetActive(false);
        if (
            offer.HasEnded()
            || IABController.Instance.GetItemInfo(offer.GetProductId()) is not { } item
            || GetEntry(offer.Type, item) is not { } entry
        )
        {
            SetNewsPage(false);
            return;
        }
        entry.InitShopEntry(item);
        entry.Object.SetActive(true);
        TextOfferDescription.Term = item.ProductID + ".desc";
        SetTimer(offer.TimeLeft);
    }

    public void SetTimer(TimeSpan timeLeft) => TextTimer.Value = Helpers.GetTimeStringFromTimeSpan(timeLeft);

    public void HandleOnTickAction()
    {
        if (SpecialOfferController.IsSpecialOfferActive)
            SetTimer(SpecialOfferController.ActiveSpecialOffer.TimeLeft);
        else
            SetNewsPage(false);
    }

    protected override void Created() => MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;

    protected override void Destroyed() => MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;

    protected override void Enabled()
    {
        TimeController.OnTickAction += HandleOnTickAction;
        SpecialOfferController.OnSpecialOfferUpdated += HandleOnSpecialOfferUpdated;
        bool hasOffer = SpecialOfferController.HasSpecialOffer();
        SetNewsPage(hasOffer);
        if (hasOffer)
            SetSpecialOffer(SpecialOfferController.ActiveSpecialOffer);
    }

    protected override void Disabled()
    {
        TimeController.OnTickAction -= HandleOnTickAction;
        SpecialOfferController.OnSpecialOfferUpdated -= HandleOnSpecialOfferUpdated;
        if (heroOfferEntry.Exists())
            heroOfferEntry.Object.Destroy();
        heroOfferEntry = null;
    }

    private void HandleOnGameScreenChanged(GameScreen screen) =>
        wasLeft |= screen is not (GameScreen.Shop or GameScreen.OpenChest);

    private IEnumerator<Wait> ScrollWhenFilled(SceneObject list)
    {
        // the lists find their heights at the end of their first frame
        yield return Wait.EndOfFrame;
        yield return Wait.NextFrame;
        yield return Wait.EndOfFrame;
        // one without items has hidden itself
        if (list.IsActive)
            View.ScrollTo(list.Rect);
    }

    private UIShopEntry? GetEntry(SpecialOfferType type, IABItem item)
    {
        if (type != SpecialOfferType.Hero)
            return type == SpecialOfferType.StarterPackage ? OfferEntry : null;
        heroOfferEntry = UIShopEntryOffer.CreateForHero(item, GoOfferContent);
        return heroOfferEntry;
    }

    // an offer that was just bought must not stay on sale until the next tick
    private void HandleOnSpecialOfferUpdated(bool isActive, string productId) => HandleOnTickAction();
}
