/*
 * Follows one gold mine through its cycle of filling, bursting and refilling, by reading its
 * effects just before and just after each deadline.
 */
namespace Marchwyn.Tests.Game.Battlefield;

using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Environment;
using Marchwyn.Tests.Game.Armies;
using Xunit;

public sealed class PropTests
{
    [Fact]
    public void A_gold_mine_bursts_after_ten_seconds_and_refills_thirty_after_the_swarm_has_left()
    {
        using var arena = new TestArena();
        var army = TestArena.SpawnPlayerArmy(10, new Vector2(-10, 0));
        TestArena.EndProtection(army);
        arena.Advance(2);
        var mine = Templates.GetRequired("GoldMine").Create(new Vector3(-10, 0, 0)).GetRequired<GoldMine>();

        arena.Advance(9.5);
        Assert.True(mine.ChestFx.IsActive);
        arena.Advance(1);
        Assert.False(mine.ChestFx.IsActive);
        Assert.True(mine.CoinsFx.IsAlive);

        // The thirty seconds run from this departure, not from the burst, so the mine is still
        // empty at 29 and full at 31.
        army.GetSwarms()[0].TeleportToPoint(new Vector3(44, 0, 0), 0, 0);
        arena.Advance(29);
        Assert.False(mine.ChestFx.IsActive);
        arena.Advance(2);
        Assert.True(mine.ChestFx.IsActive);
    }
}
