namespace Marchwyn.Services;

/// <summary>
/// Shares the game and opens its page, and pays rubies for both. Its values live directly in the preferences, so they
/// are changed inside a commit.
/// </summary>
public sealed class ShareController : Component
{
    internal const string CountKey = "ShareRewardCount";
    private const string PendingKey = "ShareRewardIsPending";
    internal const string LikedKey = "IsSocialPageLiked";
    private const string StartTimeKey = "StartTimeForShareRewardTimer";
    private const int MaxRewardCount = 4;
    private const int RewardRubies = 5;
    private const float WaitingForRewardSeconds = 60;
    private const float FirstWaitSeconds = 5;

    /// <summary>Raised after each reward, and a few seconds into the wait for one.</summary>
    [PublicAPI]
    public static event Action? OnShareRewardPendingChanged;

    /// <summary>Tells whether a shared text was handed over.</summary>
    public static event Action<bool>? OnShared;

    private Routine? rewardTimer;

    public static ShareController Instance { get; private set; }

    /// <summary>Supplied by the program that has a desktop.</summary>
    public static IShareService? Service { get; set; }

    /// <summary>Sharing needs a host for its links.</summary>
    public bool IsAvailable => Service is { IsAvailable: true } && ServiceSettings.Current.ShareHost.Length > 0;
    public bool CanOpenPage => WebLinks.CanOpen(ServiceSettings.Current.PageUrl);

    public int RewardCount => Preferences.GetInt(CountKey);
    public bool IsShareRewardPending => Preferences.GetBool(PendingKey);

    /// <summary>The first reward, whatever its cause, counts as the like.</summary>
    public bool IsSocialPageLiked
    {
        get => Preferences.GetBool(LikedKey);
        set => SaveController.Commit(() => Preferences.Set(LikedKey, value));
    }

    private static string StartTimeText => Preferences.GetText(StartTimeKey);

    /// <returns>Whether the text was handed over.</returns>
    public bool SocialMessengerShare(string caption, string message, string shareLink) =>
        Share(caption, message, shareLink, AppPackageController.Instance.SocialMessengerPackage);

    public bool ChatAppShare(string caption, string message, string shareLink) =>
        Share(caption, message, shareLink, AppPackageController.Instance.ChatAppPackage);

    public bool NativeShare(string caption, string message, string shareLink) => Share(caption, message, shareLink, "");

    /// <summary>Opens the game's page without a reward; false if there is none.</summary>
    public bool OpenPage()
    {
        WebLinks.Open(ServiceSettings.Current.PageUrl);
        return CanOpenPage;
    }

    /// <summary>Opens the game's page; only the first time pays.</summary>
    [PublicAPI]
    public void SocialPageLike()
    {
        if (OpenPage() && !IsSocialPageLiked)
            AddReward();
    }

    public void AddReward()
    {
        if (IsSocialPageLiked && RewardCount > MaxRewardCount)
            return;
        SaveController.Commit(() =>
        {
            Player.Instance.AddReward(new Reward(RewardType.Rubies, RewardRubies, ""));
            Preferences.Set(PendingKey, false);
            IsSocialPageLiked = true;
        });
        SafeCall.Raise(this, OnShareRewardPendingChanged);
    }

    public void IncreaseShareRewardCount() => SaveController.Commit(() => Preferences.Set(CountKey, RewardCount + 1));

    /// <summary>Starts the wait after which a share is rewarded.</summary>
    [PublicAPI]
    public void SetRewardTimer()
    {
        if (IsShareRewardPending || RewardCount > MaxRewardCount)
            return;
        var now = DeviceClock.Now;
        SaveController.Commit(() =>
        {
            Preferences.Set(PendingKey, true);
            Preferences.Set(StartTimeKey, $"{now.ToBinary()}");
        });
        RestartRewardTimer(now);
    }

    public JSONObject SaveValues()
    {
        var record = new JSONObject
        {
            [CountKey] = RewardCount,
            [PendingKey] = IsShareRewardPending,
            [LikedKey] = IsSocialPageLiked,
        };
        if (StartTimeText.Length > 0)
            record[StartTimeKey] = StartTimeText;
        return record;
    }

    /// <summary>Without a record the preferences stay as they are.</summary>
    public void LoadValues(JSONObject? record)
    {
        if (record is null)
            return;
        Preferences.Set(CountKey, record.GetInt(CountKey));
        Preferences.Set(PendingKey, record.GetBool(PendingKey));
        Preferences.Set(LikedKey, record.GetBool(LikedKey));
        Preferences.Set(StartTimeKey, record.GetText(StartTimeKey));
    }

    protected override void Created() => Instance = this;

    protected override void Enabled() => SaveController.OnSaveGameLoaded += HandleOnSaveGameLoaded;

    protected override void Disabled() => SaveController.OnSaveGameLoaded -= HandleOnSaveGameLoaded;

    private bool Share(string caption, string message, string shareLink, string targetApp)
    {
        if (Service is not { IsAvailable: true } service)
            return false;
        bool isShared = service.Share(caption, $"{message} {shareLink}", targetApp);
        SafeCall.Raise(this, OnShared, isShared);
        return isShared;
    }

    private void HandleOnSaveGameLoaded()
    {
        // a time that can't be read counts as a day old
        if (IsShareRewardPending && StartTimeText.Length > 0)
            RestartRewardTimer(Helpers.ParseBinaryTime(StartTimeText) ?? DeviceClock.Now.AddHours(-24));
    }

    private void RestartRewardTimer(DateTime startTime)
    {
        rewardTimer?.Stop();
        rewardTimer = StartRoutine(RewardTimer(startTime));
    }

    private IEnumerator<Wait> RewardTimer(DateTime startTime)
    {
        double remaining = WaitingForRewardSeconds - (DeviceClock.UtcNow - startTime.ToUniversalTime()).TotalSeconds;
        yield return Wait.Seconds(FirstWaitSeconds);
        SafeCall.Raise(this, OnShareRewardPendingChanged);
        if (remaining is >= 0 and <= WaitingForRewardSeconds)
            yield return Wait.Seconds((float)remaining);
        AddReward();
    }
}
