/*
 * Checks that the score table keeps its places and leader when armies come and go, and that a
 * serialized copy agrees.
 */
namespace Marchwyn.Tests.Game.Missions;

using Marchwyn.LiveMission;
using Xunit;

public sealed class ScoreTableTests
{
    [Fact]
    public void A_new_army_takes_a_freed_place_and_the_order_breaks_ties_on_a_joiner_too()
    {
        using var world = new GameWorld();
        var table = new LiveMissionScore();
        table.InitScore(1, 0);
        table.InitScore(2, 0);
        Assert.Equal(-1, table.GetLeader());
        table.AddScore(2, 3);
        // Army 7 takes the place of army 1, ahead of army 2. All three have 3 points, so the
        // places decide: 7, 2, 8.
        table.Remove(1);
        table.AddScore(7, 3);
        table.AddScore(8, 3);

        var copy = new LiveMissionScore();
        copy.Deserialize([.. table.Serialize(), 0, 0]);
        copy.Deserialize(table.Serialize().AsSpan(..^1));
        copy.Deserialize([255, 255, 255, 255]);

        Assert.Equal([7, 2, 8], copy.GetIds());
        Assert.Equal(7, copy.GetLeader());
    }
}
