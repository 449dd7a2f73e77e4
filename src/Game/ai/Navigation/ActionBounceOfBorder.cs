namespace Marchwyn.AI;

/// <summary>Chooses a target away from the border, avoiding the attacker if there is one.</summary>
public sealed partial class ActionBounceOfBorder : ArmyAction
{
    // the distance at which an army counts as cornered, in army radii
    private const float LeftCornerRadii = 1.05f;
    private const float CornerRadii = 1.1f;

    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedVector3 CollisionBorderNormal { get; set; } = new();
    public SharedSwarmController AttackerSwarm { get; set; } = new();

    /// <summary>Reflects the course off the border, whether or not there is an attacker.</summary>
    public bool SimpleReflect { get; set; }

    /// <summary>The new movement target of an army that is chased against this border.</summary>
    public static Vector3 BouceOfMapBounds(
        SwarmGroupController swarmGroupController,
        SwarmController attackerSwarm,
        Vector3 collisionBorderNormal
    )
    {
        var position = swarmGroupController.GetGroupCenter();
        var enemy = attackerSwarm.GetSwarmPosition();
        var relative = GetRelativeEnemyPosition((enemy - position).NormalizedOrZero());
        var border = FindBorder(position, collisionBorderNormal, swarmGroupController.GetWholeSwarmGroupRadius());
        float sight = swarmGroupController.AiVision.OrNull()?.GetVisibilityRange() ?? 0;
        return position + GetEscapeDirection(position, enemy, relative, border) * sight;
    }

    /// <summary>The distance to a corner; for a side, to the arena's centre.</summary>
    public static float GetEdgeDistance(Vector3 playerPos, Border edge)
    {
        var arena = EnvironmentController.Instance;
        return Vector3.Distance(
            playerPos,
            edge switch
            {
                Border.TopRight => arena.TopRightEdge,
                Border.BottomRight => arena.BottomRightEdge,
                Border.BottomLeft => arena.BottomLeftEdge,
                Border.TopLeft => arena.TopLeftEdge,
                _ => Vector3.Zero,
            }
        );
    }

    protected override bool Execute(SwarmGroupController army)
    {
        if (!SimpleReflect && AttackerSwarm.AliveOrNull() is { } attacker)
            MovementTargetPoint.Value = BouceOfMapBounds(army, attacker, CollisionBorderNormal.Value);
        else
            MovementTargetPoint.Value = Vector3.Reflect(
                MovementTargetPoint.Value - army.GetGroupCenter(),
                CollisionBorderNormal.Value
            );
        return true;
    }

    private static Border FindBorder(Vector3 position, Vector3 normal, float radius)
    {
        if (normal.X >= 1)
            return CornerOrSide(position, Border.Left, Border.TopLeft, Border.BottomLeft, radius * LeftCornerRadii);
        if (normal.X <= -1)
            return CornerOrSide(position, Border.Right, Border.TopRight, Border.BottomRight, radius * CornerRadii);
        return normal.Z >= 1
            ? CornerOrSide(position, Border.Bottom, Border.BottomRight, Border.BottomLeft, radius * CornerRadii)
            : CornerOrSide(position, Border.Top, Border.TopLeft, Border.TopRight, radius * CornerRadii);
    }

    /// <summary>The nearer of the side's corners when it is within the distance, otherwise the side.</summary>
    private static Border CornerOrSide(Vector3 position, Border side, Border first, Border second, float maxDistance)
    {
        float toFirst = GetEdgeDistance(position, first),
            toSecond = GetEdgeDistance(position, second);
        if (Math.Min(toFirst, toSecond) > maxDistance)
            return side;
        return toFirst < toSecond ? first : second;
    }
}
