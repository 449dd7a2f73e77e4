/*
 * Runs two isolated games, ann and ben, against one server and checks that they agree on fights,
 * bots and hiding places. Ann creates the room and Ben joins it. Run and Get execute code inside
 * one game, while Until keeps the listed games going until a condition holds, since news takes
 * time to reach the other side. Scoreboard and Counts turn a game's state into sorted text, so
 * that two games can be compared as strings.
 */
namespace Marchwyn.Tests.Game.Fights;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Content;
using Marchwyn.Playground;
using Marchwyn.SwarmLogic;
using Xunit;
using static Marchwyn.Tests.Game.SharedArena;

/// <summary>The master decides the fights, and everybody sees them end the same way.</summary>
public sealed class SharedFightTests
{
    /// <summary>
    /// Used only from inside a game through Run and Get: each game has its own value, which is why
    /// the two can be compared.
    /// </summary>
    private static string ending = "";
    private static int clashes;

    [Fact]
    public async Task Two_players_fight_a_round_and_agree_on_its_end()
    {
        await using var server = await StartServerAsync();
        using var ann = new IsolatedGame();
        using var ben = new IsolatedGame();
        IsolatedGame[] both = [ann, ben];

        CreateRoom(ann, server.Port);
        // Switched off before any army is placed, so that only the scripted ones fight.
        ann.Run(static () => SwarmSpawnController.Instance.SpawnBots = false);
        Join(ben, server.Port, both);
        foreach (var game in both)
            game.Run(Prepare);
        ann.Run(static () => ScriptedArmy.Spawn(1, true, 130, new Vector2(44, 1)));
        ben.Run(static () => ScriptedArmy.Spawn(2, true, 60, new Vector2(-50, -55)));
        // Makes armies 900 to 904 with 8, 13, 18, 23 and 28 soldiers, the first at (20, -40) and
        // the last at (-60, 20). They start smaller than both players' armies. The index is passed
        // as an argument because a static lambda can't capture it.
        for (int i = 0; i < 5; i++)
            ann.Run(
                static i =>
                    ScriptedArmy
                        .Spawn(900 + i, false, 8 + 5 * i, new Vector2(20 - 20 * i, 15 * i - 40))
                        .UpdateBotDifficulty(AI.AiStrength.Easy),
                i
            );

        // The row of player 2 starts with "2: 1" once he has his first kill.
        HuntUntil(both, ben, static () => Scoreboard().Contains("2: 1", StringComparison.Ordinal));
        // The games must agree on the armies before the next hunt starts.
        Until(both, () => ann.Get(Counts) == ben.Get(Counts));
        HuntUntil(both, ann, static () => ending.Length > 0);
        Until(both, () => ben.Get(static () => ending.Length > 0));
        Assert.Equal(ann.Get(static () => ending), ben.Get(static () => ending));

        Leave(both);
    }

    [Fact]
    public async Task Bots_make_room_for_players_and_come_back_under_another_master()
    {
        await using var server = await StartServerAsync();
        using var ann = new IsolatedGame();
        using var ben = new IsolatedGame();
        IsolatedGame[] both = [ann, ben];
        CreateRoom(ann, server.Port);
        Until([ann], () => ann.Get(static () => SwarmSpawnController.Instance.GetNumberOfBots()) == 7);

        Join(ben, server.Port, both);
        // Each army contributes one colon to Counts, so this waits until both games list six
        // armies with the same numbers.
        Until(
            both,
            () => ann.Get(Counts).Count(static letter => letter == ':') == 6 && ann.Get(Counts) == ben.Get(Counts)
        );

        ann.Run(static () =>
            SwarmsController
                .Instance.GetAllSwarmGroups()
                .Find(static army => army.IsAlive())!
                .GetSwarms()[0]
                .StopAndDeactivateSwarm(false, SwarmController.HitByType.None)
        );
        // The space matters: an army of 10 reads ": 10" and doesn't match, only a count of zero
        // does.
        Until(both, () => ben.Get(Counts).Contains(": 0", StringComparison.Ordinal));
        Leave(ann);
        // Only Ben's game is driven now, so it has to bring back the seven bots and replace the
        // empty army by itself.
        Until(
            [ben],
            () =>
                ben.Get(static () => SwarmSpawnController.Instance.GetNumberOfBots()) == 7
                && !ben.Get(Counts).Contains(": 0", StringComparison.Ordinal)
        );
        Leave(ben);
    }

    [Fact]
    public async Task Trees_far_from_the_master_hide_a_guest_who_also_hears_a_clash()
    {
        await using var server = await StartServerAsync();
        using var ann = new IsolatedGame();
        using var ben = new IsolatedGame();
        IsolatedGame[] both = [ann, ben];
        CreateRoom(ann, server.Port);
        ann.Run(static () => SwarmSpawnController.Instance.SpawnBots = false);
        Join(ben, server.Port, both);
        // The tree is created in each game separately, at the place where Ben's army will stand.
        foreach (var game in both)
            game.Run(static () => Templates.Create("Fir1", new Vector3(-50, 0, -55)));
        // Only Ben listens, because the test asks whether the guest hears a clash between armies
        // that Ann has placed.
        ben.Run(static () => SwarmsController.OnEnemyArmyCollision += static (_, _, _) => clashes++);

        ann.Run(static () => ScriptedArmy.Spawn(1, true, 10, new Vector2(80, 60)));
        ben.Run(static () => ScriptedArmy.Spawn(2, true, 10, new Vector2(-50, -55)));
        Until(both, () => ann.Get(static () => IsHidden(2)) && ben.Get(static () => IsHidden(2)));
        // Ann's army stands far from the tree, so hiding must not simply be reported for
        // everybody.
        Assert.False(ann.Get(static () => IsHidden(1)));

        ann.Run(static () => ScriptedArmy.Spawn(900, false, 10, new Vector2(0, -20)));
        ann.Run(static () => ScriptedArmy.Spawn(901, false, 40, new Vector2(6, -20)));
        Until(both, () => ben.Get(static () => clashes > 0));
        Leave(both);
    }

    /// <summary>
    /// False as well for an army that is unknown or dead, so it can be polled before the army has
    /// arrived in the other game.
    /// </summary>
    private static bool IsHidden(int armyId) =>
        SwarmsController.Instance.GetSwarmGroupByID(armyId) is { } army
        && army.IsAlive()
        && army.IsWholeArmyHiddenInTrees();

    private static void Prepare()
    {
        // A low goal, so that the round ends after a few fights.
        Balancing.Instance.PointsNeededToWinRound = 30;
        // The scoreboard is put into words at the moment the round ends, so later changes can't
        // make the two endings differ.
        LeaderboardController.OnRoundFinished += static player => ending = $"{player.Actor} has won; {Scoreboard()}";
        GameState.Instance.CurrentPlayMode = GameState.PlayMode.Battle;
    }

    private static void HuntUntil(IsolatedGame[] all, IsolatedGame hunter, Func<bool> condition)
    {
        int tries = 0;
        Until(
            all,
            () =>
            {
                // Hunts at the first poll and then at each thirtieth, because the prey moves and
                // an old order would lead to where it was.
                if (tries++ % 30 == 0)
                    hunter.Run(Hunt);
                return hunter.Get(condition);
            }
        );
    }

    /// <summary>Attacks the nearest weaker army.</summary>
    private static void Hunt()
    {
        var own = SwarmGroupController.Instance;
        var prey = SwarmsController
            .Instance.GetAllSwarmGroups()
            .Where(other => other != own && other.IsAlive() && other.GetGroupStrength() < own.GetGroupStrength())
            .MinBy(other => Vector3.Distance(other.GetGroupCenter(), own.GetGroupCenter()));
        // With no weaker army left MinBy gives null, and the last order stands.
        if (prey is not null && own.IsAlive())
            own.MoveToPoint(prey.GetGroupCenter());
    }

    /// <summary>
    /// Sorted as text, so the order in which a game keeps its rows makes no difference to the
    /// comparison.
    /// </summary>
    private static string Scoreboard() =>
        string.Join(
            "; ",
            LeaderboardController
                .Instance.GetCurrentLeaderboard()
                .Select(static row =>
                    $"{row.Key.Actor}: {row.Value.Kills} kills, {row.Value.Deaths} deaths, {row.Value.Score} points"
                )
                .Order()
        );

    /// <summary>
    /// Sorted by number, so two games with the same armies give the same text, such as "1: 130; 2:
    /// 60".
    /// </summary>
    private static string Counts() =>
        string.Join(
            "; ",
            SwarmsController
                .Instance.GetAllSwarmGroups()
                .OrderBy(static army => army.GetGroupID())
                .Select(static army => $"{army.GetGroupID()}: {army.GetGroupBoidCount()}")
        );
}
