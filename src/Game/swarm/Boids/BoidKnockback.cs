namespace Marchwyn.SwarmLogic;

/// <summary>Throws a killed boid back; it lies below the living boids and vanishes in a puff.</summary>
internal sealed class BoidKnockback(SpriteRenderer sprite, ShadowRenderer shadow)
{
    private const float MinFlightSeconds = 0.45f;
    private const float MaxFlightSeconds = 0.75f;
    private const float Gravity = 90;
    private const float Speed = 13;
    private const float PuffSeconds = 0.3f;
    private const float PuffScale = 0.75f;

    /// <summary>Above the shadows and below everything that stands.</summary>
    private const int CorpseOrder = -10;

    private static readonly Color PuffColor = Color.Hex("#fbf0d3");

    private readonly Sprite? puff = World.Current.Sprites.Find("effects/puff-1");
    private Vector2 velocity;
    private float flightSeconds;
    private float elapsed;

    public bool IsActive { get; private set; }

    public void Start(Vector3 attacker)
    {
        var away = Helpers.Vector3ToVector2(sprite.Object.Position - attacker);
        away = away == Vector2.Zero ? Vector2.UnitX : Vector2.Normalize(away);
        flightSeconds = RandomNumbers.Shared.Range(MinFlightSeconds, MaxFlightSeconds);
        velocity = Helpers.PolarToCart(
            MathF.Atan2(away.Y, away.X) + RandomNumbers.Shared.Range(-0.5f, 0.5f),
            Speed * RandomNumbers.Shared.Range(0.7f, 1.2f)
        );
        elapsed = 0;
        IsActive = true;
        // it falls on its back, so it faces the attacker
        sprite.IsMirrored = away.X > 0;
    }

    /// <summary>Advances one frame, after the boid's animation; the height is that of the living boid.</summary>
    public void Update(float seconds, float standingHeight)
    {
        var body = sprite.Object;
        elapsed += seconds;
        if (elapsed < flightSeconds)
        {
            float height = standingHeight + Gravity / 2 * elapsed * (flightSeconds - elapsed);
            body.Position = (body.Position + Helpers.Vector2ToVector3(velocity * seconds)) with { Y = height };
            shadow.GroundDistance = height;
            return;
        }
        body.Position = body.Position with { Y = standingHeight };
        shadow.GroundDistance = standingHeight;
        sprite.Order = CorpseOrder;
        float vanished = 1 - (Balancing.Instance.DeathAnimationTimeToWait - elapsed) / PuffSeconds;
        if (vanished <= 0)
            return;
        shadow.Alpha = 0;
        sprite.Sprite = puff;
        sprite.Color = PuffColor.WithAlpha(Math.Clamp(2 - 2 * vanished, 0, 1));
        body.LocalScale = new Vector3(PuffScale * MathF.Sqrt(vanished));
    }

    /// <summary>Restores the look of a living boid.</summary>
    public void Stop(float standingHeight)
    {
        IsActive = false;
        (velocity, flightSeconds, elapsed) = (Vector2.Zero, 0, 0);
        shadow.GroundDistance = standingHeight;
        shadow.Alpha = 1;
        sprite.Object.LocalScale = Vector3.One;
        sprite.Order = 0;
    }
}
