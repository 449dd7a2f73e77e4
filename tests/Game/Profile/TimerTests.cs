/*
 * Checks that the timers for a chest, a card upgrade, a hero rental, the starter offer, the bot
 * league and the daily reward keep correct time when clocks do not. BeginAll starts them together,
 * and Timers then gives the time left and the full duration of each, so one assertion covers them
 * all. Two clocks are driven apart from each other: game.Clock is the device's clock, and SetTime
 * plays the server's answer. Tests move one or both, often with a restart between, and compare the
 * elapsed time, which is the duration less the time left.
 */
namespace Marchwyn.Tests.Game.Profile;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.UI;
using Xunit;

public sealed class TimerTests : IDisposable
{
    private readonly SavedGame game = new();

    private static Balancing Tuning => Balancing.Instance;
    /// <summary>
    /// BeginAll puts the chest into this slot, so Timers can only be read after it.
    /// </summary>
    private static ChestSlot Slot => ChestController.Instance.Slots[0];
    private static HeroTimer Rental => Player.Instance.CurrentNation.HeroTimer;

    /// <summary>What each saved timer has to go, and how long its kind lasts.</summary>
    private static (TimeSpan Left, TimeSpan Duration)[] Timers =>
        [
            (Slot.GetRemainingTime(), TimeSpan.FromSeconds(Slot.Chest!.OpenDurationInSec)), // the test has put one there
            (Sword.GetUpgradeTimeLeft(), Sword.UpgradeDuration),
            (Rental.GetTimeLeft(), TimeSpan.FromMinutes(Tuning.HeroTimerDurationInMinutes)),
            (
                SpecialOfferController.ActiveSpecialOffer.TimeLeft,
                TimeSpan.FromMinutes(Tuning.StarterPackageOfferDurationInMinutes)
            ),
            (
                LeagueDataController.Instance.CurrentLeagueData.TimeLeft,
                TimeSpan.FromSeconds(Tuning.BotLeagueDurationInSec)
            ),
            (
                CountdownClock.GetTimeLeft(DailyRewardController.LastDailyRewardReceivedUtc, VideoInterval),
                VideoInterval
            ),
        ];

    private static TimeSpan VideoInterval => TimeSpan.FromMinutes(Tuning.VideoChestAvailableIntervallInMinutes);
    private static ActiveSkillData Sword => SkillCardController.Instance.GetSkillDataById(1052);

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // as after a crash of an earlier version
    public void A_timer_that_began_when_the_clock_was_ahead_begins_again(bool isClockUnknown)
    {
        DebugController.Verbose = false;
        var today = game.Clock.GetUtcNow();
        game.Clock.Advance(TimeSpan.FromDays(30));
        BeginAll();
        // AdjustTime is needed to go back, because Advance on the fake clock refuses a negative
        // step.
        game.Clock.AdjustTime(today);
        // The edit either removes the stored clock record or writes the same value back, so both
        // cases take the same path.
        game.Restart(editFile: file => file[CountdownClock.Key] = isClockUnknown ? null : file[CountdownClock.Key]);
        DebugController.Verbose = false;

        // before the server answers, it may as well be this device's clock that is wrong
        game.Advance(1.5);
        Assert.Equal(Slot.Chest!.OpenDurationInSec, Slot.GetRemainingTime().TotalSeconds);
        // If the server confirms the later date, the device was right and the timers have only
        // just begun. Without the clock record this cannot be told, so the step is left out.
        if (!isClockUnknown)
            SetTime(today.AddDays(30));
        Assert.All(Timers, static timer => Assert.Equal(0, (timer.Duration - timer.Left).TotalSeconds, 2.0));

        // Now the server shows that the timers began in the future. They have to begin again with
        // their full duration, neither standing still for 30 days nor ending at once.
        SetTime(today);
        game.Advance(1.5);
        Assert.False(DailyRewardController.IsDailyRewardAvailable());
        Assert.All(Timers, static timer => Assert.Equal(0, (timer.Duration - timer.Left).TotalSeconds, 2.0));
        // The 3 extra seconds are more than the tolerance of 2 above, so even the longest timer
        // must be over.
        SetTime(today + Timers.Max(static timer => timer.Duration) + TimeSpan.FromSeconds(3));
        Assert.True(DailyRewardController.IsDailyRewardAvailable());
        Assert.All(Timers, static timer => Assert.True(timer.Left <= TimeSpan.Zero));
    }

    [Theory]
    [InlineData(GameScreen.MainScreen)]
    [InlineData(GameScreen.Battle)]
    public void The_timers_run_on_while_the_computer_sleeps(GameScreen screen)
    {
        DebugController.Verbose = false;
        SetTime(game.Clock.GetUtcNow());
        BeginAll();
        MainUIController.Instance.CurrentGameScreen = screen;
        game.Advance(1);

        // The clock jumps 12 hours and only one frame follows, as on waking. The time left has to
        // come from the clock and not from counted frames.
        game.Clock.Advance(TimeSpan.FromHours(12));
        game.Advance();
        Assert.Equal(0, Slot.CalcSkipPrice());
        // A timer may stop at zero or run below it: an offer of 6 hours stands between -6 and 0,
        // while a timer longer than 12 hours must have lost at least those 12.
        Assert.All(
            Timers,
            static timer => Assert.InRange(timer.Left.TotalHours, -7, Math.Max(timer.Duration.TotalHours - 12, 0))
        );
        // The price above follows the clock at once, but the slot changes its state only in the
        // check made once a second.
        game.Advance(1);
        Assert.Equal(ChestSlot.ChestSlotState.Opened, Slot.SlotState);
    }

    [Theory]
    [InlineData("2026-12-31")]
    [InlineData("2038-01-18")] // Unix seconds leave 32 bits in the night
    [InlineData("2041-05-04")]
    public void The_timers_run_on_over_new_year_and_in_years_far_ahead(string date)
    {
        // Five hours from 23:30 lead to 04:30 on the next day, past midnight and, in the second
        // case, past 03:14:07 UTC, where signed 32-bit Unix seconds end.
        var evening = DateTimeOffset.Parse(date + "T23:30:00Z");
        game.Clock.AdjustTime(evening);
        game.Restart();
        SetTime(evening);
        BeginAll();
        SaveController.Instance.Save();

        game.Restart(TimeSpan.FromHours(5));
        SetTime(evening.AddHours(5));

        // The tolerance is in hours, so 0.01 allows 36 seconds.
        Assert.All(Timers, static timer => Assert.Equal(5, (timer.Duration - timer.Left).TotalHours, 0.01));
    }

    [Theory]
    [InlineData(60)]
    [InlineData(720)]
    public void An_offer_keeps_its_end_and_the_clock_its_time_when_new_tuning_changes_its_length(int minutes)
    {
        DebugController.Verbose = false;
        SetTime(game.Clock.GetUtcNow());
        BeginAll();
        // The offer has already begun with 360 minutes. Its end is fixed from then on, so neither
        // 60 nor 720 may shorten or lengthen it.
        Tuning.StarterPackageOfferDurationInMinutes = minutes;

        Assert.Equal(360, SpecialOfferController.ActiveSpecialOffer.TimeLeft.TotalMinutes, 0.1);
        Assert.Equal(TimeController.GetServerOrLocalUtcTime(), CountdownClock.Now, TimeSpan.FromSeconds(1));
        SetTime(game.Clock.GetUtcNow().AddMinutes(359));
        Assert.Equal(1, SpecialOfferController.ActiveSpecialOffer.TimeLeft.TotalMinutes, 0.1);
        // game.Clock stands still here, so both times count from the start of the offer: 1 minute
        // is left after 359 and none after 360.
        SetTime(game.Clock.GetUtcNow().AddMinutes(360));
        Assert.True(SpecialOfferController.ActiveSpecialOffer.HasEnded());
    }

    /// <summary>The computer's clock is wrong by so many hours in each of three starts, an hour apart.</summary>
    [Theory]
    [InlineData(0, -2, 0)]
    [InlineData(0, -9000, 0)]
    [InlineData(24, 0, 0)]
    [InlineData(0, 1, 0)]
    public void A_clock_that_is_wrong_for_one_start_takes_and_gives_nothing(int first, int second, int third)
    {
        var start = game.Clock.GetUtcNow();
        SetClock(0, first);
        game.Restart();
        // In the first start the server agrees with the device, even when that is a day ahead, so
        // the timers begin at a confirmed time.
        SetTime(game.Clock.GetUtcNow());
        BeginAll();
        Assert.Equal(0, Timers.Sum(static timer => (timer.Duration - timer.Left).TotalSeconds), 1.0);

        SetClock(1, second);
        game.Restart();
        SaveController.Instance.Save();
        // One true hour has passed. A wrong clock may hide it or add up to another, but no timer
        // may gain time or lose more than 2 hours.
        Assert.All(
            Timers,
            static timer => Assert.InRange(timer.Left, timer.Duration - TimeSpan.FromHours(2), timer.Duration)
        );

        SetClock(2, third);
        game.Restart();
        // Two true hours have passed since the beginning. The lower bound lets the hour of the
        // wrong start go uncounted, while the upper one allows no extra loss.
        Assert.All(Timers, static timer => Assert.InRange((timer.Duration - timer.Left).TotalHours, 0.99, 2.01));
        // Eight days are more than the seven that the quest needs and more than the longest timer.
        SetClock(24 * 8, third);
        SetTime(game.Clock.GetUtcNow());
        Assert.Equal(QuestState.Done, QuestController.Instance.GetQuestById("Q17")?.QuestState); // seven days
        Assert.All(Timers, static timer => Assert.True(timer.Left <= TimeSpan.Zero));

        // The first number is the true time since the test began and the second is the error:
        // SetClock(1, -2) shows one hour before the start.
        void SetClock(int hours, int error) => game.Clock.AdjustTime(start.AddHours(hours + error));
    }

    /// <summary>
    /// The chest has to be in the slot before it can be opened. The offer starts without being
    /// shown, so no window gets in the way of the test.
    /// </summary>
    private static void BeginAll()
    {
        Slot.SetChest(ChestController.Instance.GetChestOfType(Chest.ChestType.Legendary));
        Slot.StartOpen();
        Sword.StartSkillUpgrade();
        Rental.SetOrUpdateTimer(Sword.ID);
        SpecialOfferController.CheckStarterPackageOffer(show: false);
        LeagueDataController.Instance.StartBotLeague();
        DailyRewardController.DailyRewardReceived();
    }

    /// <summary>
    /// Only the server's answer changes; the device clock stays where it is, which lets a test set
    /// the two against each other.
    /// </summary>
    private static void SetTime(DateTimeOffset time) => TimeController.Instance.ApplyServerTime(time.UtcDateTime);
}
