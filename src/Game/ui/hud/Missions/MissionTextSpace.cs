namespace Marchwyn.UI;

/// <summary>What the texts of a mission must not lie on: the armies' badges and the player's own soldiers.</summary>
internal static class MissionTextSpace
{
    private const float BadgeRadius = 2;
    private const float Gap = 0.1f;

    /// <summary>The point's place on the plane that the battle camera looks at, in world units.</summary>
    public static Vector2 ToPlane(Vector3 point) => new(point.X, (point.Y + point.Z) * CameraController.Foreshortening);

    /// <summary>How far a text must move up to lie on nothing; null if there is no room nearby.</summary>
    /// <param name="min">The text's corners on that plane.</param>
    /// <param name="reach">A text that would have to move farther belongs to nothing any more.</param>
    /// <param name="owner">The swarm whose label the text is, which it may touch.</param>
    public static float? FindShift(Vector2 min, Vector2 max, float reach, SwarmController? owner = null)
    {
        float shift = 0;
        // the way out of one may end on another
        while (FindObstacle(min + new Vector2(0, shift), max + new Vector2(0, shift), owner) is { } top)
        {
            shift = top + Gap - min.Y;
            if (shift > reach)
                return null;
        }
        return shift;
    }

    /// <summary>The upper edge of something beneath the text.</summary>
    private static float? FindObstacle(Vector2 min, Vector2 max, SwarmController? owner)
    {
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
        {
            if (!army.Exists())
                continue;
            foreach (var swarm in army.GetSwarms())
            {
                if (swarm == owner || swarm is not { IsVisible: true, IsOutOfSight: false })
                    continue;
                var badge = ToPlane(swarm.SwarmLabels.Badge.Object.Position);
                var (left, bottom, right, top) = (badge.X, badge.Y, badge.X, badge.Y + BadgeRadius);
                if (swarm.IsLocalPlayersSwarm)
                {
                    // from the front soldiers' feet to the badge
                    var middle = ToPlane(swarm.GetSwarmPosition());
                    float radius = swarm.SwarmLabels.Ring.CrowdSize;
                    (left, right) = (middle.X - radius, middle.X + radius);
                    bottom = middle.Y - radius * CameraController.Foreshortening;
                }
                else
                    (left, bottom, right) = (left - BadgeRadius, bottom - BadgeRadius, right + BadgeRadius);
                if (min.X < right && max.X > left && min.Y < top && max.Y > bottom)
                    return top;
            }
        }
        return null;
    }
}
