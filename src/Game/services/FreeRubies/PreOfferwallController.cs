/*
 * Holds the list of free-rubies tasks, sets their prices, and moves them between memory, the
 * preferences and the save record. LoadValues rebuilds the list and lets InitMissingTasks fill the
 * gaps, so that each kind in the enum has a task afterwards; SaveValues writes the list back.
 * GetOfferList first settles the tasks and then fills in the amounts to show. The count of paid
 * shares and the like belong to ShareController, and are read through it and saved here along with
 * the tasks.
 */
namespace Marchwyn.Services;

/// <summary>The free-rubies tasks: which there are, what they pay, and how they are saved.</summary>
public sealed partial class PreOfferwallController : Component
{
    /// <summary>
    /// Names both the preference and the field in the save record; with another value, tasks
    /// already saved would not be found.
    /// </summary>
    public const string Key = "OfferwallTasks";
    private const string LikedKey = ShareController.LikedKey;
    private const string ShareCountKey = ShareController.CountKey;
    private const string InVideoTaskKey = "InRewardedVideoTask";
    private const string VideoReadyKey = "OfferwallVideoRewardReady";
    private const int WaitSeconds = 30;
    /// <summary>
    /// Counted over the three share kinds together, not for each.
    /// </summary>
    private const int PaidShares = 5;

    /// <summary>For a pending task the seconds are the length of the wait that starts now.</summary>
    public static event Action<PreOfferwallTask, float>? OnOfferStateChanged;

    private readonly List<PreOfferwallTask> tasks = [];

    /// <summary>
    /// PreOfferwallTask.ParseJson reads prices through this, so Created must have run before a
    /// saved task is loaded.
    /// </summary>
    public static PreOfferwallController Instance { get; private set; }

    public List<OfferWallEntryInfo> EntryInfos { get; set; } = [];

    // the share controller pays for the same things, so both count them in one place
    public bool IsSocialPageLiked => Sharing.IsSocialPageLiked;
    public int ShareRewardCount => Sharing.RewardCount;

    public bool InRewardedVideoTask
    {
        get => Preferences.GetBool(InVideoTaskKey);
        set => Preferences.Set(InVideoTaskKey, value);
    }

    public bool VideoRewardReady
    {
        get => Preferences.GetBool(VideoReadyKey);
        set => Preferences.Set(VideoReadyKey, value);
    }

    /// <summary>Whether a task that the player can do still pays.</summary>
    public bool HasRubiesToEarn =>
        tasks.Any(task =>
            task is { Priority: >= 0, State: not PreOfferwallState.Done }
            && IsAvailable(task.Type)
            && GetRewardForUI(task.Type).RewardValue > 0
        );

    public PreOfferwallTask? Find(PreOfferwallType type) => tasks.Find(task => task.Type == type);

    /// <summary>Settles all tasks and returns those that are not hidden, with or without their service.</summary>
    public List<PreOfferwallTask> GetOfferList()
    {
        // Comes first because settling can pay tasks and lower share rewards, which the amounts
        // below must reflect.
        CheckForFinishedTasks();
        var offered = tasks.FindAll(static task => task.Priority >= 0);
        // The amount is written into the task itself, and Pay takes it from there for tasks other
        // than shares.
        foreach (var task in offered.Where(static task => task.TaskReward.RewardValue == 0))
            task.TaskReward = GetRewardForUI(task.Type);
        return offered;
    }

    /// <summary>
    /// A share pays 5 rubies at counts 0 to 4 and nothing from 5 on, so 25 in all. Kinds without a
    /// price of their own get an empty reward instead of an error.
    /// </summary>
    public Reward GetRewardByType(PreOfferwallType type) =>
        type switch
        {
            PreOfferwallType.SocialLike or PreOfferwallType.ActivatePush => Rubies(5),
            PreOfferwallType.SocialConnect => Rubies(10),
            PreOfferwallType.SocialShare or PreOfferwallType.ChatAppShare or PreOfferwallType.NativeShare => Rubies(
                ShareRewardCount < PaidShares ? 5 : 0
            ),
            PreOfferwallType.RewardedVideo => Rubies(0),
            _ => new Reward(RewardType.None, 0, ""),
        };

    /// <summary>The reward that is shown for a task whose own reward is 0.</summary>
    public Reward GetRewardForUI(PreOfferwallType type) =>
        type switch
        {
            PreOfferwallType.SocialConnect => Rubies(5),
            PreOfferwallType.RewardedVideo => Rubies(1),
            PreOfferwallType.NativeShareEverywhere => Rubies(300),
            PreOfferwallType.OfferwallOther or PreOfferwallType.OfferwallMain => Rubies(500),
            _ => GetRewardByType(type),
        };

    public int GetTimeByType(PreOfferwallType type) => WaitSeconds;

    public OfferWallEntryInfo GetOfferwallEntryInfo(PreOfferwallType type)
    {
        if (EntryInfos.Find(info => info.Type == type) is { } entryInfo)
            return entryInfo;
        DebugController.LogWarning($"Unknown PreOfferwallType '{type}', no EntryInfo found, returning default value!");
        // The default has no icons, and its Type is SocialLike, the enum's zero, whatever kind was
        // asked for.
        return new();
    }

    public void InitMissingTasks()
    {
        // A start time of 0 marks an entry to be discarded with its state; the loop below replaces
        // it with an open task that starts at -1. An entry saved without a start time is read as
        // -1 and stays.
        tasks.RemoveAll(static task => task.Started == 0);
        foreach (var type in Enum.GetValues<PreOfferwallType>().Where(type => Find(type) is null))
            tasks.Add(new(type, PreOfferwallTask.NeverStarted, GetRewardByType(type), priority: 0));
    }

    /// <summary>The tasks keep the order of their kinds.</summary>
    [PublicAPI]
    public void SortTaskListByPriority() { }

    public JSONObject SaveValues()
    {
        var array = JSONObject.CreateArray(tasks.Select(static task => task.GetJson()));
        // The copy in the preferences is what LoadValues reads when it gets no record.
        Preferences.SetRecord(Key, array);
        return new()
        {
            [Key] = array,
            [LikedKey] = IsSocialPageLiked,
            [ShareCountKey] = ShareRewardCount,
        };
    }

    /// <summary>Loads the record, or the preferences when it is null.</summary>
    public void LoadValues(JSONObject? record)
    {
        if (record is not null)
        {
            // The counters are restored before the tasks, because parsing a task asks for its
            // price, and a share's price depends on the count.
            Preferences.Set(LikedKey, record.GetBool(LikedKey));
            Preferences.Set(ShareCountKey, record.GetInt(ShareCountKey));
        }
        // The objects are replaced, not updated. A timer or caller that still holds an old task no
        // longer changes the list, which is why timers finish by kind.
        tasks.Clear();
        // Anything but an array leaves the list empty, and all tasks are then created anew. If a
        // kind was saved twice, its first entry wins.
        if ((record is null ? JSONObject.Parse(Preferences.GetText(Key)) : record[Key]) is { IsArray: true } array)
            tasks.AddRange(array.Select(PreOfferwallTask.ParseJson).DistinctBy(static task => task.Type));
        InitMissingTasks();
    }

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        // These events are static and outlive this component, so each handler added here must be
        // removed in Disabled, or it would run twice after the next Enabled.
        SaveController.OnSaveGameLoaded += HandleOnSaveGameLoaded;
        SocialLoginController.OnSocialLoginComplete += SettleConnectTask;
        AdsController.OnRewardedVideoFinished += HandleOnRewardedVideoWatched;
    }

    protected override void Disabled()
    {
        SaveController.OnSaveGameLoaded -= HandleOnSaveGameLoaded;
        SocialLoginController.OnSocialLoginComplete -= SettleConnectTask;
        AdsController.OnRewardedVideoFinished -= HandleOnRewardedVideoWatched;
    }

    private static Reward Rubies(int amount) => new(RewardType.Rubies, amount, "");
}
