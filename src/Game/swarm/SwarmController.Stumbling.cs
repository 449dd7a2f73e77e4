namespace Marchwyn.SwarmLogic;

/// <summary>A trunk or a stone stops no army: the crowd parts before it and closes up behind it.</summary>
public sealed partial class SwarmController
{
    private const float SoldiersWidth = 0.9f;

    private readonly List<(Vector2 Place, float Radius)> stumblingBlocks = [];
    private Vector2 wayPast = Vector2.UnitX;

    /// <summary>Where a soldier of this place goes, so that he runs into nothing.</summary>
    public Vector2 StepAround(Vector2 place)
    {
        foreach (var (block, radius) in stumblingBlocks)
        {
            var way = place - block;
            float ahead = Vector2.Dot(way, wayPast) / (2 * radius);
            if (Math.Abs(ahead) >= 1)
                continue;
            // he begins to give way in time: most where the block is widest
            var aside = new Vector2(wayPast.Y, -wayPast.X);
            float room = Vector2.Dot(way, aside),
                wanted = radius * (1 - ahead * ahead) * (1 - ahead * ahead);
            if (Math.Abs(room) < wanted)
                place += aside * (MathF.CopySign(wanted, room) - room);
        }
        return place;
    }

    private void FindStumblingBlocks()
    {
        stumblingBlocks.Clear();
        if (!EnvironmentController.Instance.Exists())
            return;
        wayPast = Helpers.Vector3ToVector2(SwarmCenterGo.Forward);
        var here = Helpers.Vector3ToVector2(currentPosition);
        float reach = SwarmCenter.GetSwarmRadius() + StrayDistance;
        var obstacles = EnvironmentController.Instance.SmallObstacles;
        for (int i = 0; i < obstacles.Count; i++)
        {
            var place = Helpers.Vector3ToVector2(obstacles[i].GetPosition());
            float radius = obstacles[i].GetRadius() + SoldiersWidth;
            if (Vector2.DistanceSquared(place, here) < (reach + 2 * radius) * (reach + 2 * radius))
                stumblingBlocks.Add((place, radius));
        }
    }
}
