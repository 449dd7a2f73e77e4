namespace Marchwyn.AI;

/// <summary>Away from all who are stronger and near, as far as the island goes; at its border, along it.</summary>
public sealed class ActionCalcEscapeCourse : ArmyAction
{
    /// <summary>How near it stands at the border, in its own radii.</summary>
    private const float AtBorder = 1.05f;

    // the last one goes on while nobody is near
    private Vector3 escapeDirection;

    public SharedAiVision AiVision { get; set; } = new();
    public SharedSwarmController AttackerSwarm { get; set; } = new();
    public SharedVector3 MovementTargetPoint { get; set; } = new();

    /// <summary>Turns back from the border like a ball.</summary>
    public bool SimpleReflect { get; set; }

    protected override bool Act(SwarmGroupController army)
    {
        if (AiVision.Value.OrNull() is not { } eyes || AttackerSwarm.Living() is null)
            return false;
        var center = army.GetGroupCenter();
        TurnAwayFrom(eyes.GetAllDangerousEnemySwarms(AiVisualDistance.Alert), center);
        var target = center + escapeDirection * eyes.GetVisibilityRange();
        MovementTargetPoint.Value = StayOnIsland(army, center, target);
        return true;
    }

    private void TurnAwayFrom(List<KnownEnemySwarm> enemies, Vector3 center)
    {
        if (enemies.Count == 0)
            return;
        AttackerSwarm.Value = enemies[0].Swarm;
        var sum = Vector3.Zero;
        foreach (var enemy in enemies)
            sum += (center - enemy.Swarm.GetSwarmPosition()).NormalizedOrZero();
        escapeDirection = sum.NormalizedOrZero();
    }

    private Vector3 StayOnIsland(SwarmGroupController army, Vector3 center, Vector3 target)
    {
        var arena = EnvironmentController.Instance;
        var normal = arena.GetEnvironemtBorderCollisionNormal(target);
        if (normal == Vector3.Zero)
            return target;
        var border = arena.GetBorderLine(normal);
        var start = Helpers.Vector3ToVector2(center);
        Helpers.FindIntersection(
            border[0],
            border[1],
            start,
            Helpers.Vector3ToVector2(target),
            out bool doMeet,
            out _,
            out var meeting,
            out _,
            out _
        );
        if (!doMeet)
            return target;

        float radius = army.GetWholeSwarmGroupRadius();
        if (Vector2.Distance(start, meeting) > radius * AtBorder)
            return center + escapeDirection * (Vector3.Distance(center, Helpers.Vector2ToVector3(meeting)) - radius);
        return SimpleReflect
            ? Vector3.Reflect(target - center, normal)
            : ActionBounceOfBorder.BouceOfMapBounds(army, AttackerSwarm.Value!, normal); // it has been found alive
    }
}
