/*
 * Collects what the player earns and spends in each currency and works out how long he has been
 * registered. The currency events feed three CurrencyFlow totals, which are reported and cleared
 * when the game is paused. The day count needs both the loaded save and the server's time, so
 * either handler tries to report it, and PlayedDays stays null until both are there.
 */
namespace Marchwyn.Services;

/// <summary>Currency movements and the days since registration.</summary>
public sealed partial class AnalyticsController
{
    private static readonly int[] GoldBucketLimits = [1000, 2000, 4000, 6000, 10000, 20000, 30000, 50000, 100000];
    private static readonly int[] RubiesBucketLimits = [50, 100, 200, 300, 500, 1000, 2000, 3000, 5000];

    private readonly CurrencyFlow goldFlow = new("Gold");
    private readonly CurrencyFlow rubiesFlow = new("Rubies");
    private readonly CurrencyFlow globesFlow = new("Globes");

    private bool isServerTimeAvailable;
    private bool hasLoadEnded;

    /// <summary>The save of a player with a registration time is loaded.</summary>
    private bool IsSaveGameLoaded => hasLoadEnded && GameState.Instance.HasRegistrationTime;

    private int? PlayedDays
    {
        get
        {
            if (!IsSaveGameLoaded || !isServerTimeAvailable)
                return null;
            var start = GameState.Instance.RegisteredAt;
            // Days cuts off the unfinished day, so a span of 47 hours counts as 1.
            return (TimeController.Instance.CurrentServerUTCTime + CountdownClock.GetLead(start) - start).Days;
        }
    }

    /// <summary>
    /// Reports the reason for a single expense in gold or rubies; other types fall through without
    /// an event.
    /// </summary>
    public void LogCurrencySink(RewardType type, int value, SinkType sinkReason)
    {
        if (type is RewardType.Gold or RewardType.Rubies)
            LogEvent($"{type}Sink", new() { ["SinkReason"] = sinkReason.ToString() });
    }

    /// <summary>
    /// GetBucket picks the first limit that is not below the amount: 1,500 gold passes 1000, stops
    /// at 2000 and gives "1001-2000", while exactly 1,000 still gives "0-1000".
    /// </summary>
    [PublicAPI]
    public string GetGoldBucketByValue(int gold) => GetBucket(GoldBucketLimits, gold) ?? "100001+";

    /// <summary>
    /// 5,000 rubies still fall in "3001-5000"; the open bucket takes what lies above.
    /// </summary>
    [PublicAPI]
    public string GetRubiesBucketByValue(int rubies) => GetBucket(RubiesBucketLimits, rubies) ?? "5000+";

    public void DeleteEconomyValues()
    {
        goldFlow.Clear();
        rubiesFlow.Clear();
        globesFlow.Clear();
    }

    public void LogEcomomyIncreaseAndSink()
    {
        LogGoldIncreaseAndSink();
        LogRubiesIncreaseAndSink();
        LogGlobesIncreaseAndSink();
    }

    public void LogGoldIncreaseAndSink() => goldFlow.Log();

    public void LogRubiesIncreaseAndSink() => rubiesFlow.Log();

    public void LogGlobesIncreaseAndSink() => globesFlow.Log();

    public void CheckPlayedDays()
    {
        if (PlayedDays is { } days)
            QuestController.Instance.CheckQuests(QuestType.Play, QuestTargetType.Day, days);
    }

    public void SendPlayedDays()
    {
        if (PlayedDays is { } days)
            SetUserProperty("PlayedDays", $"{days}");
    }

    /// <summary>Null for an amount above the last limit.</summary>
    private static string? GetBucket(int[] limits, int amount) =>
        Array.FindIndex(limits, limit => amount <= limit) switch
        {
            < 0 => null,
            0 => $"0-{limits[0]}",
            var index => $"{limits[index - 1] + 1}-{limits[index]}",
        };

    private void HandleOnSaveGameLoaded()
    {
        hasLoadEnded = true;
        CheckPlayedDays();
        SendPlayedDays();
    }

    // the server's time may arrive before or after the save
    private void HandleOnServerTimeAvailable(bool isAvailable, DateTime time)
    {
        if (!isAvailable)
            return;
        isServerTimeAvailable = true;
        CheckPlayedDays();
        SendPlayedDays();
    }

    /// <summary>How much of one currency was earned and spent since the last pause.</summary>
    private sealed class CurrencyFlow(string currency)
    {
        /// <summary>
        /// Wide enough for a sum of many int amounts.
        /// </summary>
        private long increase;
        private long sink;

        public void Add(int total, int amount, bool isIncrease)
        {
            // Loading a wallet raises the change event too, so amounts that arrive before the save
            // is loaded must not count as earned or spent.
            if (!Instance.IsSaveGameLoaded)
                return;
            if (isIncrease)
                increase += amount;
            else
                sink += amount;
        }

        public void Clear() => increase = sink = 0;

        public void Log()
        {
            // A currency that did not move sends nothing; one that moved sends both totals, even
            // if one is 0.
            if (increase != 0 || sink != 0)
                Instance.LogEvent(
                    $"{currency}IncreaseAndSink",
                    new() { [$"{currency}Increase"] = increase, [$"{currency}Sink"] = sink }
                );
        }
    }
}
