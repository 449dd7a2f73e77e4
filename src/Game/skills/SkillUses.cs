namespace Marchwyn.ActiveSkills;

/// <summary>
/// How often a player has used his skills and bombs lately. His own game makes him wait; this is how the others check it.
/// It goes by the times of sending, so that delays on the way don't matter and late joiners come to the same result.
/// </summary>
internal sealed class SkillUses
{
    /// <summary>
    /// One is in advance: it may have been on its way when a mission made the skill ready, and the server corrects a time of
    /// sending that is too old.
    /// </summary>
    private const float MaxUses = 2;

    /// <summary>The clocks of players and server differ a little.</summary>
    private const float CoolDownShare = 0.9f;

    private readonly Dictionary<string, (float Uses, int Time)> spent = [];

    /// <param name="parts">The number of calls or objects that make one use.</param>
    public bool TryUse(string skill, int sentAt, float coolDownSeconds, int parts = 1)
    {
        var (uses, time) = spent.GetValueOrDefault(skill, (0, sentAt));
        int elapsed = Math.Max(0, unchecked(sentAt - time));
        uses = Math.Max(0, uses - (elapsed / Math.Max(1, 1000 * CoolDownShare * coolDownSeconds))) + (1f / parts);
        if (uses > MaxUses + (0.5f / parts))
            return false;
        spent[skill] = (uses, unchecked(time + elapsed));
        return true;
    }

    /// <summary>Makes all skills ready, as a respawn does.</summary>
    public void Clear() => spent.Clear();
}
