/*
 * Checks how matches, gold, cards and heroes turn into PlayerStats, and that the counts are still
 * there after a restart. One test fights a short battle in a TestArena and reads the reported
 * events from a RecordingSink; the others use a SavedGame. Matches here do not go through
 * matchmaking, so the tests raise the room event for PlayerStats themselves before a match is
 * ended. Ending it by cancelling or quitting then books its time.
 */
namespace Marchwyn.Tests.Game.Profile;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Environment;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Armies;
using Xunit;

public sealed class StatisticsTests
{
    private static readonly Vector2 Meadow = new(44, 1);

    private static PlayerStats Stats => PlayerStats.Instance;

    /// <summary>
    /// The expected count also serves as a factor: with 0, a training match must leave the earlier
    /// 10 enemies, the gold, the time and the event list unchanged.
    /// </summary>
    [Theory]
    [InlineData(GameState.PlayMode.Battle, 1u)]
    [InlineData(GameState.PlayMode.Training, 0u)]
    public void A_ranked_match_is_counted_once_and_reported(GameState.PlayMode mode, uint count)
    {
        using var arena = new TestArena();
        var sink = new RecordingSink();
        GameState.Instance.CurrentPlayMode = mode;
        Stats.EnemiesAnnihilated = 10;
        int gold = CurrencyGold.Gold;
        // the test arena is entered without the matchmaking that raises this event
        Wiring
            .StaticListeners()
            .Single(static listener =>
                listener is { Event.Name: nameof(NetworkController.OnConnectToRoom), Handler.Target: PlayerStats }
            )
            .Handler.DynamicInvoke();
        AnalyticsController.Instance.BattleStartType = "leagueMatchCreated";
        TimeController.Instance.IsGameRunning = true;
        var army = TestArena.SpawnPlayerArmy(100, Meadow);
        // Both armies lose their protection and stand one unit apart, so the army of 100 can
        // defeat the 5 bots within the 3.5 seconds.
        TestArena.EndProtection(army);
        TestArena.EndProtection(arena.SpawnBotArmy(5, Meadow + Vector2.UnitX));
        arena.Advance(3.5);
        AnalyticsController.Instance.RevengeCounter = 2;
        // The pick-up is raised once for the local player and once for actor -1. The expected
        // total adds 7 to the wallet's gain only once, so other finders do not count.
        foreach (int finder in (int[])[Multiplayer.Client.LocalPlayer.Actor, -1])
            Wiring.Raise<PlayerStats>(typeof(CollectableGold), "OnPlayerPickedUpGold", finder, 7, Vector3.Zero, true);
        // The strength is read before the match ends, for comparison with the army level in the
        // report.
        int level = army.GetGroupStrength() + 1;

        GameController.Instance.CancelGame(true, true);
        // Ending the match a second time must not count or report it again.
        GameController.Instance.CancelGame(true, true);

        Assert.Equal(
            (count, 10 + count, (uint)(CurrencyGold.Gold - gold + 7) * count, 3 * count),
            (Stats.BattleCount, Stats.EnemiesAnnihilated, Stats.TotalCollectedGold, Stats.TotalPlaytimeInSeconds)
        );
        Assert.Equal(2 * count, (uint)sink.Events.Count);
        // A training match reports nothing, so there is no battleEnd to look up, and Single would
        // throw.
        if (count == 0)
            return;
        var end = sink.Single("battleEnd");
        // The match ran for 3.5 seconds and is reported as 3 whole ones.
        Assert.Equal(
            (1, 3, 2, level, "None"),
            (
                end.GetInt("armyDefeated"),
                end.GetInt("durationSeconds"),
                end.GetInt("takeRevenge"),
                end.GetInt("armyLevel"),
                end.GetText("powerType")
            )
        );
        // The counter was reported as 2 above and has to start again for the next match.
        Assert.Equal(0, AnalyticsController.Instance.RevengeCounter);
    }

    [Fact]
    public void Closing_the_window_in_a_match_counts_its_time()
    {
        using var game = new SavedGame();
        GameState.Instance.CurrentPlayMode = GameState.PlayMode.Battle;
        Wiring.Raise<PlayerStats>(typeof(NetworkController), nameof(NetworkController.OnConnectToRoom));
        TimeController.Instance.Playtime = 75;

        // Nothing cancels the match and the restart does not save, so quitting itself has to book
        // the 75 seconds and store them.
        World.Current.Quit();
        game.Restart();

        Assert.Equal((1u, 75u), (Stats.BattleCount, Stats.TotalPlaytimeInSeconds));
    }

    [Fact]
    public void A_match_without_a_hero_takes_nothing_from_the_heroes_shares()
    {
        using var game = new SavedGame();
        // Hero 104 holds all 60 seconds of hero time. If the match without a hero counted in the
        // shares, his would fall from 1 to 0.5, although the total playtime does grow by 60.
        Stats.AddHeroUsage(104, 60);
        GameState.Instance.CurrentPlayMode = GameState.PlayMode.Battle;
        Wiring.Raise<PlayerStats>(typeof(NetworkController), nameof(NetworkController.OnConnectToRoom));
        TimeController.Instance.Playtime = 60;

        GameController.Instance.CancelGame(true, true);

        Assert.Equal((60u, new HeroUsage(104, 1)), (Stats.TotalPlaytimeInSeconds, Stats.GetHeroTimeUsageList()[0]));
    }

    [Fact]
    public void An_empty_slot_is_not_the_favourite_card()
    {
        using var game = new SavedGame();
        SkillCardController.Instance.ResetSelectedSkills();
        // Null stands for an empty slot. It must not count as a use, so a single use of the sword
        // is enough to make it the favourite.
        Stats.TrackSelectedSkills(null);
        Assert.Equal(ActiveSkillType.None, Stats.FavoriteActiveSkill);

        Stats.AddSkillUsage(ActiveSkillType.Sword);

        Assert.Equal(ActiveSkillType.Sword, Stats.FavoriteActiveSkill);
    }

    [Fact]
    public void Every_count_outlasts_a_restart()
    {
        using var game = new SavedGame();
        // Reflection finds the writable uint properties, so a count added later is tested without
        // a change here.
        var counts = typeof(PlayerStats)
            .GetProperties()
            .Where(static one => one is { CanWrite: true } && one.PropertyType == typeof(uint))
            .ToList();
        // The length of its name gives a count its value, 11 for BattleCount, so a mix-up between
        // names of different lengths is noticed.
        SaveController.Commit(() => counts.ForEach(static one => one.SetValue(Stats, (uint)one.Name.Length)));

        game.Restart();

        // Assert.All passes on an empty list, so this guards against a search that finds nothing.
        Assert.NotEmpty(counts);
        Assert.All(counts, static one => Assert.Equal((uint)one.Name.Length, one.GetValue(Stats)));
    }

    [Fact]
    public void Favourites_and_scores_outlast_a_restart()
    {
        using var game = new SavedGame();
        SaveController.Commit(static () =>
        {
            Stats.TotalPlaytimeInSeconds = 1800;
            Stats.AddSkillUsage(ActiveSkillType.Sword);
            Stats.TrackSelectedSkills(new ActiveSkillData { SkillType = ActiveSkillType.Split });
            Stats.AddHeroUsage(101, 10);
            Stats.AddHeroUsage(104, 30);
        });

        game.Restart();

        // The 1800 seconds are half an hour: they score 60 burned calories but still 0 for
        // playtime.
        Assert.Equal(
            (60u, 0u),
            (Stats.GetScore(PlayerStatsType.BurnedCalories), Stats.GetScore(PlayerStatsType.TotalPlaytime))
        );
        Assert.Equal((ActiveSkillType.Sword, 2), (Stats.FavoriteActiveSkill, Stats.SkillUsages.Count));
        // Shares are parts of the hero time alone: 30 of 40 seconds give 0.75 and 10 give 0.25.
        // The largest share comes first, and unused heroes follow with 0 in order of their ids.
        Assert.Equal(
            [new(104, 0.75f), new(101, 0.25f), new(100, 0), new(102, 0), new(103, 0), new(105, 0)],
            Stats.GetHeroTimeUsageList()
        );
    }
}
