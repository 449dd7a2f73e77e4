/*
 * Checks which mercenary camp is offered to a bot, depending on the strength of the army standing
 * there and on the camp's cooldown. One camp goes through all the states in turn, so the steps
 * depend on their order.
 */
namespace Marchwyn.Tests.Game.Bots;

using System.Numerics;
using Marchwyn.AI;
using Marchwyn.Tests.Game.Armies;
using Xunit;

public sealed class BattlefieldInfoTests
{
    [Fact]
    public void A_camp_is_free_unless_somebody_stronger_has_it_or_it_rests()
    {
        using var arena = new TestArena();
        var map = BattlefieldInfo.Instance;
        var camp = map.GetAllCamps()[0];
        var position = camp.Object.Position;
        var bot = arena.SpawnBotArmy(30, new Vector2(-100, -60));
        Assert.Equal(4, map.GetMercenaryCampNetworkViewIDs().Distinct().Count());
        Assert.Same(camp, map.GetClosestMercenaryCamp(position, bot));

        // only a stronger army makes a camp unavailable
        var guard = arena.SpawnBotArmy(30, new Vector2(position.X, position.Z));
        arena.Advance(0.5);
        Assert.Same(camp, map.GetClosestMercenaryCamp(position, bot));
        // Both armies had 30 soldiers, which did not block the camp. With 200 the guard is
        // stronger, yet the camp stays open to the guard itself.
        guard.GetSwarms()[0].BoidCount = 200;
        Assert.NotSame(camp, map.GetClosestMercenaryCamp(position, bot));
        Assert.Same(camp, map.GetClosestMercenaryCamp(position, guard));

        while (camp.ConquerState != Marchwyn.ConquerObject.ConquerState.CoolDown)
            arena.Advance();
        // The guard is ordered away and the camp still counts as occupied, until the reset ends
        // its rest.
        guard.MoveToPoint(new Vector3(-position.X, 0, -position.Z));
        Assert.True(BattlefieldInfo.IsConquerObjectOccupied(camp, bot));
        map.ResetMercenaryCampCooldowns();
        Assert.False(BattlefieldInfo.IsConquerObjectOccupied(camp, bot));
    }
}
