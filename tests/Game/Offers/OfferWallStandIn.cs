/*
 * Tests put this in place of the real network to play its part by hand. Requests are answered
 * inside the call by raising the matching event, so no waiting is needed. Install connects it to
 * the controller, after which Report pays out a currency amount and Close ends the wall on show.
 * Calls keeps the order of what the controller asked, for tests to compare as a whole.
 */
namespace Marchwyn.Tests.Game.Offers;

using Marchwyn.Services;

/// <summary>An offer-wall network that always has an offer wall, and notes what it is asked.</summary>
internal sealed class OfferWallStandIn : IOfferWallService
{
    public event Action<OfferWallAd>? AdAvailable;
    public event Action<OfferWallAd>? AdStarted;
    public event Action<OfferWallAdResult>? AdFinished;
    public event Action<OfferWallCurrencyResponse>? CurrencyReceived;
#pragma warning disable CS0067 // this one never fails
    public event Action<AdFormat>? AdNotAvailable;
    public event Action<string>? CurrencyFailed;
    public event Action<string>? RequestFailed;
    public event Action<string>? NativeError;
#pragma warning restore CS0067

    /// <summary>
    /// Holds the order as well as the content. Requests for an offer wall aren't noted, so a test
    /// sees them only through their effect.
    /// </summary>
    public List<string> Calls { get; } = [];
    public bool IsAvailable => true;
    public string FeedHost { get; set; } = "";
    public OfferWallAccount TestAccount => new("11111", "testkey", "testtoken");
    public OfferWallAccount LiveAccount => new("22222", "livekey", "livetoken");

    /// <summary>Gives the running game this service.</summary>
    public static OfferWallStandIn Install()
    {
        var service = new OfferWallStandIn();
        OfferWallController.Service = service;
        // Off and on again, so that enabling is a real change even if the controller was enabled
        // before. The service must already be set, so that this one is started.
        OfferWallController.Instance.IsEnabled = false;
        OfferWallController.Instance.IsEnabled = true;
        OfferWallController.Instance.StartOfferWallService();
        // After this, Calls holds one start and one "currency False", the first two entries that
        // OfferWallTests expects.
        OfferWallController.Instance.HandleOnSaveGameLoaded();
        return service;
    }

    public void Start(string appId, string userId, string securityToken) => Calls.Add($"start {userId}");

    public void ReportInstall(string appId) => Calls.Add("install");

    /// <summary>
    /// Raises the event before returning, so the controller knows of an offer wall as soon as it
    /// has asked.
    /// </summary>
    public void RequestOfferWall() => AdAvailable?.Invoke(new(AdFormat.OfferWall));

    public void RequestCurrency(bool notifiesPlayer) => Calls.Add($"currency {notifiesPlayer}");

    public void StartAd(OfferWallAd ad)
    {
        Calls.Add("show");
        AdStarted?.Invoke(ad);
    }

    public void Close() => AdFinished?.Invoke(new(AdFormat.OfferWall, "OK", ""));

    /// <summary>
    /// Lets a test choose the transaction name, and so send the same one twice.
    /// </summary>
    public void Report(double amount, string currency, string transaction) =>
        CurrencyReceived?.Invoke(new(amount, currency, transaction));
}
