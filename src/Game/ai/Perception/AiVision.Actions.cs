/*
 * Declares the enums that name a bot's on/off state, its timed actions and its view of the hero's
 * skill.
 */
namespace Marchwyn.AI;

using Marchwyn.Engine.Objects;

public sealed partial class AiVision : Component
{
    public enum AiStatus
    {
        On,
        Off,
    }

    /// <summary>
    /// The values serve as array indexes for the cool-downs, so they must run from 0 without gaps.
    /// </summary>
    public enum AiAction
    {
        RangeAttack,
        HeroSkill,
        Split,
        PowerUp,
        SkillCard,
        ChangeSkillCard,
    }

    /// <summary>How a bot sees its hero's skill.</summary>
    public enum AiHeroSkill
    {
        InstantRangeAttack,
        Shield,
        Charge,
        PoisonCloud,
        TerrorGoat,
        Teleport,
    }
}
