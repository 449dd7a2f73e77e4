/*
 * Checks that leaving a match and booking league points each happen once, however often they are
 * asked for. The first test repeats the request while the departure is under way and then leaves
 * again. The second carries points through restarts, loads and a late registration, and follows
 * them from the match to the unbooked sum.
 */
namespace Marchwyn.Tests.Game.Core;

using Marchwyn.Core;
using Marchwyn.Profile;
using Xunit;

public sealed class LeavingTests : IDisposable
{
    private readonly GameWorld world = new();

    private static GameController Match => GameController.Instance;

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_match_is_left_once_however_many_ask_for_it()
    {
        var events = new List<string>();
        GameController.OnCancelGameStarted += static () =>
            throw new InvalidOperationException("a listener's own mistake");
        GameController.OnCancelGameStarted += () => events.Add("started");
        GameController.OnCancelGame += (force, skip) => events.Add($"left {force} {skip}");
        GameController.OnCancelGameCompleted += () => events.Add("completed");
        world.EnterRoom();

        Match.CancelGame(true, false);
        // Requests made during the departure are dropped, flags included: the later event reports
        // True False, as the first call had it.
        Match.CancelGame(false, false);
        world.Advance(1.5);
        Match.CancelGame(false, true);
        Assert.Equal(["started"], events);
        world.Advance(5);

        // the last event follows when the screen after the match has loaded
        Assert.Equal(["started", "left True False", "completed"], events);
        Match.CancelGame(false, true);
        // After completion a new departure is possible, and here both events arrive within the
        // call, without any time passing.
        Assert.Equal(["started", "left False True"], events[3..]);
    }

    [Fact]
    public void League_points_wait_for_the_registration_whatever_is_played_meanwhile_and_are_booked_once()
    {
        var server = ServerCommunicationController.Instance;
        SaveController.Instance.LoadSave();
        Match.LeaguePointsToAddToUser = 60;
        Match.BookLeaguePoints();
        Match.RestartGame();
        Match.LeaguePointsToAddToUser = 50;
        SaveController.Instance.Save();
        // the game was closed before the result was seen
        SaveController.Instance.LoadSave();
        // The 60 were booked by hand; loading adds the 50 that were saved but not yet booked,
        // which makes 110 and leaves the match with none.
        Assert.Equal((0u, 110u), (Match.LeaguePointsToAddToUser, Match.UnbookedLeaguePoints));

        Match.RestartGame();
        Match.LeaguePointsToAddToUser = 10;
        server.AcceptRegistration("7");
        // the match goes on and keeps its points
        Assert.Equal((10u, 0u), (Match.LeaguePointsToAddToUser, Match.UnbookedLeaguePoints));
        // No Save stands between this booking and the load below, so the 10 points must outlast
        // the load without one.
        Match.BookLeaguePoints();
        SaveController.Instance.LoadSave();
        // they wait until the server has confirmed the others
        Assert.Equal((0u, 10u), (Match.LeaguePointsToAddToUser, Match.UnbookedLeaguePoints));
    }
}
