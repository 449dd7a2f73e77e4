/*
 * Sets a movement target that leads away from the dangerous enemies in sight. Execute first lets
 * TurnAwayFrom update the escape direction and the attacker, then projects a target at visibility
 * range, which KeepInsideArena shortens or replaces at the border. The direction survives between
 * runs, so the army holds its course when the enemies drop out of the alert distance. Without
 * vision or a living attacker it fails and leaves the target as it was.
 */
namespace Marchwyn.AI;

/// <summary>Flees from all stronger enemies within the alert distance, up to the border and then along it.</summary>
public sealed class ActionCalcEscapeCourse : ArmyAction
{
    /// <summary>The distance at which the army counts as being at the border, in army radii.</summary>
    private const float AtBorderRadii = 1.05f;

    // kept while no enemy is near
    private Vector3 escapeDirection;

    public SharedAiVision AiVision { get; set; } = new();
    public SharedSwarmController AttackerSwarm { get; set; } = new();
    public SharedVector3 MovementTargetPoint { get; set; } = new();

    /// <summary>Reflects the course off the border.</summary>
    public bool SimpleReflect { get; set; }

    protected override bool Execute(SwarmGroupController army)
    {
        if (AiVision.Value.OrNull() is not { } vision || AttackerSwarm.AliveOrNull() is null)
            return false;
        var center = army.GetGroupCenter();
        // Has to come before the target is computed, since it writes escapeDirection and may
        // replace the attacker that the bounce uses later.
        TurnAwayFrom(vision.GetAllDangerousEnemySwarms(AiVisualDistance.Alert), center);
        var target = center + escapeDirection * vision.GetVisibilityRange();
        MovementTargetPoint.Value = KeepInsideArena(army, center, target);
        return true;
    }

    private void TurnAwayFrom(List<KnownEnemySwarm> enemies, Vector3 center)
    {
        // Keeps the previous direction and attacker. Before the first enemy the direction is zero,
        // which makes the army's own centre the target.
        if (enemies.Count == 0)
            return;
        AttackerSwarm.Value = enemies[0].Swarm;
        var sum = Vector3.Zero;
        // Unit vectors give each enemy the same say, however far away it is. Enemies at -X and at
        // -Z add up to (1, 0, 1), normalised below to about (0.71, 0, 0.71).
        foreach (var enemy in enemies)
            sum += (center - enemy.Swarm.GetSwarmPosition()).NormalizedOrZero();
        escapeDirection = sum.NormalizedOrZero();
    }

    private Vector3 KeepInsideArena(SwarmGroupController army, Vector3 center, Vector3 target)
    {
        var arena = EnvironmentController.Instance;
        // Tests the projected target, not the army: a zero normal means that no border is in the
        // way.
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
            out bool linesIntersect,
            out _,
            out var intersection,
            out _,
            out _
        );
        if (!linesIntersect)
            return target;

        float radius = army.GetWholeSwarmGroupRadius();
        // Still off the border: stop where the army's edge would touch it. With a radius of 10 and
        // the border 30 ahead, the limit is 10.5 and the target lies 20 ahead.
        if (Vector2.Distance(start, intersection) > radius * AtBorderRadii)
            return center
                + escapeDirection * (Vector3.Distance(center, Helpers.Vector2ToVector3(intersection)) - radius);
        return SimpleReflect
            ? Vector3.Reflect(target - center, normal)
            : ActionBounceOfBorder.BouceOfMapBounds(army, AttackerSwarm.Value!, normal); // checked in Execute
    }
}
