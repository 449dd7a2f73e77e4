namespace Marchwyn.AI;

using Marchwyn.Engine.Data;

public sealed partial class ActionBounceOfBorder
{
    /// <summary>A side of the island, or a corner.</summary>
    public enum Border
    {
        Top,
        TopRight,
        Right,
        BottomRight,
        Bottom,
        BottomLeft,
        Left,
        TopLeft,
    }

    /// <summary>Where the enemy stands, seen from the bot.</summary>
    public enum RelativePosition
    {
        Top,
        TopRight,
        Right,
        BottomRight,
        Bottom,
        BottomLeft,
        Left,
        TopLeft,
    }

    /// <summary>How much whoever runs along a border turns away from it.</summary>
    private const float Drift = 0.25f;

    private static readonly Vector3 Forward = Vector3.UnitZ,
        Back = -Vector3.UnitZ,
        Right = Vector3.UnitX,
        Left = -Vector3.UnitX;

    private static readonly Vector3[] RealtiveDirections =
    [
        Forward,
        Forward + Right,
        Right,
        Back + Right,
        Back,
        Back + Left,
        Left,
        Forward + Left,
    ];

    public static RelativePosition GetRelativeEnemyPosition(Vector3 directionVector)
    {
        int nearest = 0;
        for (int i = 1; i < RealtiveDirections.Length; i++)
        {
            if (
                Vector3.DistanceSquared(directionVector, RealtiveDirections[i])
                < Vector3.DistanceSquared(directionVector, RealtiveDirections[nearest])
            )
                nearest = i;
        }
        return (RelativePosition)nearest;
    }

    /// <summary>Along the border, past the enemy; out of a corner one way or the other. Not a unit vector.</summary>
    public static Vector3 GetEscapeDirection(
        Vector3 playerPos,
        Vector3 enemyPos,
        RelativePosition enemyRelative,
        Border closeEnvironmentBorder
    )
    {
        switch (closeEnvironmentBorder)
        {
            case Border.Top or Border.Bottom:
                return AlongTopOrBottom(playerPos, enemyPos, enemyRelative) with
                {
                    Z = closeEnvironmentBorder == Border.Top ? -Drift : Drift,
                };
            case Border.Right or Border.Left:
                return AlongSide(playerPos, enemyPos, enemyRelative) with
                {
                    X = closeEnvironmentBorder == Border.Right ? -Drift : Drift,
                };
            case Border.TopRight:
                return Choose(
                    enemyRelative,
                    RelativePosition.Bottom,
                    Left with
                    {
                        Z = -Drift,
                    },
                    RelativePosition.Left,
                    Back with
                    {
                        X = Drift,
                    }
                );
            case Border.BottomRight:
                return Choose(
                    enemyRelative,
                    RelativePosition.Left,
                    Forward with
                    {
                        X = -Drift,
                    },
                    RelativePosition.Top,
                    Left with
                    {
                        X = -Drift,
                    }
                );
            case Border.BottomLeft:
                return Choose(
                    enemyRelative,
                    RelativePosition.Top,
                    Right with
                    {
                        Z = -Drift,
                    },
                    RelativePosition.Right,
                    Forward with
                    {
                        X = -Drift,
                    }
                );
            case Border.TopLeft:
                return Choose(
                    enemyRelative,
                    RelativePosition.Right,
                    Back with
                    {
                        X = Drift,
                    },
                    RelativePosition.Bottom,
                    Right with
                    {
                        Z = -Drift,
                    }
                );
            default:
                DebugController.LogWarning("Error in GetEscapeDirection()... unknown case!");
                return Left;
        }
    }

    private static Vector3 AlongTopOrBottom(Vector3 place, Vector3 enemyPos, RelativePosition enemy) =>
        enemy switch
        {
            RelativePosition.BottomLeft or RelativePosition.Left or RelativePosition.TopLeft => Right,
            RelativePosition.Top or RelativePosition.Bottom => enemyPos.X <= place.X ? Right : Left,
            _ => GetEdgeDistance(place, Border.BottomLeft) < GetEdgeDistance(place, Border.BottomRight) ? Right : Left,
        };

    private static Vector3 AlongSide(Vector3 place, Vector3 enemyPos, RelativePosition enemy) =>
        enemy switch
        {
            RelativePosition.Right or RelativePosition.Left => enemyPos.Z > place.Z ? Forward : Back,
            RelativePosition.BottomRight or RelativePosition.Bottom or RelativePosition.BottomLeft => Forward,
            _ => GetEdgeDistance(place, Border.TopLeft) < GetEdgeDistance(place, Border.BottomLeft) ? Back : Forward,
        };

    /// <summary>From a corner two ways lead out: each is right for one place of the enemy, for the others the dice decide.</summary>
    private static Vector3 Choose(
        RelativePosition enemy,
        RelativePosition forFirst,
        Vector3 first,
        RelativePosition forSecond,
        Vector3 second
    )
    {
        if (enemy == forFirst)
            return first;
        return enemy == forSecond || RandomNumbers.Shared.Value >= 0.5f ? second : first;
    }
}
