/*
 * Connects an offer wall service to the game through events. Enabled picks the service and
 * subscribes, Started starts it, and each loaded save asks for currency and an offer wall. An
 * arriving ad waits in ofwAd until ShowOfferwall hands it back to the service; once it finishes,
 * the service is started again and asked for the next one. Currency answers take their own path:
 * HandleOnCurrencyResponse compares their transaction id with the one in the preferences, and Pay
 * grants the rubies when it differs.
 */
namespace Marchwyn.Services;

/// <summary>Keeps an offer wall ready, shows it, and pays the rubies that its service reports.</summary>
public sealed partial class OfferWallController : Component
{
    /// <summary>
    /// Holds the id of the latest transaction that was noted or paid, so an answer that repeats it
    /// pays nothing.
    /// </summary>
    private const string TransactionKey = "OfferWallLatestTransactionId";

    private IOfferWallService? client;
    private OfferWallAd? ofwAd;

    public static OfferWallController Instance { get; private set; }

    /// <summary>Read when the controller is enabled.</summary>
    public static IOfferWallService? Service { get; set; }

    public string RewardEventToken { get; set; } = "OfferWallReward";

    public bool IsAvailable => client is not null;
    public bool IsOfferWallReady => ofwAd is not null;
    public string AppId => Account.AppId;
    public string ApiKey => Account.ApiKey;
    public string SecurityToken => Account.SecurityToken;

    // the public id; the install id never leaves the device
    private static string UserId => Multiplayer.Client.LocalPlayer.UserId;

    private OfferWallAccount Account { get; set; } = new("", "", "");

    public void StartOfferWallService()
    {
        if (client is null)
            return;
        // Must precede Start, because AppId and SecurityToken read from Account. Each restart
        // chooses the account again.
        Account = AnalyticsController.Instance.IsTestDevice() ? client.TestAccount : client.LiveAccount;
        client.Start(AppId, UserId, SecurityToken);
    }

    /// <summary>Returns whether an offer wall was ready.</summary>
    public bool ShowOfferwall()
    {
        if (client is null || ofwAd is not { } ad)
            return false;
        // Cleared before StartAd, so that one ad is shown once and a new ad that arrives during
        // the call isn't wiped. A second call returns false until HandleOnAdAvailable stores
        // another.
        ofwAd = null;
        client.StartAd(ad);
        return true;
    }

    public void HandleOnSaveGameLoaded()
    {
        if (client is null)
            return;
        client.RequestCurrency(notifiesPlayer: false);
        client.RequestOfferWall();
        Refresh();
    }

    /// <summary>
    /// With "a" stored, an answer with "a" changes nothing, while one with "b" pays and stores "b".
    /// </summary>
    public void HandleOnCurrencyResponse(OfferWallCurrencyResponse response)
    {
        DebugController.Log($"HandleOnCurrencyResponse {response.Amount} {response.CurrencyId}");
        // Amounts of 0 or of 10000 and the currency "gold" end here and leave the stored id as it
        // was; 9999 still passes.
        if (response is not { Amount: > 0 and < 10000, CurrencyId: not "gold" })
            return;
        // the first answer may repeat what an earlier installation was paid
        if (!Preferences.Has(TransactionKey))
            SaveController.Commit(() => Preferences.Set(TransactionKey, response.LatestTransactionId));
        else if (Preferences.GetText(TransactionKey) != response.LatestTransactionId)
            Pay(new Reward(RewardType.Rubies, (int)response.Amount, ""), response.LatestTransactionId);
    }

    public void HandleOnAdAvailable(OfferWallAd ad)
    {
        if (ad.Format == AdFormat.OfferWall)
            ofwAd = ad;
    }

    public void HandleOnAdNotAvailable(AdFormat format)
    {
        if (format == AdFormat.OfferWall)
            ofwAd = null;
    }

    public void OnOfferWallAdStarted(OfferWallAd ad)
    {
        HandleOnAdNotAvailable(ad.Format);
        AudioLocator.GetAudio().SetMuteState(true);
    }

    /// <summary>
    /// Subscribed before OnOfferWallAdFinished, so the service is started again and asked for the
    /// next offer wall before the sound returns.
    /// </summary>
    public void HandleOnAdFinished(OfferWallAdResult result)
    {
        if (result.Format != AdFormat.OfferWall)
            return;
        StartOfferWallService();
        client?.RequestOfferWall();
    }

    public void OnOfferWallAdFinished(OfferWallAdResult result)
    {
        if (result.Format == AdFormat.OfferWall)
            DebugController.Log($"Ofw closed with result: {result.Status}and message: {result.Message}");
        // Applies to each format, as the muting in OnOfferWallAdStarted does; a check here alone
        // would leave the game silent after other ads.
        AudioLocator.GetAudio().SetMuteState(false);
        PreOfferwallController.Instance.FinishTask(PreOfferwallType.OfferwallMain);
    }

    // failures need no answer: the next load or finished offer wall asks again
    public void HandleOnRequestFail(string error) { }

    public void HandleOnNativeExceptionReceivedFromSDK(string message) { }

    public void HandleOnCurrencyErrorResponse(string error) { }

    protected override void Created() => Instance = this;

    protected override void Started()
    {
        // Comes first because it chooses the account whose AppId is then reported.
        StartOfferWallService();
        client?.ReportInstall(AppId);
    }

    protected override void Enabled()
    {
        SaveController.OnSaveGameLoaded += HandleOnSaveGameLoaded;
        // Kept in a field so that Disabled unsubscribes from the same object, even if Service has
        // been replaced meanwhile.
        client = Service is { IsAvailable: true } ? Service : null;
        if (client is null)
            return;
        // Gives AppId, ApiKey and SecurityToken values until StartOfferWallService chooses the
        // account by device.
        Account = client.TestAccount;
        client.AdAvailable += HandleOnAdAvailable;
        client.AdNotAvailable += HandleOnAdNotAvailable;
        client.AdStarted += OnOfferWallAdStarted;
        client.AdFinished += HandleOnAdFinished;
        client.AdFinished += OnOfferWallAdFinished;
        client.CurrencyReceived += HandleOnCurrencyResponse;
        client.CurrencyFailed += HandleOnCurrencyErrorResponse;
        client.RequestFailed += HandleOnRequestFail;
        client.NativeError += HandleOnNativeExceptionReceivedFromSDK;
    }

    protected override void Disabled()
    {
        SaveController.OnSaveGameLoaded -= HandleOnSaveGameLoaded;
        if (client is null)
            return;
        client.AdAvailable -= HandleOnAdAvailable;
        client.AdNotAvailable -= HandleOnAdNotAvailable;
        client.AdStarted -= OnOfferWallAdStarted;
        client.AdFinished -= HandleOnAdFinished;
        client.AdFinished -= OnOfferWallAdFinished;
        client.CurrencyReceived -= HandleOnCurrencyResponse;
        client.CurrencyFailed -= HandleOnCurrencyErrorResponse;
        client.RequestFailed -= HandleOnRequestFail;
        client.NativeError -= HandleOnNativeExceptionReceivedFromSDK;
    }

    private void Pay(Reward reward, string transactionId)
    {
        // The id is stored in the same commit as the rubies; saved apart, an interruption between
        // them could pay twice or not at all.
        SaveController.Commit(() =>
        {
            Preferences.Set(TransactionKey, transactionId);
            Player.Instance.AddReward(reward);
            PreOfferwallController.Instance.FinishTask(PreOfferwallType.OfferwallMain);
        });
        AttributionController.Instance.TrackEvent(RewardEventToken);
        AnalyticsController.Instance.LogAnalyticsTransaction(
            new TransactionEvent("advertisement:offerwallService", "offerwallService", "Shop").Received(reward)
        );
    }
}
