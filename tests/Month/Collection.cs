namespace Marchwyn.Tests.Month;

using Marchwyn.ActiveSkills;
using Marchwyn.Network;
using Marchwyn.Profile;

/// <summary>What a player has or sees now, each of which is new to him once.</summary>
internal static class Collection
{
    private static SkillCardController Cards => SkillCardController.Instance;
    private static Nation Nation => Player.Instance.CurrentNation;

    public static IEnumerable<string> Items
    {
        get
        {
            int stage = LeagueDataController.Instance.GetClampedPlayerStage();
            return
            [
                $"league {stage}",
                $"{Arenas.ForStage(stage)}",
                .. Cards.GetAllSkillDatas().Where(static card => card.Amount > 0).Select(Describe),
                .. Nation.Heroes.Where(static hero => hero.IapUnlocked).Select(static hero => $"{hero.Icon} for good"),
                Describe(Cards.GetHeroSkillDataById(Nation.GetCurrentHero().GetActiveHeroSkillDataId())),
            ];
        }
    }

    private static string Describe(ActiveSkillData record) => $"{record.SkillType}{new string('*', record.Stars)}";
}
