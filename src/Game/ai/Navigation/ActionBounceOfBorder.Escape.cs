namespace Marchwyn.AI;

using Marchwyn.Engine.Data;

public sealed partial class ActionBounceOfBorder
{
    /// <summary>A side or a corner of the arena.</summary>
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

    /// <summary>The enemy's direction from the bot.</summary>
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

    /// <summary>How far an army that runs along a border steers away from it.</summary>
    private const float InwardDrift = 0.25f;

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

    /// <summary>A direction along the border and away from the enemy, or out of a corner. Not normalised.</summary>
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
                    Z = closeEnvironmentBorder == Border.Top ? -InwardDrift : InwardDrift,
                };
            case Border.Right or Border.Left:
                return AlongSide(playerPos, enemyPos, enemyRelative) with
                {
                    X = closeEnvironmentBorder == Border.Right ? -InwardDrift : InwardDrift,
                };
            case Border.TopRight:
                return ChooseCornerExit(
                    enemyRelative,
                    RelativePosition.Bottom,
                    Left with
                    {
                        Z = -InwardDrift,
                    },
                    RelativePosition.Left,
                    Back with
                    {
                        X = InwardDrift,
                    }
                );
            case Border.BottomRight:
                return ChooseCornerExit(
                    enemyRelative,
                    RelativePosition.Left,
                    Forward with
                    {
                        X = -InwardDrift,
                    },
                    RelativePosition.Top,
                    Left with
                    {
                        X = -InwardDrift,
                    }
                );
            case Border.BottomLeft:
                return ChooseCornerExit(
                    enemyRelative,
                    RelativePosition.Top,
                    Right with
                    {
                        Z = -InwardDrift,
                    },
                    RelativePosition.Right,
                    Forward with
                    {
                        X = -InwardDrift,
                    }
                );
            case Border.TopLeft:
                return ChooseCornerExit(
                    enemyRelative,
                    RelativePosition.Right,
                    Back with
                    {
                        X = InwardDrift,
                    },
                    RelativePosition.Bottom,
                    Right with
                    {
                        Z = -InwardDrift,
                    }
                );
            default:
                DebugController.LogWarning("Error in GetEscapeDirection()... unknown case!");
                return Left;
        }
    }

    private static Vector3 AlongTopOrBottom(Vector3 position, Vector3 enemyPos, RelativePosition enemy) =>
        enemy switch
        {
            RelativePosition.BottomLeft or RelativePosition.Left or RelativePosition.TopLeft => Right,
            RelativePosition.Top or RelativePosition.Bottom => enemyPos.X <= position.X ? Right : Left,
            _ => GetEdgeDistance(position, Border.BottomLeft) < GetEdgeDistance(position, Border.BottomRight)
                ? Right
                : Left,
        };

    private static Vector3 AlongSide(Vector3 position, Vector3 enemyPos, RelativePosition enemy) =>
        enemy switch
        {
            RelativePosition.Right or RelativePosition.Left => enemyPos.Z > position.Z ? Forward : Back,
            RelativePosition.BottomRight or RelativePosition.Bottom or RelativePosition.BottomLeft => Forward,
            _ => GetEdgeDistance(position, Border.TopLeft) < GetEdgeDistance(position, Border.BottomLeft)
                ? Back
                : Forward,
        };

    /// <summary>A corner has two exits. Each is taken for one enemy position; otherwise the choice is random.</summary>
    private static Vector3 ChooseCornerExit(
        RelativePosition enemy,
        RelativePosition firstCase,
        Vector3 first,
        RelativePosition secondCase,
        Vector3 second
    )
    {
        if (enemy == firstCase)
            return first;
        return enemy == secondCase || RandomNumbers.Shared.Value >= 0.5f ? second : first;
    }
}
