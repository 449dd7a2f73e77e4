namespace Marchwyn.SwarmLogic;

/// <summary>A trunk or a stone stops no army: the crowd parts around it.</summary>
public sealed partial class SwarmController
{
    private const float SoldiersWidth = 0.9f;

    private readonly List<(Vector2 Place, float Radius)> stumblingBlocks = [];

    /// <summary>The nearest place on the ground where a soldier doesn't stand in anything.</summary>
    public Vector2 StepAround(Vector2 place)
    {
        foreach (var (block, radius) in stumblingBlocks)
        {
            var way = place - block;
            float squared = way.LengthSquared();
            if (squared < radius * radius && squared > 0)
                return block + way * (radius / MathF.Sqrt(squared));
        }
        return place;
    }

    private void FindStumblingBlocks()
    {
        stumblingBlocks.Clear();
        if (!EnvironmentController.Instance.Exists())
            return;
        var here = Helpers.Vector3ToVector2(currentPosition);
        float reach = SwarmCenter.GetSwarmRadius() + StrayDistance;
        var obstacles = EnvironmentController.Instance.SmallObstacles;
        for (int i = 0; i < obstacles.Count; i++)
        {
            var place = Helpers.Vector3ToVector2(obstacles[i].GetPosition());
            float radius = obstacles[i].GetRadius() + SoldiersWidth;
            if (Vector2.DistanceSquared(place, here) < (reach + radius) * (reach + radius))
                stumblingBlocks.Add((place, radius));
        }
    }
}
