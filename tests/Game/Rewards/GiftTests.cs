/*
 * Checks gifts sent by the server, rewards that wait for a free screen, and the timing of the
 * daily reward and its reminder. A gift reply goes to the offer controller, and its rewards are
 * then paid through popups, which DismissPopups closes frame by frame. Restarts in between show
 * that nothing is lost or paid twice. The daily reward depends on the server time that a test
 * applies, and the reminder is computed from a given date alone.
 */
namespace Marchwyn.Tests.Game.Rewards;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.UI;
using Xunit;

public sealed class GiftTests : IDisposable
{
    /// <summary>
    /// Only the first three entries are valid gifts. The others have a negative amount, no type, no
    /// currency or are no object at all, and must be passed over without stopping the rest. "gems"
    /// are paid as rubies.
    /// </summary>
    private const string Reply = """
        {"transactions": [
          {"transactionId": "1", "amount": 100, "type": "custom", "currency": "gold"},
          {"transactionId": "2", "amount": 7, "type": "rewarded_push", "currency": "gems"},
          {"transactionId": "3", "amount": 3, "type": "league_gold", "currency": "globes"},
          {"transactionId": "4", "amount": -5, "type": "custom", "currency": "gold"},
          {"transactionId": "5", "amount": 5, "currency": "gold"},
          {"transactionId": "6", "amount": 5, "type": "custom"},
          17
        ]}
        """;

    private readonly SavedGame game = new();

    private static UIFeedbackController Popups => UIFeedbackController.Instance;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The frame counts place the kill before, during and after the payment of the gifts.
    /// </summary>
    [Theory]
    [InlineData(0)] // on arrival
    [InlineData(3)] // while they are shown
    [InlineData(6)]
    [InlineData(12)]
    [InlineData(200)] // when all are paid
    public void Gifts_are_paid_once_whenever_the_game_is_killed(int frames)
    {
        var before = Belongings.Now;
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);

        OfferController.Instance.ReceivedFinishedOffers(JSONObject.Parse(Reply));
        // The same transaction ids arrive again, as if the server had repeated its reply, and must
        // not pay a second time.
        OfferController.Instance.ReceivedFinishedOffers(JSONObject.Parse(Reply));
        DismissPopups(frames);
        game.Restart();
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        // Gives the restarted game enough frames to show and pay whatever was still open.
        DismissPopups(200);

        Assert.Equal(before.Plus(gold: 100, rubies: 7, globes: 3), Belongings.Now);
        Assert.False(DailyRewardController.Instance.IsShowingRewards);
    }

    [Fact]
    public void Each_gift_is_reported_once_under_the_names_of_its_type()
    {
        var sink = new RecordingSink();

        OfferController.Instance.ReceivedFinishedOffers(JSONObject.Parse(Reply));
        OfferController.Instance.ReceivedFinishedOffers(JSONObject.Parse(Reply));

        // Three lines for two replies: the repeated ids are not reported again. The last line
        // keeps the gold name of its type although the currency is globes.
        Assert.Equal(
            [
                "gift:fromServer GiftFromServer TRADE GiftFromServer: Gold GRIND 100 for Gold GRIND 0",
                "push:rewarded rewardedPush TRADE PushNotification: Rubies PREMIUM 7 for Gold GRIND 0",
                "videoLeague:goldReward videoLeagueGoldReward TRADE VideoLeagueFinished: Globes PREMIUM 3 for Gold GRIND 0",
            ],
            sink.Transactions
        );
    }

    [Theory]
    [InlineData(GameScreen.Battle)]
    [InlineData(GameScreen.MatchResultLiveMission)]
    public void A_reward_waits_for_the_end_of_the_match_and_of_another_popup(GameScreen screen)
    {
        var card = SkillCardController.Instance.GetSkillDataById(1022);
        // Sets the screen directly, so that the game counts as being in a match without one being
        // played.
        MainUIController.Instance.CurrentGameScreen = screen;

        DailyRewardController.GiveUserReward(RewardType.Skill, 1022, false);
        game.Advance(5);
        Assert.False(Popups.IsAnyFeedbackScreenOpen());
        Popups.OpenFeedbackScreen(FeedbackScreen.ChangeLog);
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        game.Advance(5);
        // The match is over here, but the open change log still holds the reward back, so the card
        // is not granted yet.
        Assert.Equal((FeedbackScreen.ChangeLog, 0), (Popups.CurrentFeedbackScreen, card.Amount));

        DismissPopups(100);
        Assert.Equal(1, card.Amount);
    }

    [Fact]
    public void The_daily_reward_returns_after_its_interval_of_server_time()
    {
        var noon = game.Clock.GetUtcNow().UtcDateTime;
        // No server time is known yet, and the device's own clock must not make the reward
        // available.
        Assert.False(DailyRewardController.IsDailyRewardAvailable());
        TimeController.Instance.ApplyServerTime(noon);
        Assert.True(DailyRewardController.IsDailyRewardAvailable());

        DailyRewardController.DailyRewardReceived();
        game.Restart();

        // The interval is 360 minutes: one minute less is too early, and the exact minute is
        // enough. The restart before shows that the time of receipt was saved.
        TimeController.Instance.ApplyServerTime(noon.AddMinutes(359));
        Assert.False(DailyRewardController.IsDailyRewardAvailable());
        TimeController.Instance.ApplyServerTime(noon.AddMinutes(360));
        Assert.True(DailyRewardController.IsDailyRewardAvailable());
    }

    /// <summary>
    /// The hour follows the day on which the reminder comes, not the day before it: Friday night
    /// leads to Saturday at 14, Sunday night to Monday at 19.
    /// </summary>
    [Theory]
    [InlineData(8, 14)] // a Friday
    [InlineData(10, 19)] // a Sunday
    public void The_reminder_comes_the_next_day_and_earlier_at_the_weekend(int day, int hour) =>
        Assert.Equal(
            new DateTime(2026, 5, day + 1, hour, 0, 0),
            DailyRewardController.GetReminderTime(new DateTime(2026, 5, day, 23, 30, 0))
        );

    /// <summary>
    /// Closes at most one popup before each frame, so that the next one waiting can open when the
    /// frame runs.
    /// </summary>
    private void DismissPopups(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            if (Popups.IsAnyFeedbackScreenOpen())
                Popups.CloseFeedbackScreen();
            game.Advance();
        }
    }
}
