namespace Marchwyn.Core;

/// <summary>Addresses, cached replies and reminders.</summary>
public sealed partial class Balancing
{
    /// <summary>The backend's URL. One without a host means the game's server, an empty one no backend.</summary>
    public string BackendServerUrl { get; set; } = "";
    public string DevBackendServerUrl { get; set; } = "";
    public bool isBackendServerOnline { get; set; }

    /// <summary>The cache duration for each request type.</summary>
    public List<CachedServerResponse> CachedServerResponses { get; set; } = [];
    public bool CacheOnlySuccessfullServerRequests { get; set; } = true;
    public bool CachedServerRequestsSavedToDevice { get; set; } = true;

    // pages that the game opens in a browser; an empty address opens nothing
    public string UrlAboutUs { get; set; } = "";
    public string UrlTermsOfUse { get; set; } = "";
    public string UrlDataPrivacy { get; set; } = "";
    public string UrlHelpCenter { get; set; } = "";
    public string UrlNewsPage { get; set; } = "";
    public string UrlEmail { get; set; } = "";
    public string InviteLandingPageUrl { get; set; } = "";
    public string DevInviteLandingPageUrl { get; set; } = "";
    public string InfluencerLandingPageUrl { get; set; } = "";
    public string DevInfluencerLandingPageUrl { get; set; } = "";

    public List<InfluencerFriend> TrackerFriends { get; set; } = [];

    // the daily reminder
    public int NotificationStartDayAfterClose { get; set; }
    public int NotificationDuringTheWeekFireTimeHour { get; set; } = 19;
    public int NotificationDuringTheWeekFireTimeMinute { get; set; }
    public int NotificationWeekendFireTimeHour { get; set; } = 14;
    public int NotificationWeekendFireTimeMinute { get; set; }
    public int NotificationFireDayDistance { get; set; } = 1;
}
