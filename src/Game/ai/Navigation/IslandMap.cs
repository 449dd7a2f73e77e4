namespace Marchwyn.AI;

/// <summary>
/// What a bot knows of the island's rocks and shores: how far an army can walk straight on, and how it gets to a place that
/// lies behind something. Small armies fit where large ones don't.
/// </summary>
public sealed partial class IslandMap
{
    /// <summary>Armies may graze a rock, and slip past it.</summary>
    private const float Grazing = 1.5f;

    /// <summary>Whoever touches a rock is only held up by it when he runs at it more directly than this (a cosine).</summary>
    private const float HeadOn = 0.5f;

    private static IslandMap? latest;

    private readonly EnvironmentController arena;
    private readonly Vector2 half;
    private readonly (Vector3 Place, float Radius)[] rocks;

    private IslandMap(EnvironmentController arena)
    {
        this.arena = arena;
        half = arena.GetEnvironmentDimension() / 2;
        rocks =
        [
            .. arena
                .GetSceneObstacles()
                .Select(static thing => thing.Get<Obstacle>())
                .OfType<Obstacle>()
                .Select(static rock => (rock.GetPosition(), rock.GetRadius())),
        ];
        Measure();
    }

    /// <summary>Drawn when a bot first asks for it.</summary>
    public static IslandMap Current =>
        latest is { } map && map.arena == EnvironmentController.Instance
            ? map
            : latest = new(EnvironmentController.Instance);

    /// <summary>How far an army of this radius gets with this heading, at most as far as asked for.</summary>
    public float RoomAhead(Vector3 place, Vector3 heading, float reach, float radius)
    {
        reach = Math.Min(reach, Math.Min(ToShore(place.X, heading.X, half.X), ToShore(place.Z, heading.Z, half.Y)));
        foreach (var (rock, rockRadius) in rocks)
        {
            var way = rock - place;
            float ahead = Vector3.Dot(way, heading);
            float wide = rockRadius + radius - Grazing;
            float squared = way.LengthSquared();
            float aside = squared - ahead * ahead;
            if (ahead <= 0 || aside >= wide * wide)
                continue;
            if (squared > wide * wide)
                reach = Math.Min(reach, ahead - MathF.Sqrt(wide * wide - aside));
            else if (ahead * ahead > squared * HeadOn * HeadOn)
                return 0;
        }
        return Math.Max(0, reach);
    }

    /// <summary>An army of this radius can stand there.</summary>
    public bool HasRoomAt(Vector3 place, float radius)
    {
        foreach (var (rock, rockRadius) in rocks)
        {
            if (Vector3.Distance(rock, place) < rockRadius + radius - Grazing)
                return false;
        }
        return arena.ClampPointToEnvironment(place) == place;
    }

    private static float ToShore(float place, float heading, float half) =>
        heading == 0 ? float.PositiveInfinity : Math.Max(0, (MathF.CopySign(half, heading) - place) / heading);
}
