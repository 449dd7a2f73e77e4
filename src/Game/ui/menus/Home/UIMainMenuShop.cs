/*
 * Picks which of four offer objects the tile shows. ShowActiveOffer hands the running offer's type
 * to SetSpecialOfferState, which fills in icon and name, falls back to Invite if that is not
 * possible, and keeps the outcome in currentOfferType. SetOfferItemsByState and ActionOnHeroOffer
 * go by that field. The path runs on enabling, on an offer update, and on a tick that finds a
 * shown special offer no longer active.
 */
namespace Marchwyn.UI;

/// <summary>The main screen's offer tile: the running special offer, or else an invitation or the shop.</summary>
public sealed class UIMainMenuShop : Component
{
    private const string InviteId = "marchwyn.special.invite";

    /// <summary>
    /// The type that is shown, not the one asked for: once set, it is Hero, StarterPackage or
    /// Invite.
    /// </summary>
    private SpecialOfferType currentOfferType;

    public SceneObject FriendsOfferObject { get; set; }

    /// <summary>Takes the invitation's place while nobody can be invited.</summary>
    public SceneObject ShopObject { get; set; }
    public SceneObject HeroOfferObject { get; set; }
    public SceneObject IabOfferObject { get; set; }
    public Image HeroOfferIconImage { get; set; }
    public Text HeroOfferNameText { get; set; }
    public Image IabOfferIconImage { get; set; }
    public Text IabOfferNameText { get; set; }
    public SceneObject NotificationObject { get; set; }

    public static SpecialOfferType GetNoSpecialOfferFallbackType() => SpecialOfferType.Invite;

    /// <summary>
    /// A shown starter package leads to the shop's ruby page, and any other state to its heroes
    /// page.
    /// </summary>
    public void ActionOnHeroOffer() =>
        MainUIController.Instance.OpenScreen(
            GameScreen.Shop,
            currentOfferType == SpecialOfferType.StarterPackage
                ? Enums.IabShopType.CurrencyRubies
                : Enums.IabShopType.Heroes
        );

    [PublicAPI]
    public void ActionOnVideoOffer() =>
        MainUIController.Instance.OpenScreen(GameScreen.Shop, Enums.IabShopType.CurrencyGold);

    public void ActionOnInviteOffer() => MainUIController.Instance.OpenLeague();

    public void SetSpecialOfferState(SpecialOfferType offerType)
    {
        bool isShown = offerType switch
        {
            SpecialOfferType.Hero => SetSpecialOfferStateHero(),
            SpecialOfferType.StarterPackage => SetSpecialOfferStateStarterPackage(),
            _ => false,
        };
        // Other types without a display of their own, such as RewardedVideo, take the fallback
        // without a warning.
        if (offerType == SpecialOfferType.None)
            DebugController.LogWarning(
                $"MainMenu-ShopButton visualization for OfferType '{offerType}' not implemented!"
            );
        // Must be set before SetOfferItemsByState reads it. A Hero offer without a hero id, for
        // example, gives isShown false, so the type becomes Invite and the notification stays off.
        currentOfferType = isShown ? offerType : GetNoSpecialOfferFallbackType();
        NotificationObject.SetActive(isShown);
        SetOfferItemsByState();
    }

    protected override void Enabled()
    {
        TimeController.OnTickAction += HandleOnTickAction;
        SpecialOfferController.OnSpecialOfferUpdated += HandleOnSpecialOfferUpdated;
        ShowActiveOffer();
    }

    protected override void Disabled()
    {
        TimeController.OnTickAction -= HandleOnTickAction;
        SpecialOfferController.OnSpecialOfferUpdated -= HandleOnSpecialOfferUpdated;
    }

    /// <summary>
    /// Without an active offer RewardedVideo is passed, which the switch answers with false, so the
    /// tile ends up with the invitation or the shop.
    /// </summary>
    private void ShowActiveOffer() =>
        SetSpecialOfferState(
            SpecialOfferController.IsSpecialOfferActive
                ? SpecialOfferController.ActiveSpecialOffer.Type
                : SpecialOfferType.RewardedVideo
        );

    private void SetOfferItemsByState()
    {
        bool isFallback = currentOfferType == SpecialOfferType.Invite;
        // Both conditions must hold: if the catalogue has no item for InviteId, the shop is shown
        // even though CanInvite is true.
        bool canInvite =
            SocialLoginController.Instance.CanInvite && IABController.Instance.GetDefaultIabItem(InviteId) is not null;
        FriendsOfferObject.SetActive(isFallback && canInvite);
        ShopObject.SetActive(isFallback && !canInvite);
        HeroOfferObject.SetActive(currentOfferType == SpecialOfferType.Hero);
        IabOfferObject.SetActive(currentOfferType == SpecialOfferType.StarterPackage);
    }

    /// <summary>
    /// Returns false before touching icon or name when the offer has no hero, and the caller then
    /// falls back.
    /// </summary>
    private bool SetSpecialOfferStateHero()
    {
        var offer = SpecialOfferController.ActiveSpecialOffer;
        var heroId = (Hero.HeroIds)offer.GetHeroId();
        if (heroId == Hero.HeroIds.None)
        {
            DebugController.LogError(
                $"Unable to create SpecialOffer-Info of type '{offer.Type}', no HeroId was found!"
            );
            return false;
        }
        HeroOfferIconImage.Sprite = AtlasManager.FindMenuSprite($"{heroId}");
        HeroOfferNameText.Term = Player.Instance.CurrentNation.GetHeroByID(heroId).NameKey;
        return true;
    }

    private bool SetSpecialOfferStateStarterPackage()
    {
        if (IABController.Instance.GetItemInfo(IABController.StarterOfferId) is not { } item)
        {
            DebugController.LogError("Unable to show the starter offer: the catalogue lacks its item");
            return false;
        }
        // The type pattern above has ruled out null, so the item can be read without a further
        // check.
        IabOfferIconImage.Sprite = item.ShopIcon;
        IabOfferNameText.Term = item.ProductID;
        return true;
    }

    private void HandleOnSpecialOfferUpdated(bool isActive, string productId) => ShowActiveOffer();

    /// <summary>
    /// Notices an offer that has run out even if no update event comes. The fallback sets the type
    /// to Invite, so the following ticks skip the work.
    /// </summary>
    private void HandleOnTickAction()
    {
        if (currentOfferType != SpecialOfferType.Invite && !SpecialOfferController.IsSpecialOfferActive)
            ShowActiveOffer();
    }
}
