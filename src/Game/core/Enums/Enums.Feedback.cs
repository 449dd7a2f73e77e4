/*
 * Ranks the feedback shown during a match and names the kinds of hint.
 */
namespace Marchwyn.Core;

public sealed partial class Enums
{
    /// <summary>In-match feedback by priority: a lower value replaces a higher one.</summary>
    public enum UIIngameFeedback
    {
        RangeAttack = 1,
        HeroRangeAttack = 2,
        HeroAbility = 3,
        Invulnerable = 4,
        Invisible = 6,
        SlowDown = 7,
        Split = 8,
        /// <summary>
        /// Success ranks before the plain conquest entries: ConquerCampSuccessful (21) replaces
        /// ConquerCamp (31).
        /// </summary>
        ConquerBuffSuccessful = 20,
        ConquerCampSuccessful = 21,
        ConquerRunestoneSuccessful = 22,
        ConquerTreasureSuccessful = 23,
        ConquerBuff = 30,
        ConquerCamp = 31,
        ConquerRunestone = 32,
        ConquerTreasure = 33,
        /// <summary>
        /// The highest value, so all other feedback replaces it.
        /// </summary>
        Idle = 99,
    }

    public enum HintType
    {
        None,
        Attack,
        Energy,
    }
}
