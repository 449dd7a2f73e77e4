/*
 * A card's progress: CheckSkillState turns Locked into IsNew, and SetSeen turns IsNew into IsSeen.
 */
namespace Marchwyn.ActiveSkills;

public sealed partial class ActiveSkillData
{
    /// <summary>
    /// Saved as a number and clamped between Locked and IsSeen on loading, so reordering the values
    /// would change existing saves.
    /// </summary>
    public enum SkillState
    {
        Locked,
        IsNew,
        IsSeen,
    }
}
