namespace Marchwyn.LiveMission;

/// <summary>Skills that are locked during one kind of live mission.</summary>
public sealed class LiveMissionSkillLock
{
    public LiveMissionType Mission { get; set; }
    public List<ActiveSkillType> LockedSkills { get; set; } = [];

    public bool IsSkillLocked(ActiveSkillType skill) => LockedSkills.Contains(skill);
}
