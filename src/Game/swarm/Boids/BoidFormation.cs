namespace Marchwyn.SwarmLogic;

/// <summary>How many boids depict a soldier count, and their offsets from the swarm's position.</summary>
internal sealed class BoidFormation(List<Boid> soldiers)
{
    /// <summary>No offset lies nearer to the centre; the boids on this circle are drawn inside it.</summary>
    private const float CenterRadius = 4;

    /// <summary>The number of random offsets tried; the one with the most space wins.</summary>
    private const int Candidates = 10;

    /// <summary>A placeholder offset that frees a boid's old slot until it gets a new one.</summary>
    private static readonly Vector3 Unassigned = new(float.MaxValue);

    /// <summary>The number of soldier boids for a count: more with every level, fewer at a lower quality.</summary>
    public static int GetVisibleCount(int boidCount)
    {
        var balancing = Balancing.Instance;
        var quality = OptionController.Instance.CurrentQuality;
        int level = SwarmStrength.GetSwarmStrength(boidCount);
        float qualityFactor =
            level == 0 || quality == Enums.Quality.High ? 1
            : quality == Enums.Quality.Medium ? 0.5f
            : 0.25f;
        float min = qualityFactor * balancing.VisibleStartBoids[level];
        if (level > 0 && quality == Enums.Quality.Low)
            min = Math.Max(min, balancing.MaxAdditionalVisibleBoids[0]);
        float max = min + qualityFactor * balancing.MaxAdditionalVisibleBoids[level];
        float levelStart = level == 0 ? 0 : balancing.MaxCollectableBoids[level - 1];
        float visible = Helpers.FXLinear(boidCount, levelStart, balancing.MaxCollectableBoids[level], min, max, false);
        return (int)Math.Clamp(visible, 0, max);
    }

    /// <summary>The hero starts on the rim, at the front.</summary>
    public static Vector3 GetHeroOffset(Vector3 direction, int boidCount) =>
        (direction.NormalizedOrZero() * GetRadius(boidCount)) with
        {
            Y = Boid.LowHeight,
        };

    /// <summary>A catapult rolls behind the swarm, at its left; dragon and golden goat walk in its centre.</summary>
    public static Vector3 GetSpecialOffset(Boid.BoidType type, int level)
    {
        float distance =
            type == Boid.BoidType.Catapult
                ? -Balancing.Instance.SwarmRadius[level] * Helpers.FXLinear(level, 0, 10, 0.8f, 0.45f, false)
                : 0;
        return new Vector3(distance, Boid.LowHeight, distance);
    }

    /// <summary>An offset for a soldier, evenly distributed over the disc of a swarm with this count.</summary>
    public Vector3 GetRandomOffset(int boidCount) =>
        Helpers.Vector2ToVector3(PickOffset(CenterRadius, GetRadius(boidCount))) with
        {
            Y = Boid.DefaultHeight,
        };

    public void AssignRandomOffset(Boid boid, int boidCount)
    {
        boid.CurrentLocalPosition = GetRandomOffset(boidCount);
        FillCenter(boid);
    }

    public void ClearOffsets()
    {
        foreach (var soldier in soldiers)
            soldier.CurrentLocalPosition = Unassigned;
    }

    /// <summary>
    /// Every third soldier moves into the gaps that losses have left, and so do all who stand outside the smaller ring.
    /// </summary>
    public void CloseRanks(int boidCount)
    {
        float radius = GetRadius(boidCount);
        for (int i = 0; i < soldiers.Count; i++)
        {
            if (i % 3 != 0 && soldiers[i].DrawnOffset.Length() <= radius)
                continue;
            soldiers[i].CurrentLocalPosition = Unassigned;
            AssignRandomOffset(soldiers[i], boidCount);
        }
    }

    /// <summary>Draws a boid next to the centre inside it: only the golden goat stands there, without soldiers.</summary>
    public void FillCenter(Boid boid)
    {
        if (Helpers.Vector3ToVector2(boid.CurrentLocalPosition).Length() <= CenterRadius + 0.01f)
            boid.DrawnOffset = PickOffset(0, CenterRadius);
    }

    private static float GetRadius(int boidCount) =>
        Balancing.Instance.SwarmRadius[SwarmStrength.GetSwarmStrength(boidCount)];

    private Vector2 PickOffset(float minDistance, float radius)
    {
        var (best, bestSpace) = (Vector2.Zero, -1f);
        for (int i = 0; i < Candidates; i++)
        {
            float angle = RandomNumbers.Shared.Value * MathF.Tau;
            var candidate = Helpers.PolarToCart(angle, MathF.Sqrt(RandomNumbers.Shared.Value) * radius);
            float space = SquaredDistanceToNearest(candidate, bestSpace);
            if (space > bestSpace)
                (best, bestSpace) = (candidate, space);
        }
        float distance = best.Length();
        return distance >= minDistance ? best
            : distance == 0 ? new Vector2(minDistance, 0)
            : best * (minDistance / distance);
    }

    /// <summary>The search ends early when the result can no longer exceed <paramref name="toBeat"/>.</summary>
    private float SquaredDistanceToNearest(Vector2 offset, float toBeat)
    {
        float nearest = float.MaxValue;
        for (int i = 0; i < soldiers.Count && nearest > toBeat; i++)
            nearest = Math.Min(nearest, Vector2.DistanceSquared(soldiers[i].DrawnOffset, offset));
        return nearest;
    }
}
