namespace Marchwyn.AI;

/// <summary>What the aiming tasks share.</summary>
internal static class BotAim
{
    /// <summary>The army's next shot; null without a range-attack card.</summary>
    public static ActiveSkillRangeAttack.RangeAttackInfo? GetShot(SwarmGroupController army) =>
        (army.GetActiveSkill(ActiveSkillType.RangeAttack) as ActiveSkillRangeAttack)?.GetRangeAttackInfo();

    /// <summary>Scales the point about the arena's centre, and scatters it within the spread.</summary>
    public static Vector3 AddError(Vector3 point, float distanceFactor, float spread)
    {
        if (distanceFactor > 0)
            point *= 1 + RandomNumbers.Shared.Range(-distanceFactor / 2, distanceFactor / 2);
        return spread > 0 ? point + GetRandomOffset(spread) : point;
    }

    /// <summary>Where the target will be, as well as this bot can tell.</summary>
    public static Vector3 Lead(SwarmController target, float seconds, AiVision vision)
    {
        var skillSet = vision.BotDifficulty.SkillSet;
        return AddError(
            target.GetPredictedSwarmPosition(seconds),
            skillSet.RangeAttackDistErrorFactor,
            skillSet.RangeAttackSpread
        );
    }

    /// <summary>A uniformly random point of a disc on the ground.</summary>
    public static Vector3 GetRandomOffset(float radius)
    {
        var (sin, cos) = MathF.SinCos(RandomNumbers.Shared.Range(0, MathF.Tau));
        return new Vector3(cos, 0, sin) * radius * MathF.Sqrt(RandomNumbers.Shared.Range(0f, 1f));
    }

    public static float GetGroundDistance(SwarmController swarm, float seconds, Vector3 point) =>
        ((swarm.GetPredictedSwarmPosition(seconds) - point) with { Y = 0 }).Length();
}

/// <summary>Aims where the target will be when the shot lands, with the bot's aiming error.</summary>
public sealed class ActionCalcRangeAttackPoint : ArmyAction
{
    public SharedSwarmController TargetSwarm { get; set; } = new();
    public SharedVector3 RangeAttackTargetPoint { get; set; } = new();
    public SharedFloat TimeTillImpact { get; set; } = new();
    public SharedBool IsHeroRangeAttack { get; set; } = new();

    /// <summary>The seconds by which a hero's shot leads its target.</summary>
    public float HeroRangeAttackFireOffset { get; set; } = 0.2f;

    protected override bool Execute(SwarmGroupController army)
    {
        if (
            TargetSwarm.AliveOrNull() is not { } target
            || BotAim.GetShot(army) is not { } shot
            || army.AiVision.OrNull() is not { } vision
        )
            return false;
        TimeTillImpact.Value = IsHeroRangeAttack.Value ? HeroRangeAttackFireOffset : shot.TimeTillImpact;
        RangeAttackTargetPoint.Value = BotAim.Lead(target, TimeTillImpact.Value, vision);
        return true;
    }
}

/// <summary>Aims a hero's skill; unlike <see cref="ActionCalcRangeAttackPoint"/> it needs no range-attack card.</summary>
public sealed class ActionCalcHeroStrikePoint : VisionAction
{
    public SharedSwarmController TargetSwarm { get; set; } = new();
    public SharedVector3 RangeAttackTargetPoint { get; set; } = new();

    /// <summary>The time until the skill hits.</summary>
    public float Seconds { get; set; } = 1;

    protected override bool Execute(AiVision vision)
    {
        if (TargetSwarm.AliveOrNull() is not { } target)
            return false;
        RangeAttackTargetPoint.Value = EnvironmentController.Instance.ClampPointToEnvironment(
            BotAim.Lead(target, Seconds, vision)
        );
        return true;
    }
}

/// <summary>Whether a dangerous enemy can be shot at; aims at it.</summary>
public sealed class EnemyInFireRange : ArmyCondition
{
    public SharedAiVision AiVision { get; set; } = new();
    public SharedSwarmController RangeAttackTarget { get; set; } = new();
    public SharedVector3 RangeAttackTargetPoint { get; set; } = new();
    public float ErrorImpactDistanceFactor { get; set; } = 0.05f;
    public float ErrorSpreadInMeters { get; set; } = 1;
    public bool CheckForSelfHit { get; set; }

    protected override bool IsMet(SwarmGroupController army)
    {
        if (GetMostDangerousEnemyInRange() is not { } enemy)
            return false;
        RangeAttackTarget.Value = enemy;
        if (BotAim.GetShot(army) is not { } shot)
            return false;
        var point = enemy.GetPredictedSwarmPosition(shot.TimeTillImpact);
        RangeAttackTargetPoint.Value = BotAim.AddError(point, ErrorImpactDistanceFactor, ErrorSpreadInMeters);
        return !CheckForSelfHit || !WillIHitMyself(army, shot);
    }

    private SwarmController? GetMostDangerousEnemyInRange() =>
        AiVision.Value.OrNull()?.GetClosestMostDangerousEnemyInSight(false)?.Swarm;

    /// <summary>Only the swarms' centres count.</summary>
    private bool WillIHitMyself(SwarmGroupController army, ActiveSkillRangeAttack.RangeAttackInfo shot)
    {
        foreach (var swarm in army.GetSwarms())
        {
            if (BotAim.GetGroundDistance(swarm, shot.TimeTillImpact, RangeAttackTargetPoint.Value) < shot.ImpactRadius)
                return true;
        }
        return false;
    }
}

/// <summary>Whether the impact circle will touch one of the army's own swarms.</summary>
public sealed class WillMyRangeAttackHitMe : ArmyCondition
{
    public SharedSwarmController TargetSwarm { get; set; } = new();
    public SharedVector3 RangeAttackTargetPoint { get; set; } = new();
    public SharedFloat TimeTillImpact { get; set; } = new();

    protected override bool IsMet(SwarmGroupController army)
    {
        var point = RangeAttackTargetPoint.Value;
        if (TargetSwarm.AliveOrNull() is null || !point.IsSet() || BotAim.GetShot(army) is not { } shot)
            return false;
        foreach (var swarm in army.GetSwarms())
        {
            if (BotAim.GetGroundDistance(swarm, TimeTillImpact.Value, point) <= shot.ImpactRadius + swarm.GetRadius())
                return true;
        }
        return false;
    }
}

/// <summary>Aims at the nearest dangerous enemy's current position.</summary>
public sealed class ActionAssignRangeAttackTarget : ArmyAction
{
    public SharedAiVision AiVision { get; set; } = new();
    public SharedSwarmController RangeAttackTarget { get; set; } = new();
    public SharedVector3 RangeAttackTargetPoint { get; set; } = new();

    protected override bool Execute(SwarmGroupController army)
    {
        if (AiVision.Value.OrNull()?.GetClosestMostDangerousEnemyInSight(false) is not { } enemy)
            return false;
        RangeAttackTarget.Value = enemy.Swarm;
        RangeAttackTargetPoint.Value = enemy.Swarm.GetSwarmPosition();
        return true;
    }
}

public sealed class ActionRangeAttack : ArmyAction
{
    public SharedVector3 RangeAttackTargetPoint { get; set; } = new();

    protected override bool Execute(SwarmGroupController army)
    {
        if (!RangeAttackTargetPoint.Value.IsSet() || !army.CanUseSkill(ActiveSkillType.RangeAttack))
            return false;
        // a target that is predicted to be out at sea stops at the shore
        var point = EnvironmentController.Instance.ClampPointToEnvironment(RangeAttackTargetPoint.Value);
        army.UseActiveSkill(ActiveSkillType.RangeAttack, point);
        return true;
    }
}

public sealed class CanFireRangeAttack : ArmyCondition
{
    protected override bool IsMet(SwarmGroupController army) => army.CanUseSkill(ActiveSkillType.RangeAttack);
}
