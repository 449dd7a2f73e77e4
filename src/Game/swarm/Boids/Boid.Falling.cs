namespace Marchwyn.SwarmLogic;

/// <summary>Whoever falls is thrown back by the blow and lies where he lands.</summary>
public sealed partial class Boid
{
    private const float LeastFlight = 0.45f;
    private const float MostFlight = 0.75f;
    private const float Gravity = 90;
    private const float ThrowSpeed = 13;

    private ShadowRenderer? shadow;
    private Vector2 throwSpeed;
    private float flightSeconds;
    private float sinceThrown;

    private bool IsFlying => sinceThrown < flightSeconds;

    public void ThrowBack(Vector3 enemy)
    {
        var way = Ground(Object.Position - enemy);
        way = way == Vector2.Zero ? Vector2.UnitX : Vector2.Normalize(way);
        flightSeconds = RandomNumbers.Shared.Range(LeastFlight, MostFlight);
        throwSpeed = Helpers.PolarToCart(MathF.Atan2(way.Y, way.X) + RandomNumbers.Shared.Range(-0.5f, 0.5f), ThrowSpeed * RandomNumbers.Shared.Range(0.7f, 1.2f));
        sinceThrown = 0;
        // he falls on his back, away from who struck him
        BoidSpriteRenderer.IsMirrored = way.X > 0;
    }

    private void Fly(float seconds)
    {
        if (!IsFlying)
            return;
        sinceThrown += seconds;
        float height = IsFlying ? Gravity / 2 * sinceThrown * (flightSeconds - sinceThrown) : 0;
        var place = Ground(Object.Position) + throwSpeed * seconds;
        Object.Position = new Vector3(place.X, Height + height, place.Y);
        shadow ??= Object.Need<ShadowRenderer>();
        shadow.Drop = Height + height;
    }

    private void Land()
    {
        if (shadow.Exists())
            shadow.Drop = Height;
        flightSeconds = 0;
    }
}
