namespace Marchwyn.Tests.Game.Skills;

using Marchwyn.ActiveSkills;
using Xunit;

public sealed class SkillUsesTests
{
    private const int CoolDown = 5;

    [Theory]
    [InlineData("0 5000 10000 15000 20000")]
    [InlineData("0 4700 10100 14800 20000")] // his estimate of the room's clock changes
    [InlineData("0 10 5010 10010 15010")] // the second became ready at once, by something that is heard here only later
    [InlineData("2000 5000 10000 15000")] // the first was on its way for so long that the server has corrected its time
    public void Who_waits_is_never_refused(string times)
    {
        var uses = new SkillUses();

        // the room's clock wraps in between
        Assert.All(times.Split(' '), time => Assert.True(uses.TryUse("", Wrap(int.Parse(time)), CoolDown)));
    }

    [Fact]
    public void Every_part_of_a_use_counts_and_every_skill_for_itself()
    {
        var uses = new SkillUses();

        for (int second = 0; second < 100; second += CoolDown)
        {
            for (int part = 0; part < 3; part++)
                Assert.True(uses.TryUse("volley", Wrap((1000 * second) + part), CoolDown, parts: 3));
            Assert.True(uses.TryUse("shield", Wrap(1000 * second), CoolDown));
        }
    }

    [Fact]
    public void Who_never_waits_gets_hardly_more_than_who_does_whatever_times_he_claims()
    {
        var uses = new SkillUses();
        int[] times = [.. Enumerable.Range(0, 600).Select(static tenth => (100 * tenth) - (tenth % 3 * 3000))];

        Assert.InRange(times.Count(time => uses.TryUse("", Wrap(time), CoolDown)), 12, 15);
    }

    [Fact]
    public void A_respawn_makes_all_skills_ready()
    {
        var uses = new SkillUses();
        while (uses.TryUse("", 1, CoolDown)) { }

        uses.Clear();

        Assert.True(uses.TryUse("", 2, CoolDown));
    }

    private static int Wrap(int milliseconds) => unchecked(int.MaxValue - 7000 + milliseconds);
}
