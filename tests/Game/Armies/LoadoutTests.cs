/*
 * Follows an army's skill cards through the arrow festival, which lends card 1012 to armies
 * without an equal or better range attack. UpdateActiveSkills with ArrowFestival begins the loan
 * and with None ends it, so the tests put their checks between and after these two calls. Cards
 * are compared as a text of their IDs, in the order the army holds them.
 */
namespace Marchwyn.Tests.Game.Armies;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.LiveMission;
using Marchwyn.Network;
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
        // The cooldown starts before the festival, to show that the range attack is ready during
        // it all the same.
        army.ActiveSkillRangeAttack.StartCoolDown();

        army.UpdateActiveSkills(LiveMissionType.ArrowFestival);
        Assert.Equal((duringFestival, true), (CardIds(army), army.CanUseSkill(ActiveSkillType.RangeAttack)));

        army.UpdateActiveSkills(LiveMissionType.None);
        Assert.Equal($"{ownCard}", CardIds(army));
    }

    [Fact]
    public void A_card_that_is_lost_during_the_arrow_festival_stays_lost()
    {
        using var arena = new TestArena();
        var army = arena.SpawnBotArmy(10, Vector2.Zero);
        army.RefreshSkillsForOtherPlayer(1010, 0);
        army.UpdateActiveSkills(LiveMissionType.ArrowFestival);

        // With 1010 as the only card, the first skill is now the lent 1012. Losing it must also
        // cost the card it replaced, so nothing comes back at the end.
        army.SendSkillCardBroken(army.GetActiveSkills()[0].GetActiveSkillData());
        arena.Advance();
        army.UpdateActiveSkills(LiveMissionType.None);

        Assert.Empty(army.GetActiveSkills());
    }

    [Theory]
    [InlineData(1010, 1060)]
    [InlineData(1050, 1060)]
    public void A_joiner_is_told_an_armys_own_cards_not_the_lent_one(int card1, int card2)
    {
        using var arena = new TestArena();
        var army = arena.SpawnBotArmy(10, Vector2.Zero);
        army.RefreshSkillsForOtherPlayer(card1, card2);
        army.UpdateActiveSkills(LiveMissionType.ArrowFestival);

        // Goes through the bytes that are sent, so that the test sees what a joiner would read:
        // 1010 and not 1012.
        var package = GroupPackage.ReadBytes(army.GetGroupPackage(NetworkSwarmGroup.RequestType.Update))!;

        Assert.Equal((card1, card2), (package.SkillId1, package.SkillId2));
    }

    private static string CardIds(SwarmGroupController army) =>
        string.Join(' ', army.GetActiveSkills().Select(static skill => skill.GetActiveSkillData().ID));
}
