namespace Marchwyn.AI;

/// <summary>Chooses a way back from the border, past an attacker if there is one.</summary>
public sealed partial class ActionBounceOfBorder : ArmyAction
{
    // how near to a corner an army is caught in it, in its own radii
    private const float CornerAtLeft = 1.05f;
    private const float Corner = 1.1f;

    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedVector3 CollisionBorderNormal { get; set; } = new();
    public SharedSwarmController AttackerSwarm { get; set; } = new();

    /// <summary>Always like a ball from a wall.</summary>
    public bool SimpleReflect { get; set; }

    /// <summary>The new walking target of an army that is chased against this border.</summary>
    public static Vector3 BouceOfMapBounds(
        SwarmGroupController swarmGroupController,
        SwarmController attackerSwarm,
        Vector3 collisionBorderNormal
    )
    {
        var place = swarmGroupController.GetGroupCenter();
        var enemy = attackerSwarm.GetSwarmPosition();
        var relative = GetRelativeEnemyPosition((enemy - place).NormalizedOrZero());
        var border = FindBorder(place, collisionBorderNormal, swarmGroupController.GetWholeSwarmGroupRadius());
        float sight = swarmGroupController.AiVision.OrNull()?.GetVisibilityRange() ?? 0;
        return place + GetEscapeDirection(place, enemy, relative, border) * sight;
    }

    /// <summary>To a corner; for a side, to the middle of the island.</summary>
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

    protected override bool Act(SwarmGroupController army)
    {
        if (!SimpleReflect && AttackerSwarm.Living() is { } attacker)
            MovementTargetPoint.Value = BouceOfMapBounds(army, attacker, CollisionBorderNormal.Value);
        else
            MovementTargetPoint.Value = Vector3.Reflect(
                MovementTargetPoint.Value - army.GetGroupCenter(),
                CollisionBorderNormal.Value
            );
        return true;
    }

    private static Border FindBorder(Vector3 place, Vector3 normal, float radius)
    {
        if (normal.X >= 1)
            return Nearest(place, Border.Left, Border.TopLeft, Border.BottomLeft, radius * CornerAtLeft);
        if (normal.X <= -1)
            return Nearest(place, Border.Right, Border.TopRight, Border.BottomRight, radius * Corner);
        return normal.Z >= 1
            ? Nearest(place, Border.Bottom, Border.BottomRight, Border.BottomLeft, radius * Corner)
            : Nearest(place, Border.Top, Border.TopLeft, Border.TopRight, radius * Corner);
    }

    /// <summary>One of the side's corners, when it is this near; else the side.</summary>
    private static Border Nearest(Vector3 place, Border side, Border first, Border second, float reach)
    {
        float toFirst = GetEdgeDistance(place, first),
            toSecond = GetEdgeDistance(place, second);
        if (Math.Min(toFirst, toSecond) > reach)
            return side;
        return toFirst < toSecond ? first : second;
    }
}
