namespace Marchwyn.SwarmLogic;

/// <summary>Swarms and rocks are circles that may overlap by one unit, no more.</summary>
public sealed partial class SwarmController
{
    private const float Overlap = 1;

    // along a rock a swarm keeps at least this share of its speed, unless it runs into it closer to its middle than that
    private const float SlipSpeed = 0.7f;
    private const float HeadOn = 0.05f;

    // the swarms, goats and things of the island that it is kept out of
    public List<SwarmController> StayAwayFromThisSwarms { get; } = [];
    public List<TerrorGoat> StayAwayFromThisTerrorGoats { get; } = [];
    public List<Obstacle> StayAwayFromThisObstacles { get; } = [];

    /// <summary>Gives way to swarms that have at least as many soldiers, or the power star.</summary>
    private void KeepAwayFromSwarms()
    {
        if (StayAwayFromThisSwarms.Count == 0 || !ParentGroup.Exists())
            return;
        float radius = GetRadius();
        foreach (var other in StayAwayFromThisSwarms)
        {
            if (
                other.Exists()
                && other.Object.IsActive
                && (other.boidCount >= boidCount || other.CurrentSubSwarmState == SubSwarmState.PowerStar)
            )
                KeepAwayFrom(other.currentPosition, radius + other.GetRadius() - Overlap);
        }
    }

    private void KeepAwayFromObstacles()
    {
        if (StayAwayFromThisObstacles.Count == 0 || !ParentGroup.Exists())
            return;
        float radius = GetRadius();
        foreach (var obstacle in StayAwayFromThisObstacles)
        {
            if (!obstacle.Exists() || !KeepAwayFrom(obstacle.GetPosition(), radius + obstacle.GetRadius() - Overlap))
                continue;
            SlipPast(obstacle.GetPosition());
            ParentGroup.ReportObstacleCollision(this, obstacle);
        }
    }

    /// <summary>Whoever doesn't run straight into it gets around it without losing much time.</summary>
    private void SlipPast(Vector3 place)
    {
        var way = (currentPosition - place).NormalizedOrZero();
        var aside = new Vector3(way.Z, 0, -way.X);
        float share = Vector3.Dot(SwarmDirection, aside);
        if (newSwarmSpeed > 0 && Vector3.Dot(SwarmDirection, way) < 0 && Math.Abs(share) is > HeadOn and < SlipSpeed)
            currentPosition += aside * (newSwarmSpeed * (MathF.CopySign(SlipSpeed, share) - share));
    }

    /// <summary>Moves straight away from the place, out to this distance; false when it was far enough already.</summary>
    private bool KeepAwayFrom(Vector3 place, float distance)
    {
        var way = place - currentPosition;
        float squared = way.LengthSquared();
        if (squared >= distance * distance)
            return false;
        // two on the very same spot have to part somehow
        currentPosition -= (squared == 0 ? Vector3.UnitX : Vector3.Normalize(way)) * (distance - MathF.Sqrt(squared));
        return true;
    }
}
