namespace Marchwyn.SwarmLogic;

/// <summary>
/// What the boids of one swarm steer by: the velocity to keep up with, the room left for hero and dragon, and the trunks
/// and stones that the formation parts around. It is purely visual.
/// </summary>
internal sealed class BoidSteering
{
    /// <summary>An order spreads through the swarm: the front reacts at once, the rear after this time.</summary>
    private const float MaxReactionSeconds = 0.16f;

    /// <summary>The room is in front of him, as seen from the camera, where soldiers would hide him.</summary>
    private static readonly Vector2 RoomBeforeHero = new(0, -1.8f);
    private static readonly Vector2 HeroRoomSize = new(3);

    // in a small army the room is as large as their pictures: a soldier behind one is hidden as well
    private const float TightRadius = 5;
    private const float LooseRadius = 12;
    private static readonly Vector2 RoomAroundHero = new(0, 1);
    private static readonly Vector2 HeroPictureSize = new(4, 6);

    /// <summary>
    /// Soldiers in front of the dragon hide only its feet; without them its army would have a hole there.
    /// </summary>
    private static readonly Vector2 RoomBehindDragon = new(0, 2);
    private static readonly Vector2 DragonPictureSize = new(3.5f, 4);

    private const float SoldierRadius = 0.9f;

    private readonly List<(Vector2 Position, float Radius)> nearbyObstacles = [];
    private readonly BoidClearance hero = new();
    private readonly BoidClearance dragon = new();
    private Vector2 forward = Vector2.UnitX;
    private Vector2 velocityBeforeOrder;
    private float orderTime = float.MinValue;

    /// <summary>The swarm's drawn velocity on the ground, in units a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>The boids react to an order without waiting for the next fixed step.</summary>
    public void StartOrder(Vector2 velocity)
    {
        velocityBeforeOrder = Velocity;
        orderTime = Time.Now;
        Velocity = velocity;
    }

    /// <summary>The velocity that a boid at this offset in the swarm keeps up with.</summary>
    public Vector2 GetVelocityAt(Vector2 offset, SwarmController swarm)
    {
        float elapsed = Time.Now - orderTime;
        if (elapsed >= MaxReactionSeconds)
            return Velocity;
        float ahead =
            Vector2.Dot(offset, Helpers.Vector3ToVector2(swarm.SwarmDirection)) / swarm.SwarmCenter.GetSwarmRadius();
        return elapsed < MaxReactionSeconds * (1 - ahead) / 2 ? velocityBeforeOrder : Velocity;
    }

    /// <summary>Once a fixed step, with the offsets of the hero and the dragon if the swarm has them.</summary>
    public void TrackLargeUnits(Vector2? heroOffset, Vector2? dragonOffset, float radius)
    {
        // in a small army they would hide most soldiers, in a large one it is enough that nobody hides the hero
        float crowding = Math.Clamp((LooseRadius - radius) / (LooseRadius - TightRadius), 0, 1);
        hero.Track(
            heroOffset,
            Vector2.Lerp(RoomBeforeHero, RoomAroundHero, crowding),
            Vector2.Lerp(HeroRoomSize, HeroPictureSize, crowding)
        );
        dragon.Track(dragonOffset, RoomBehindDragon, DragonPictureSize * crowding);
    }

    /// <summary>A soldier's offset, moved away from the hero and the dragon.</summary>
    public Vector2 AvoidLargeUnits(Vector2 offset) => dragon.Avoid(hero.Avoid(offset));

    /// <summary>Once a fixed step: collects the small obstacles that a boid within this reach could touch.</summary>
    public void FindObstacles(Vector3 center, Vector3 heading, float reach)
    {
        nearbyObstacles.Clear();

        forward = Helpers.Vector3ToVector2(heading);
        var obstacles = EnvironmentController.Instance.SmallObstacles;
        for (int i = 0; i < obstacles.Count; i++)
        {
            var position = obstacles[i].GetPosition();
            float radius = obstacles[i].GetRadius() + SoldierRadius;
            if (Helpers.In2dCircle(position, center, reach + 2 * radius))
                nearbyObstacles.Add((Helpers.Vector3ToVector2(position), radius));
        }
    }

    /// <summary>A boid's position on the ground, moved sideways past the obstacles.</summary>
    public Vector2 AvoidObstacles(Vector2 position)
    {
        var right = new Vector2(forward.Y, -forward.X);
        foreach (var (center, radius) in nearbyObstacles)
        {
            var fromCenter = position - center;
            float gap = Vector2.Dot(fromCenter, right);
            if (Math.Abs(gap) >= radius)
                continue;
            float ahead = Vector2.Dot(fromCenter, forward) / (2 * radius);
            if (Math.Abs(ahead) >= 1)
                continue;
            // the detour begins well before the obstacle and is widest beside it
            float minGap = radius * (1 - ahead * ahead) * (1 - ahead * ahead);
            if (Math.Abs(gap) < minGap)
                position += right * (MathF.CopySign(minGap, gap) - gap);
        }
        return position;
    }
}
