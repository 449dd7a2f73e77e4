/*
 * Checks what happens to the soldiers when two hostile swarms touch: who takes how many, what
 * prevents it and when the next blow falls. Each test sets swarms side by side in an arena, ends
 * their spawn protection, advances the time and compares the counts. In the theory, strings such
 * as "5 star" describe a side: Count reads the number, Prepare applies the state and DescribeCount
 * words the result.
 */
namespace Marchwyn.Tests.Game.Fights;

using System.Numerics;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Xunit;

public sealed class ContactTests
{
    private static readonly Vector2 Meadow = new(44, 1);

    [Theory]
    [InlineData("10", "10", "10", "10")] // equal levels only push each other
    [InlineData("30", "10", "35", "5")] // the higher level takes soldiers by its level's damage
    [InlineData("10", "12", "7", "15")]
    [InlineData("100", "5", "105", "gone")] // never more than there are
    [InlineData("395", "90", "400", "66")] // a full swarm gains no soldiers
    [InlineData("5 star", "100", "6", "99")] // the power star beats everybody
    [InlineData("5 star", "100 star", "5", "100")]
    [InlineData("100", "10 shields", "100", "10")]
    [InlineData("100", "10 protected", "100", "10")]
    public void Whoever_has_the_higher_level_takes_soldiers(
        string first,
        string second,
        string firstAfter,
        string secondAfter
    )
    {
        using var battle = new TestArena();
        // Prepare comes after EndProtection, which would otherwise end the protection that a row
        // asks for. In the second row 30 takes 5 from 10, giving 35 and 5; 395 takes 24 from 90
        // but keeps only 5 of them, as it is full at 400.
        var one = Prepare(TestArena.EndProtection(TestArena.SpawnPlayerArmy(Count(first), Meadow)), first);
        var other = Prepare(
            TestArena.EndProtection(battle.SpawnBotArmy(Count(second), Meadow + Vector2.UnitX)),
            second
        );
        battle.Advance(0.5);

        Assert.Equal((firstAfter, secondAfter), (DescribeCount(one), DescribeCount(other)));
        if (!second.EndsWith("shields", StringComparison.Ordinal))
            return;
        // The blow cost no soldiers but left just one shield standing, and the swarm can't be hurt
        // right afterwards.
        Assert.Equal([false, true, false], other.ShieldStates);
        Assert.True(other.IsInvincible());
    }

    [Fact]
    public void Whoever_still_touches_an_enemy_when_his_protection_ends_is_struck_again()
    {
        using var battle = new TestArena();
        var large = TestArena.EndProtection(TestArena.SpawnPlayerArmy(250, Meadow));
        // pushed out onto the rim
        var small = TestArena.EndProtection(battle.SpawnBotArmy(90, Meadow + new Vector2(large.GetRadius(), 0)));
        battle.Advance(0.5);
        Assert.Equal(90 - 20, small.BoidCount);
        // The first blow makes 90 into 70. After 3 seconds in all it is still 70, after 4 it is
        // 50: the protection ends in between, and the second blow needs no new contact.
        battle.Advance(2.5);
        Assert.Equal(90 - 20, small.BoidCount);
        battle.Advance(1);
        Assert.Equal(90 - 20 - 20, small.BoidCount);
    }

    [Fact]
    public void Equals_who_touch_fight_as_soon_as_one_of_them_is_stronger()
    {
        using var battle = new TestArena();
        var own = TestArena.EndProtection(TestArena.SpawnPlayerArmy(10, Meadow));
        var other = TestArena.EndProtection(battle.SpawnBotArmy(10, Meadow + Vector2.UnitX));
        battle.Advance(2);
        Assert.Equal((10, 10), (own.BoidCount, other.BoidCount));
        // The swarms already touch, so only the level changes. Then 12 takes 3 from 10, as in the
        // theory: 7 and 15.
        other.BoidCount = 12;
        battle.Advance(0.5);
        Assert.Equal((7, 15), (own.BoidCount, other.BoidCount));
    }

    [Fact]
    public void The_moment_after_a_hit_is_no_protection_that_shows()
    {
        using var battle = new TestArena();
        var swarm = TestArena.EndProtection(TestArena.SpawnPlayerArmy(10, Meadow));
        swarm.StartFight(true, false, SwarmController.FightType.Direct);
        Assert.Equal((true, false), (swarm.IsInvincible(), swarm.IsProtected));
        // Long enough for the protection from the fight to pass, so that it can't blur the next
        // check.
        battle.Advance(4);

        swarm.SetInvincible(10);
        swarm.SetInvincible(2); // the master's next message has the time that is left
        Assert.True(swarm.IsProtected);
        // Lies between 2 and 10 seconds: the swarm is unprotected only if the later, shorter time
        // has replaced the longer one.
        battle.Advance(2.5);
        Assert.False(swarm.IsProtected);
    }

    /// <summary>
    /// Takes what stands before the first space, so "100 star" gives 100 and a plain "10" gives 10.
    /// </summary>
    private static int Count(string side) => int.Parse(side.Split(' ')[0]);

    /// <summary>
    /// A swarm that lost everybody is inactive, and is told apart from one with a count.
    /// </summary>
    private static string DescribeCount(SwarmController swarm) => swarm.Object.IsActive ? $"{swarm.BoidCount}" : "gone";

    private static SwarmController Prepare(SwarmController swarm, string side)
    {
        if (side.EndsWith("star", StringComparison.Ordinal))
            swarm.SetPowerStar(10);
        if (side.EndsWith("shields", StringComparison.Ordinal))
            swarm.ActivateShield(2);
        // Ten seconds outlast the half second of the fight, so the protection can't run out during
        // it.
        if (side.EndsWith("protected", StringComparison.Ordinal))
            swarm.SetInvincible(10);
        return swarm;
    }
}
