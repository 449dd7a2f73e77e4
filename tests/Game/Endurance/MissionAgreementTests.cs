/*
 * Finds out whether clients on a bad network name the same winner for each live mission. Prepare
 * makes each game note the missions it sees ending, as a text of type, end time and winner.
 * PlayMatch leads the games through one match, collects these notes and hands them to
 * GroupByMission, which puts notes about the same mission together although the clocks differ. The
 * test then counts the groups whose winners are not all equal, and that count must be zero.
 */
namespace Marchwyn.Tests.Game.Endurance;

using Marchwyn.Core;
using Marchwyn.LiveMission;
using Marchwyn.Network;
using Marchwyn.Tests.Game.Network;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.Tests.Game.GameClients;

/// <summary>
/// Four whole games play real matches against bots with 10 % loss and 200 ms jitter. One joins late, the master role is
/// handed over, and a master leaves.
/// </summary>
public sealed class MissionAgreementTests
{
    private const int Players = 4;
    private const int MissionSeconds = 20;

    /// <summary>The clients' room clocks, and so a mission's end, differ by less than this.</summary>
    private const int MaxClockDifferenceMilliseconds = 5000;

    // each game has its own copy
    private static readonly List<string> Winners = [];

    /// <summary>In real time, about a minute and a half a match; by hand: -explicit only -class '*AgreementTests'</summary>
    [Theory(Explicit = true)]
    [InlineData(50)]
    public async Task All_players_see_the_same_winner_of_every_mission(int matches)
    {
        await using var clients = await GameClients.OpenAsync();
        var games = Enumerable.Range(0, Players).Select(_ => clients.Start(canSimulateNetwork: true)).ToList();
        clients.ReachMenus();
        games.ForEach(static game => game.Run(Prepare));
        var output = TestContext.Current.TestOutputHelper!; // a test is running
        int missions = 0,
            won = 0,
            disagreements = 0;

        for (int match = 1; match <= matches; match++)
        {
            // The master leaves in the matches with even numbers, so both endings are tried.
            var seen = PlayMatch(clients, games, isMasterLeaving: match % 2 == 0);
            // A mission seen by one player alone has nothing to be compared with.
            foreach (var views in seen.Values.Where(static views => views.Count > 1))
            {
                missions++;
                // A winner of "-1" means that nobody won. Such a mission still has to be agreed
                // on.
                won += views[0] == "-1" ? 0 : 1;
                disagreements += views.Distinct().Count() > 1 ? 1 : 0;
            }
            output.WriteLine(
                $"match {match}: "
                    + string.Join(", ", seen.Select(static one => $"{one.Key} {string.Join('/', one.Value)}"))
            );
        }

        output.WriteLine($"{missions} missions, {won} with a winner, {disagreements} disagreements");
        Assert.Equal(0, disagreements);
    }

    /// <summary>The winners of each mission, as seen by all players who were there at its end.</summary>
    private static Dictionary<string, List<string>> PlayMatch(
        GameClients clients,
        List<IsolatedGame> games,
        bool isMasterLeaving
    )
    {
        var late = games[^1];
        // the code keeps them together
        foreach (var game in games[..^1])
            clients.Play(game, "FRIENDS");
        games[0].Run(static () => GameController.Instance.StartFriendsMatch());
        // The last game enters once a mission is running, so it has to learn of that mission from
        // the others.
        clients.Until(() => games[0].Get(static () => LiveMissionController.Instance.IsMissionRunning));
        clients.Play(late, "FRIENDS");
        var master = games.Find(static game => game.Get(IsMaster))!; // a room always has one
        // The handover also falls into the running mission, before any game has noted a winner.
        master.Run(static () => NetworkController.Instance.SwitchMasterClient());
        clients.Until(() => games.Exists(static game => game.Get(static () => Winners.Count > 0)));
        if (isMasterLeaving)
        {
            // The role may be between two games for a moment after the handover, so a master has
            // to be seen before one can be sent away.
            clients.Until(() => games.Exists(static game => game.Get(IsMaster)));
            games.Find(static game => game.Get(IsMaster))!.Run(Leave); // just waited for
        }
        // A game is done after three missions or when it is no longer in battle. Without the
        // second condition, a master who has left would block the wait.
        clients.Until(() =>
            games.TrueForAll(static game => game.Get(static () => Winners.Count >= 3 || !IsInBattle()))
        );
        games.ForEach(static game => game.Run(Leave));
        // The notes must be read before the next line clears them; left in place, they would be
        // counted again in the next match.
        var seen = GroupByMission(games.SelectMany(static game => game.Get(static () => Winners.ToArray())));
        games.ForEach(static game => game.Run(static () => Winners.Clear()));
        // The next match needs all games out of the room and online again.
        clients.UntilAll(static () => !Multiplayer.Client.IsInRoom && GoOnline());
        games.ForEach(static game =>
            game.Run(static () => MainUIController.Instance.OpenScreen(GameScreen.MainScreen))
        );
        return seen;
    }

    private static Dictionary<string, List<string>> GroupByMission(IEnumerable<string> views)
    {
        var missions = new Dictionary<string, List<string>>();
        // The empty type matches no note, so the first one opens a group.
        var (type, end) = ("", 0);
        foreach (
            string[] view in views
                .Select(static view => view.Split(' '))
                .OrderBy(static view => (view[0], int.Parse(view[1])))
        )
        {
            int viewEnd = int.Parse(view[1]);
            // The distance is measured from the first note of the group, not from the one before.
            // With ends at 10000, 12000 and 17000, the first two form one mission and the third,
            // 7000 later, opens another.
            if (view[0] != type || viewEnd - end > MaxClockDifferenceMilliseconds)
                (type, end) = (view[0], viewEnd);
            // Named after the group's first end in whole seconds, so the notes that follow find
            // the same list.
            string mission = $"{type} at {end / 1000}";
            missions.TryAdd(mission, []);
            missions[mission].Add(view[2]);
        }
        return missions;
    }

    private static void Leave()
    {
        // A master who has left early is told to leave again at the end of the match, and must not
        // cancel twice.
        if (Multiplayer.Client.IsInRoom)
            GameController.Instance.CancelGame(true, true);
    }

    private static void Prepare()
    {
        var conditions = Multiplayer.Client.Conditions;
        (conditions.IsEnabled, conditions.LossPercent, conditions.JitterMilliseconds) = (true, 10, 200);
        Balancing.Instance.LiveMissionDelayBetweenMissions = 5;
        // Missions are short and need a target of 2 at most, so that scripted players can win some
        // of them.
        foreach (var data in Balancing.Instance.LiveMissionData)
            (data.DurationInSeconds, data.TargetValue) = (MissionSeconds, Math.Min(data.TargetValue, 2));
        LiveMissionController.OnLiveMissionFinished += static (_, winner) =>
        {
            var mission = LiveMissionController.Instance.CurrentLiveMission;
            // The three parts are separated by spaces, and GroupByMission splits them there, so
            // none may contain a space.
            Winners.Add($"{mission.LiveMissionType} {mission.EndTimeStamp} {winner}");
        };
        TimeController.OnTickAction += ScriptedPlayer.Act;
    }
}
