/*
 * Checks which events reach the analytics sink and the generic event listeners, and what they
 * contain. The tests drive the controllers directly or let the game pause, restart and talk to a
 * stub server, then read the recorded events in order. What was already reported is part of the
 * saved profile, so some tests restart to see whether it is remembered.
 */
namespace Marchwyn.Tests.Game.Services;

using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Modes;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.Tutorial;
using Xunit;

public sealed class AnalyticsTests : IDisposable
{
    private readonly SavedGame game = new();
    /// <summary>
    /// Field initializers run in the order they are written, so the sink is installed in a game
    /// that already exists.
    /// </summary>
    private readonly RecordingSink sink = new();

    private static AnalyticsController Analytics => AnalyticsController.Instance;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// During the tutorial the level and the transaction are dropped, while "tutorialStarted" and
    /// the upload it brings pass in both rows.
    /// </summary>
    [Theory]
    [InlineData(TutorialSteps.FirstFights, "tutorialStarted upload")]
    [InlineData(TutorialSteps.Finished, "tutorialStarted upload levelUp transaction")]
    public void The_tutorial_reports_only_its_own_events(int step, string expected)
    {
        TutorialController.Instance.CurrentTutorialStep = step;

        Analytics.LogAnalyticsEvent("tutorialStarted");
        Level.IncreasePrestigeLevel();
        Analytics.LogAnalyticsTransaction(new TransactionEvent("gift:Horn", "Horn", "giftPanel"));

        Assert.Equal(expected, string.Join(' ', sink.Events.Select(static recorded => recorded.Name)));
    }

    /// <summary>
    /// The marker is logged by text and by enum value, twice in each of two starts, and still
    /// counts once because the save remembers it.
    /// </summary>
    [Fact]
    public void A_tutorial_marker_is_reported_once_in_a_profiles_life()
    {
        List<string> markers = [];
        for (int start = 0; start < 2; start++)
        {
            AnalyticsController.OnGenericEvent += (name, _) => markers.Add(name);
            Analytics.LogEvent("TutorialStarted");
            Analytics.LogEvent(TrackingState.Event.TutorialStarted);
            SaveController.Instance.Save();
            game.Restart();
        }

        Assert.Equal(["TutorialStarted"], markers);
    }

    [Fact]
    public void A_free_transaction_spends_no_gold()
    {
        Analytics.LogAnalyticsTransaction(
            new TransactionEvent("quest:Q1", "questReward", "QuestUI").Received(new Reward(RewardType.Rubies, 5, ""))
        );

        var transaction = sink.Single("transaction");
        Assert.Equal(
            """{"virtualCurrencies":[{"name":"Rubies","type":"PREMIUM","amount":5}]}""",
            $"{transaction["productsReceived"]}"
        );
        // The spent side is not left out when nothing was paid; it names Gold with an amount of 0.
        Assert.Equal(
            """{"virtualCurrencies":[{"name":"Gold","type":"GRIND","amount":0}]}""",
            $"{transaction["productsSpent"]}"
        );
    }

    /// <summary>
    /// Gains and losses are summed separately: 7 and 3, not the net 4. Quitting the world is enough
    /// to cause the report.
    /// </summary>
    [Fact]
    public void A_pause_reports_the_currency_movements_since_the_last_one()
    {
        GameState.Instance.RegisteredAt = DeviceClock.UtcNow;
        CurrencyRuby.AddRubies(7);
        CurrencyRuby.RemoveRubies(3, SinkType.Chest);
        List<string> sums = [];
        AnalyticsController.OnGenericEvent += (name, properties) =>
            sums.Add($"{name} {string.Join(' ', properties?.Values ?? [])}");

        World.Current.Quit();

        Assert.Equal(["RubiesIncreaseAndSink 7 3"], sums);
        Assert.Equal(["onApplicationPause", "upload"], sink.Events.Select(static recorded => recorded.Name));
    }

    /// <summary>
    /// Registration and the server's date lie seven and a half days apart, which counts as 7 full
    /// days. The count needs both values, so whichever arrives last has to start it.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_played_days_are_counted_whether_the_save_or_the_servers_time_comes_first(bool isSaveFirst)
    {
        SaveController.Commit(static () =>
            GameState.Instance.RegisteredAt = new DateTime(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc)
        );
        game.Restart(loadsSave: isSaveFirst);
        // Assigned again because the restart does not keep the sink chosen by the test.
        AnalyticsController.Sink = sink;
        using var server = new StubHttpServer(static request =>
        {
            request.Response.Headers["Date"] = "Thu, 08 Jan 2026 12:00:00 GMT";
            return [];
        });
        Multiplayer.Settings.Port = server.Port;
        GameServer.Ready = Task.CompletedTask;

        game.Until(static () => TimeController.Instance.ServerTimeIsAvailable);
        if (!isSaveFirst)
            SaveController.Instance.LoadSave();

        Assert.Equal(7, QuestController.Instance.GetQuestById("Q37")?.CurrentValue);
        Assert.Equal("Q17", sink.Single("questCompleted").GetText("questID"));
    }

    /// <summary>
    /// Upper bounds belong to their bucket: 1000 gold is still "0-1000", and 5000 rubies still
    /// "3001-5000". A negative amount falls into the lowest bucket, and the highest one is open.
    /// </summary>
    [Theory]
    [InlineData(-1, "0-1000", "0-50")]
    [InlineData(1000, "0-1000", "501-1000")]
    [InlineData(5000, "4001-6000", "3001-5000")]
    [InlineData(100001, "100001+", "5000+")]
    public void An_amount_falls_into_a_bucket(int amount, string gold, string rubies) =>
        Assert.Equal(
            (gold, rubies),
            (Analytics.GetGoldBucketByValue(amount), Analytics.GetRubiesBucketByValue(amount))
        );
}
