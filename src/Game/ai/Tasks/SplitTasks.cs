/*
 * Decides whether a bot's army should split, and carries the split out. IsWillingToSplitArmy and
 * IsHalfSafe weigh the tactics, IsSwarmSplitPossible asks whether the skill can be used, and
 * ActionSplit uses it and records the time on the perception. The decision reads its waiting time
 * and strength threshold from that same perception.
 */
namespace Marchwyn.AI;

/// <summary>Whether a split pays: to get away from a pursuer, or when the parts still beat everybody around.</summary>
public sealed class IsWillingToSplitArmy : ArmyCondition
{
    private const float FieldOfView = 45;

    protected override bool IsMet(SwarmGroupController army)
    {
        // These must all be passed, even by a pursued army. A strongest swarm exactly at the
        // threshold is still too weak.
        if (
            army.AiVision.OrNull() is not { } vision
            || Time.Now < vision.GetNextPossibleAiSplitTime()
            || army.GetStrongestSwarmStrength() <= vision.GetSplitArmyThreshold()
        )
            return false;
        // The first reason that holds is enough. With no known enemy the split is allowed;
        // otherwise the weakest swarm must be strictly stronger, so 6 against 5 passes and 5
        // against 5 doesn't.
        return IsPursued(army, vision)
            || !vision.OnlySplitArmyIfBiggestAround()
            || vision.GetBiggestKnownEnemySwarm() is not { } biggest
            || army.GetWeakestSwarmStrength() > biggest.Swarm.GetSwarmStrength();
    }

    private static bool IsPursued(SwarmGroupController army, AiVision vision)
    {
        if (vision.GetDangerousEnemiesWithinRange(AiVisualDistance.Alert) is not { } enemies)
            return false;
        foreach (var enemy in enemies)
        {
            if (AiVision.IsEnemyFacingMe(army, enemy.Swarm, FieldOfView))
                return true;
        }
        return false;
    }
}

/// <summary>Whether no known enemy is stronger than half of the army.</summary>
public sealed class IsHalfSafe : ArmyCondition
{
    protected override bool IsMet(SwarmGroupController army)
    {
        int halfLevel = SwarmController.GetSwarmStrength(army.GetGroupBoidCount() / 2);
        // With no known enemy the comparison with null is false, so its negation makes the half
        // safe. An equally strong enemy is accepted too.
        return army.AiVision.OrNull() is { } vision
            && !(vision.GetBiggestKnownEnemySwarm()?.Swarm.GetSwarmStrength() > halfLevel);
    }
}

public sealed class IsSwarmSplitPossible : ArmyCondition
{
    protected override bool IsMet(SwarmGroupController army) =>
        army.AiVision.Exists() && army.CanUseSkill(ActiveSkillType.Split);
}

public sealed class ActionSplit : ArmyAction
{
    protected override bool Execute(SwarmGroupController army)
    {
        if (!army.CanUseSkill(ActiveSkillType.Split) || !army.UseActiveSkill(ActiveSkillType.Split, null))
            return false;
        // Recorded only after the skill was accepted, so a refused split leaves the last split
        // time alone.
        army.AiVision.OrNull()?.SetLastAiSplitTime(Time.Now);
        return true;
    }
}
