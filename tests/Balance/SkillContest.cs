namespace Marchwyn.Tests.Balance;

using System.Numerics;
using System.Runtime.CompilerServices;
using Marchwyn.ActiveSkills;
using Marchwyn.AI;
using Marchwyn.Core;
using Marchwyn.LiveMission;
using Marchwyn.Profile;
using Marchwyn.SwarmLogic;

/// <summary>What an army with a single skill has achieved in a match.</summary>
internal sealed record Contender(int SkillId)
{
    public int ArmiesBeaten { get; set; }
    public int Defeats { get; set; }
    public int MissionsWon { get; set; }
}

/// <summary>
/// Turns the bots of a match into equally good players, each with one card, one hero or no skill at all, and follows
/// them.
/// </summary>
internal sealed class SkillContest
{
    private const float Forever = 10_000;

    private readonly Dictionary<int, Contender> contenders = [];

    public SkillContest(MatchSetup setup)
    {
        if (setup.ContestSkills.Length == 0)
            return;
        Balancing.Instance.UseDynamicAiDifficulty = false;
        // skills must not always have the same neighbours
        new Random(setup.Seed).Shuffle(setup.ContestSkills);
        var bots = SwarmsController.Instance.GetAllSwarmGroups().Where(static army => !army.IsPlayerGroup());
        foreach (var (bot, skillId) in bots.Zip(setup.ContestSkills))
        {
            Equip(bot, skillId);
            contenders[bot.GetGroupID()] = new Contender(skillId);
        }
        SwarmGroupController.OnPlayerKilled += (victim, killer, _, _) =>
        {
            Count(victim, static army => army.Defeats++);
            Count(killer, static army => army.ArmiesBeaten++);
        };
        LiveMissionController.OnLiveMissionFinished += (_, winner) => Count(winner, static army => army.MissionsWon++);
    }

    public List<Contender> Results => [.. contenders.Values];

    public void Step()
    {
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
        {
            if (!contenders.ContainsKey(army.GetGroupID()))
                continue;
            // each mission would bring new cards
            army.AiVision?.CancelCalls(nameof(AiVision.ChooseSkillCards));
            SteerGoat(army);
        }
    }

    private static void Equip(SwarmGroupController bot, int skillId)
    {
        bot.UpdateBotDifficulty(AiStrength.VeryHard);
        var vision = bot.AiVision!; // every bot has one
        vision.UpdateSharedVariables();
        vision.SetAiActionCooldown(AiVision.AiAction.ChangeSkillCard, Forever);
        foreach (var skill in bot.GetActiveSkills().ToArray())
            bot.SendSkillCardBroken(skill.GetActiveSkillData());
        var skills = SkillCardController.Instance;
        bot.InitSkill(skills.GetSkillDataById(skillId));
        EquipHero(bot, skills.GetHeroSkillDataById(skillId));
    }

    /// <summary>Replaces the bot's hero, also for its respawns.</summary>
    private static void EquipHero(SwarmGroupController bot, ActiveSkillData skill)
    {
        var hero = GetHero(bot);
        var id = skill.ID > 0 ? (Hero.HeroIds)skill.SkillType : Hero.HeroIds.None;
        hero.Record = Player.Instance.CurrentNation.GetHeroByID(id).Clone();
        if (hero.Id == id)
            hero.Skill?.InitSkillData(skill);
        else if (id != Hero.HeroIds.None)
            bot.InitHeroSkill(id, skill);
        hero.Id = id;
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "hero")]
    private static extern ref ArmyHero GetHero(SwarmGroupController army);

    /// <summary>A player leads his goat to the nearest enemy and explodes it there; a bot leaves both to chance.</summary>
    private static void SteerGoat(SwarmGroupController army)
    {
        if (army.GroupTerrorGoat is not { IsTerrorGoatActive: true } goat)
            return;
        var nearest = SwarmsController
            .Instance.GetAllSwarmGroups()
            .Where(other => other != army && other.IsAlive())
            .MinBy(other => Vector3.Distance(other.GetGroupCenter(), goat.GetPosition()));
        if (nearest is null)
            return;
        var way = nearest.GetGroupCenter() - goat.GetPosition();
        if (way.Length() < Balancing.Instance.HeroTerrorGoatBombRadius / 2)
            goat.InitExplosion();
        else
            army.UseHeroSkill(Vector3.Normalize(way));
    }

    private void Count(int armyId, Action<Contender> add)
    {
        if (contenders.TryGetValue(armyId, out var contender))
            add(contender);
    }
}
