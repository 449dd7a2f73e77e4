namespace Marchwyn.Tests.Game.Armies;

using System.Numerics;
using Marchwyn.LiveMission;
using Marchwyn.SwarmLogic;
using Xunit;

public sealed class LoadoutTests
{
    [Theory]
    [InlineData(1060, "1060 1012")] // no range attack: one is added
    [InlineData(1010, "1012")] // a weaker one is replaced
    [InlineData(1013, "1013")]
    public void The_arrow_festival_lends_a_range_attack_until_it_ends(int ownCard, string duringFestival)
    {
        using var arena = new TestArena();
        var army = arena.SpawnBotArmy(10, Vector2.Zero);
        army.RefreshSkillsForOtherPlayer(ownCard, 0);

        army.UpdateActiveSkills(LiveMissionType.ArrowFestival);
        Assert.Equal(duringFestival, CardIds(army));

        army.UpdateActiveSkills(LiveMissionType.None);
        Assert.Equal($"{ownCard}", CardIds(army));
    }

    private static string CardIds(SwarmGroupController army) =>
        string.Join(' ', army.GetActiveSkills().Select(static skill => skill.GetActiveSkillData().ID));
}
