/*
 * Places an enemy to the left of the player's army, marching right towards it, and checks two
 * signals after 0.7 seconds: the visible hit area and the focus event. The player's army either
 * looks the same way, with the enemy behind it, or turns to face it.
 */
namespace Marchwyn.Tests.Game.Fights;

using System.Numerics;
using Marchwyn.Engine.Rendering;
using Marchwyn.Playground;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Xunit;

public sealed class WarningTests
{
    private static readonly Vector2 Meadow = new(44, 1);

    [Theory]
    [InlineData(30, false, false, true)] // a bot from behind
    [InlineData(30, true, false, true)] // a player from behind
    [InlineData(30, true, true, false)] // head-on
    [InlineData(70, true, false, false)] // too far away
    [InlineData(70, true, false, true, 400)] // a large swarm's edge is close
    public void The_own_swarm_warns_of_an_enemy_that_it_does_not_face(
        float distance,
        bool isHuman,
        bool isFacing,
        bool warns,
        int enemySoldiers = 10
    )
    {
        using var battle = new TestArena();
        // At distance 30 the enemy stands at x = 14 and the player's army at 44.
        var enemy = ScriptedArmy.Spawn(2, isHuman, enemySoldiers, Meadow - new Vector2(distance, 0)).GetSwarms()[0];
        var own = TestArena.SpawnPlayerArmy(10, Meadow).GetSwarms()[0];
        enemy.SwarmDirection = Vector3.UnitX;
        own.SwarmDirection = isFacing ? -Vector3.UnitX : Vector3.UnitX;
        bool isRaised = false;
        SetSwarmIndicator.OnFocusStarted += () => isRaised = true;

        battle.Advance(0.7);

        var hitArea = own.Object.GetRequired<SetSwarmIndicator>().CurrentHitAreaAnimator.Object;
        Assert.Equal(warns, hitArea.GetRequired<SpriteRenderer>().Color.A > 0.5f);
        // A bot makes the hit area visible too, but the event is expected for a human enemy alone.
        Assert.Equal(warns && isHuman, isRaised);
    }
}
