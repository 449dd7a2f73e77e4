/*
 * Holds at most one limited offer in a static field and takes it through its start, expiry and
 * purchase. While the component is enabled, the end of a hero's rental can start a hero offer,
 * each tick checks whether the offer has run out, and buying the offered product ends it. The
 * starter package's offer starts through the public methods instead. Starting and ending are
 * committed first, and listeners are told afterwards. SaveValues and LoadValues carry the offer
 * and its announced flag to and from a record.
 */
namespace Marchwyn.Profile;

/// <summary>Keeps the one special offer: the starter package, or a hero whose rental has just ended.</summary>
public sealed class SpecialOfferController : Component
{
    public const string Key = "SpecialOfferSave";

    public delegate void OnSpecialOfferUpdatedHandler(bool isActive, string productId);

    public static event OnSpecialOfferUpdatedHandler? OnSpecialOfferUpdated;

    private static SpecialOffer? activeSpecialOffer;

    /// <summary>An empty offer when there is none.</summary>
    public static SpecialOffer ActiveSpecialOffer
    {
        // While no offer is stored, each read creates a new empty one, so changes made to that
        // object are lost.
        get => activeSpecialOffer ?? new SpecialOffer();
        set => activeSpecialOffer = value;
    }

    public static bool SpecialOfferAnnounced { get; set; }

    /// <summary>
    /// Without an offer the comparison is null == false, which is false. An empty offer has no time
    /// left, counts as ended and is inactive too.
    /// </summary>
    public static bool IsSpecialOfferActive => activeSpecialOffer?.HasEnded() == false;

    /// <summary>
    /// Being announced only ends the wish to show the offer; its price stays valid until it ends.
    /// </summary>
    public static bool HasSpecialOffer() => IsSpecialOfferActive && !SpecialOfferAnnounced;

    [PublicAPI]
    public static bool IsSpecialOfferAnnouncerPending() => HasSpecialOffer();

    /// <summary>The running offer's own price for this product; null if the catalogue's price holds.</summary>
    public static Reward? FindOfferPrice(string productId) =>
        IsSpecialOfferActive && ActiveSpecialOffer.GetProductId() == productId && ActiveSpecialOffer.GetPrice() > 0
            ? ActiveSpecialOffer.Currency
            : null;

    public static void TriggerStarterPackageOffer() => CheckStarterPackageOffer(true);

    /// <summary>Starts the starter package's offer, unless an offer runs.</summary>
    public static void CheckStarterPackageOffer(bool show)
    {
        if (IABController.Instance.GetItemInfo(IABController.StarterOfferId) is not { } item)
        {
            WarnOfMissingItem(IABController.StarterOfferId);
            return;
        }
        // If there is an offer already, none is started, and the event and the screen below
        // concern that one, even if it is a hero's.
        if (ActiveSpecialOffer.IsNull())
            StartOffer(SpecialOfferType.StarterPackage, item, new Reward());
        RaiseUpdated(true, ActiveSpecialOffer.GetProductId());
        if (show)
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.SpecialOffer);
    }

    public static void EndActiveSpecialOffer()
    {
        // Read before the commit clears the offer, because the event still has to name the
        // product.
        string productId = ActiveSpecialOffer.IsNull() ? "" : ActiveSpecialOffer.GetProductId();
        SaveController.Commit(static () => activeSpecialOffer = null);
        RaiseUpdated(false, productId);
    }

    public static void CheckActiveOfferEnded()
    {
        // An empty offer also counts as ended. Without the IsNull test, the one that LoadValues
        // creates from a record without an offer would be ended on the next tick, with a needless
        // save and event.
        if (activeSpecialOffer is { } offer && !offer.IsNull() && offer.HasEnded())
            EndActiveSpecialOffer();
    }

    [PublicAPI]
    public static IEnumerator<Wait> CheckToShowSpecialOfferAnnouncer()
    {
        if (HasSpecialOffer())
            UIFeedbackController.Instance.OpenFeedbackScreen(
                FeedbackScreen.SpecialOffer,
                !TutorialController.Instance.HasStartedMissionTutorial
            );
        // The routine never waits; this only makes the method an iterator, so the check above runs
        // when the routine is first advanced, not when the method is called.
        yield break;
    }

    public static JSONObject SaveValues()
    {
        var record = new JSONObject();
        // An empty offer is left out of the record, and LoadValues turns the missing field into an
        // empty offer again.
        if (!ActiveSpecialOffer.IsNull())
            record[nameof(ActiveSpecialOffer)] = ActiveSpecialOffer.Serialize();
        record[nameof(SpecialOfferAnnounced)] = SpecialOfferAnnounced;
        Preferences.SetRecord(Key, record);
        return record;
    }

    public static void LoadValues(JSONObject? jsonSave)
    {
        // A record that is passed in wins over the preferences. With neither, an empty record
        // replaces whatever offer was held.
        var record = jsonSave ?? JSONObject.Parse(Preferences.GetText(Key)) ?? new JSONObject();
        activeSpecialOffer = SpecialOffer.Parse(record[nameof(ActiveSpecialOffer)]);
        SpecialOfferAnnounced = record.GetBool(nameof(SpecialOfferAnnounced));
    }

    /// <summary>Offers the hero at a discount, unless the player owns him or an offer runs.</summary>
    private static void HandleOnHeroTimerEnded(Hero.HeroIds heroId)
    {
        var hero = Player.Instance.CurrentNation.GetHeroByID(heroId);
        if (hero.IapUnlocked)
        {
            DebugController.Log("UserTimerEnded, no offer create, because he is already owning the hero!");
            return;
        }
        // An offer that has run out but is not cleared yet does not stop the new one; StartOffer
        // overwrites it.
        if (IsSpecialOfferActive)
        {
            DebugController.Log("UserTimerEnded, hero not owned, but other offer active!");
            return;
        }
        if (IABController.Instance.GetHeroIabItem((int)heroId) is not { } item)
        {
            WarnOfMissingItem(heroId.ToString());
            return;
        }
        StartOffer(SpecialOfferType.Hero, item, Balancing.Instance.HeroOfferFixedDiscount);
        DebugController.Log(
            "Successful created new SpecialOffer for Hero '" + Helpers.GetLocalizedString(hero.NameKey)
        );
        RaiseUpdated(true, item.ProductID);
    }

    protected override void Enabled()
    {
        // These events are static and outlive the component, so Disabled must remove each handler
        // added here. Otherwise enabling it again would make the handlers run twice.
        HeroTimer.OnHeroTimerEnded += HandleOnHeroTimerEnded;
        TimeController.OnTickAction += CheckActiveOfferEnded;
        IABController.OnInappItemPurchased += HandleOnInappItemPurchased;
    }

    protected override void Disabled()
    {
        HeroTimer.OnHeroTimerEnded -= HandleOnHeroTimerEnded;
        TimeController.OnTickAction -= CheckActiveOfferEnded;
        IABController.OnInappItemPurchased -= HandleOnInappItemPurchased;
    }

    private static void StartOffer(SpecialOfferType type, IABItem item, Reward price) =>
        SaveController.Commit(() =>
        {
            activeSpecialOffer = new SpecialOffer
            {
                Type = type,
                Reward = new Reward(RewardType.IabItem, 1, item.ProductID),
                Currency = price,
            };
            // Set after the initializer because Duration depends on Type. With a duration of 60
            // minutes, an offer started at 12:00 ends at 13:00.
            activeSpecialOffer.EndTime = CountdownClock.Now + activeSpecialOffer.Duration;
            // The flag may still be set from the offer before, and would keep HasSpecialOffer
            // false for this one.
            SpecialOfferAnnounced = false;
        });

    private static void RaiseUpdated(bool isActive, string productId) =>
        SafeCall.Raise(nameof(SpecialOfferController), OnSpecialOfferUpdated, handler => handler(isActive, productId));

    private static void WarnOfMissingItem(string name) =>
        DebugController.LogWarning($"Unable to create SpecialOffer for Hero '{name}', no IABItem to offer found!");

    private static void HandleOnInappItemPurchased(string productId, DateTime purchaseTime)
    {
        if (!ActiveSpecialOffer.IsNull() && ActiveSpecialOffer.GetProductId() == productId)
            EndActiveSpecialOffer();
    }
}
