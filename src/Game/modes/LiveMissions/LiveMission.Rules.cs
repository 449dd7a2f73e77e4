namespace Marchwyn.LiveMission;

// What a mission changes in the match. The base changes nothing, as in a pause; a kind overrides what differs.
public partial class LiveMission
{
    /// <summary>A beaten army comes back while the mission runs.</summary>
    public virtual bool AllowsRespawn => true;

    /// <summary>
    /// Everybody has a range attack, which recharges fast and doesn't wear out; of the army's own cards only the split
    /// stays.
    /// </summary>
    public virtual bool LendsRangeAttack => false;

    /// <summary>The player has a button that drops bombs; it takes over the key of the power-ups.</summary>
    public virtual bool HasBombButton => false;

    /// <summary>All camps are marked and open at the start, and bots don't leave them early.</summary>
    public virtual bool IsAboutCamps => false;

    /// <summary>The local player's progress for the top bar; null in a pause.</summary>
    public virtual string? GetProgressText() => null;

    /// <summary>The armies or camps that arrows around the player's army point at.</summary>
    public virtual IEnumerable<Component> GetTargets() => [];

    /// <summary>Whether this army, the local player's or none, may use its skills.</summary>
    public virtual bool AllowsSkillsOf(SwarmGroupController? army) => true;

    /// <summary>
    /// Whether bots may use this hero skill; by default, unless the tuning values lock it. The player's buttons follow
    /// <see cref="AllowsSkillsOf"/> and <see cref="LendsRangeAttack"/>.
    /// </summary>
    public virtual bool IsActiveSkillUsable(ActiveSkillType skill)
    {
        foreach (var skillLock in Balancing.Instance.LiveMissionSkillLocks)
        {
            if (LiveMissionType != LiveMissionType.None && skillLock.Mission == LiveMissionType)
                return !skillLock.IsSkillLocked(skill);
        }
        return true;
    }

    /// <summary>By default, what the tuning values don't lock.</summary>
    public virtual bool IsPowerUpUsable(PowerUp.PowerUpType powerUp)
    {
        foreach (var powerUpLock in Balancing.Instance.LiveMissionPowerUpLocks)
        {
            if (powerUpLock.Mission == LiveMissionType)
                return !powerUpLock.IsPowerUpLocked(powerUp);
        }
        return true;
    }

    /// <summary>An army's owner has sent what only he could see, such as the value of a coin that he found.</summary>
    public virtual void TakeReport(int armyId, int value, in MessageInfo info) { }
}
