namespace Marchwyn.SwarmLogic;

/// <summary>Whoever falls is thrown back by the blow, lies where he lands below those who still stand, and fades.</summary>
public sealed partial class Boid
{
    private const float LeastFlight = 0.45f;
    private const float MostFlight = 0.75f;
    private const float Gravity = 90;
    private const float ThrowSpeed = 13;

    // between shadows and everything that stands
    private const int OrderOfFallen = -10;
    private const float SecondsToFade = 0.4f;

    /// <summary>The eye goes to the living.</summary>
    private static readonly Color Pale = Color.Hex("#cfcada");

    private ShadowRenderer? shadow;
    private Vector2 throwSpeed;
    private float flightSeconds;
    private float sinceThrown;
    private bool hasFallen;

    public void KnockBack(Vector3 enemy)
    {
        var way = Ground(Object.Position - enemy);
        way = way == Vector2.Zero ? Vector2.UnitX : Vector2.Normalize(way);
        flightSeconds = RandomNumbers.Shared.Range(LeastFlight, MostFlight);
        throwSpeed = Helpers.PolarToCart(
            MathF.Atan2(way.Y, way.X) + RandomNumbers.Shared.Range(-0.5f, 0.5f),
            ThrowSpeed * RandomNumbers.Shared.Range(0.7f, 1.2f)
        );
        sinceThrown = 0;
        hasFallen = true;
        shadow ??= Object.Need<ShadowRenderer>();
        // he falls on his back, away from who struck him
        BoidSpriteRenderer.IsMirrored = way.X > 0;
    }

    private void Fall(float seconds)
    {
        if (!hasFallen)
            return;
        sinceThrown += seconds;
        if (sinceThrown < flightSeconds)
        {
            float height = Gravity / 2 * sinceThrown * (flightSeconds - sinceThrown);
            var place = Ground(Object.Position) + throwSpeed * seconds;
            Object.Position = new Vector3(place.X, Height + height, place.Y);
            shadow!.Drop = Height + height; // found when he was thrown
            return;
        }
        Object.Position = Object.Position with { Y = Height };
        shadow!.Drop = Height;
        shadow.Alpha = Math.Clamp((Balancing.Instance.DeathAnimationTimeToWait - sinceThrown) / SecondsToFade, 0, 1);
        BoidSpriteRenderer.Order = OrderOfFallen;
        BoidSpriteRenderer.Color = (ArmyColors.OnUnits(armyColor) * Pale).WithAlpha(shadow.Alpha);
    }

    /// <summary>He is needed again.</summary>
    private void StandUp()
    {
        if (!hasFallen)
            return;
        hasFallen = false;
        shadow!.Drop = Height;
        shadow.Alpha = 1;
        BoidSpriteRenderer.Order = 0;
        BoidSpriteRenderer.Color = ArmyColors.OnUnits(armyColor);
    }
}
