namespace Marchwyn.UI;

/// <summary>Keeps off-screen indicators away from a widget of the HUD while it is enabled.</summary>
public sealed class IndicatorObstacle : Component
{
    private static readonly List<IndicatorObstacle> All = [];
    private static readonly Vector2[] Directions = [Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY];

    /// <summary>The nearest point within the bounds at which a circle covers no obstacle, along one axis.</summary>
    /// <param name="layer">The object in whose space the point and the bounds are.</param>
    /// <param name="taken">Further areas in which the point must not lie.</param>
    public static Vector2 Avoid(
        SceneObject layer,
        Vector2 point,
        (Vector2 Min, Vector2 Max) bounds,
        float radius,
        ReadOnlySpan<(Vector2 Min, Vector2 Max)> taken
    )
    {
        point = Vector2.Clamp(point, bounds.Min, bounds.Max);
        Span<(Vector2 Min, Vector2 Max)> areas = stackalloc (Vector2, Vector2)[All.Count + taken.Length];
        for (int i = 0; i < All.Count; i++)
            areas[i] = All[i].GetArea(layer, radius);
        taken.CopyTo(areas[All.Count..]);

        var (nearest, nearestDistance) = (point, float.MaxValue);
        foreach (var direction in Directions)
        {
            var exit = FindExit(point, direction, areas);
            float distance = Vector2.Distance(exit, point);
            if (distance < nearestDistance && Vector2.Clamp(exit, bounds.Min, bounds.Max) == exit)
                (nearest, nearestDistance) = (exit, distance);
        }
        return nearest;
    }

    protected override void Enabled() => All.Add(this);

    protected override void Disabled() => All.Remove(this);

    private static Vector2 FindExit(Vector2 point, Vector2 direction, ReadOnlySpan<(Vector2 Min, Vector2 Max)> areas)
    {
        int axis = direction.X == 0 ? 1 : 0;
        for (int i = 0; i < areas.Length; i++)
        {
            var (min, max) = areas[i];
            if (!Vector2.GreaterThanAll(point, min) || !Vector2.LessThanAll(point, max))
                continue;
            point[axis] = direction[axis] > 0 ? max[axis] : min[axis];
            // the exit may lie in an area that was already tested
            i = -1;
        }
        return point;
    }

    private (Vector2 Min, Vector2 Max) GetArea(SceneObject layer, float margin) =>
        (ToLayer(layer, Object.Rect.Min) - new Vector2(margin), ToLayer(layer, Object.Rect.Max) + new Vector2(margin));

    private Vector2 ToLayer(SceneObject layer, Vector2 local) =>
        layer.ToLocal(Object.ToWorld(new Vector3(local, 0))).AsVector2();
}
