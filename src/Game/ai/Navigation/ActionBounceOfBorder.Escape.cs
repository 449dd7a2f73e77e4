/*
 * Picks the direction in which an army chased against the border flees, on a plane where +Z is the
 * top and +X the right. GetRelativeEnemyPosition reduces the enemy's direction to one of eight
 * positions, and GetEscapeDirection combines that with the side or corner the army is at.
 * BouceOfMapBounds calls them in this order, multiplies the result by the visibility range and
 * adds it to the army's position. Nothing is remembered between calls.
 */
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

    /// <summary>
    /// These have to stay above RealtiveDirections: static fields are initialised in textual order,
    /// so the array would otherwise be filled with zero vectors.
    /// </summary>
    private static readonly Vector3 Forward = Vector3.UnitZ,
        Back = -Vector3.UnitZ,
        Right = Vector3.UnitX,
        Left = -Vector3.UnitX;

    /// <summary>
    /// Same order as RelativePosition, because the index of the nearest entry is cast to that enum.
    /// The diagonals are not normalised and have a length of about 1.41.
    /// </summary>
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

    /// <summary>
    /// The two exits of each corner, with the enemy position for which each is taken; otherwise the choice is random.
    /// </summary>
    private static readonly Dictionary<Border, (RelativePosition Enemy, Vector3 Direction)[]> CornerExits = new()
    {
        [Border.TopRight] =
        [
            (RelativePosition.Bottom, new(-1, 0, -InwardDrift)),
            (RelativePosition.Left, new(InwardDrift, 0, -1)),
        ],
        [Border.BottomRight] =
        [
            (RelativePosition.Left, new(-InwardDrift, 0, 1)),
            (RelativePosition.Top, new(-InwardDrift, 0, 0)),
        ],
        [Border.BottomLeft] =
        [
            (RelativePosition.Top, new(1, 0, -InwardDrift)),
            (RelativePosition.Right, new(-InwardDrift, 0, 1)),
        ],
        [Border.TopLeft] =
        [
            (RelativePosition.Right, new(InwardDrift, 0, -1)),
            (RelativePosition.Bottom, new(1, 0, -InwardDrift)),
        ],
    };

    /// <summary>
    /// Expects a unit vector or zero. As the diagonals are longer than 1, a unit vector counts as
    /// diagonal only between 30 and 60 degrees off an axis: 25 degrees from +Z towards +X is still
    /// Top, 45 degrees is TopRight.
    /// </summary>
    public static RelativePosition GetRelativeEnemyPosition(Vector3 directionVector)
    {
        int nearest = 0;
        for (int i = 1; i < RealtiveDirections.Length; i++)
        {
            // The strict comparison lets the earlier entry win a tie, so a zero vector, equally
            // near to the four sides, gives Top.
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
            // The helper returns a unit vector along X, and its Z of 0 is replaced by the inward
            // drift. Fleeing right along the top gives (1, 0, -0.25), which is about 1.03 long.
            case Border.Top or Border.Bottom:
                float z = closeEnvironmentBorder == Border.Top ? -InwardDrift : InwardDrift;
                return AlongTopOrBottom(playerPos, enemyPos, enemyRelative) with { Z = z };
            case Border.Right or Border.Left:
                float x = closeEnvironmentBorder == Border.Right ? -InwardDrift : InwardDrift;
                return AlongSide(playerPos, enemyPos, enemyRelative) with { X = x };
            // CornerExits has an entry for each of the four corners, so only a value outside the
            // enum reaches the default.
            case var corner when CornerExits.TryGetValue(corner, out var exits):
                return ChooseExit(exits, enemyRelative);
            default:
                DebugController.LogWarning("Error in GetEscapeDirection()... unknown case!");
                return Left;
        }
    }

    /// <summary>
    /// For an enemy straight above or below, the X positions decide, and equal ones give Right. For
    /// the three positions on the right, the army leaves the nearer corner: 10 from the bottom left
    /// and 50 from the bottom right gives Right. The bottom corners serve the top border too, since
    /// only the X position matters in an upright rectangle.
    /// </summary>
    private static Vector3 AlongTopOrBottom(Vector3 position, Vector3 enemyPos, RelativePosition enemy) =>
        enemy switch
        {
            RelativePosition.BottomLeft or RelativePosition.Left or RelativePosition.TopLeft => Right,
            RelativePosition.Top or RelativePosition.Bottom => enemyPos.X <= position.X ? Right : Left,
            _ => GetEdgeDistance(position, Border.BottomLeft) < GetEdgeDistance(position, Border.BottomRight)
                ? Right
                : Left,
        };

    /// <summary>
    /// With the enemy in one of the three top positions, the nearer left corner decides, also for
    /// the right border: 10 from the top left and 50 from the bottom left gives Back.
    /// </summary>
    private static Vector3 AlongSide(Vector3 position, Vector3 enemyPos, RelativePosition enemy) =>
        enemy switch
        {
            RelativePosition.Right or RelativePosition.Left => enemyPos.Z > position.Z ? Forward : Back,
            RelativePosition.BottomRight or RelativePosition.Bottom or RelativePosition.BottomLeft => Forward,
            _ => GetEdgeDistance(position, Border.TopLeft) < GetEdgeDistance(position, Border.BottomLeft)
                ? Back
                : Forward,
        };

    private static Vector3 ChooseExit((RelativePosition Enemy, Vector3 Direction)[] exits, RelativePosition enemy)
    {
        if (enemy == exits[0].Enemy)
            return exits[0].Direction;
        // The random number is drawn only if the enemy is at neither listed position, for example
        // on a diagonal.
        return exits[enemy == exits[1].Enemy || RandomNumbers.Shared.Value >= 0.5f ? 1 : 0].Direction;
    }
}
