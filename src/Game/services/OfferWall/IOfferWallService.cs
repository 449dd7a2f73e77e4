namespace Marchwyn.Services;

public enum AdFormat
{
    OfferWall,
    RewardedVideo,
    Interstitial,
}

public sealed record OfferWallAd(AdFormat Format);

public sealed record OfferWallAdResult(AdFormat Format, string Status, string Message);

/// <summary>What the player has earned since the last request.</summary>
public sealed record OfferWallCurrencyResponse(double Amount, string CurrencyId, string LatestTransactionId);

/// <summary>How the service knows the game.</summary>
public sealed record OfferWallAccount(string AppId, string ApiKey, string SecurityToken);

/// <summary>A network that pays rubies for offers that the player takes. A desktop has none.</summary>
/// <remarks>Its events are raised on the main thread.</remarks>
public interface IOfferWallService
{
    event Action<OfferWallAd>? AdAvailable;
    event Action<AdFormat>? AdNotAvailable;
    event Action<OfferWallAd>? AdStarted;
    event Action<OfferWallAdResult>? AdFinished;
    event Action<OfferWallCurrencyResponse>? CurrencyReceived;
    event Action<string>? CurrencyFailed;
    event Action<string>? RequestFailed;
    event Action<string>? NativeError;

    bool IsAvailable { get; }

    /// <summary>The scheme and host of the offers feed; empty if there is none.</summary>
    string FeedHost { get; }
    OfferWallAccount TestAccount { get; }
    OfferWallAccount LiveAccount { get; }

    void Start(string appId, string userId, string securityToken);
    void ReportInstall(string appId);
    void RequestOfferWall();
    void RequestCurrency(bool notifiesPlayer);
    void StartAd(OfferWallAd ad);
}
