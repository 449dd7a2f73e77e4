/*
 * Advances a particle effect by one frame: Fly ages and moves the live particles, Emit adds new
 * ones through Bear, and Done is called once when nothing is alive any more. Live particles fill
 * the first slots of the array, up to alive. Bear appends there and Fly closes gaps with the last
 * particle, so their order changes.
 */
namespace Marchwyn.Engine;

using System.Numerics;

public sealed partial class ParticleSystem
{
    private const int Most = 1000;

    void IAnimated.Advance(float seconds)
    {
        if (!IsPlaying || IsPaused)
            return;
        Fly(seconds);
        Emit(seconds);
        if (hasToldDone || Done is null || IsAlive)
            return;
        // Set before the call, so that a handler that throws or leads back here isn't called
        // twice.
        hasToldDone = true;
        Done();
    }

    private void Fly(float seconds)
    {
        // The limit at 0 keeps a long frame from reversing the movement: a drag of 20 over 0.1
        // seconds would give -1.
        float kept = Math.Max(0, 1 - Drag * seconds);
        for (int i = 0; i < alive; i++)
        {
            ref var particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
            {
                particle = particles[--alive];
                // The particle moved into this slot hasn't been aged yet, so the same index is
                // visited again.
                i--;
                continue;
            }
            particle.Velocity = particle.Velocity * kept - new Vector3(0, Gravity * seconds, 0);
            particle.Place += particle.Velocity * seconds;
            particle.Angle += particle.Spin * seconds;
        }
    }

    private void Emit(float seconds)
    {
        float before = elapsed - Delay;
        elapsed += seconds;
        float now = elapsed - Delay;
        if (!IsEmitting || now < 0 || Sprites.Count == 0)
            return;
        bool isNewRound = before <= 0 || (IsLooping && Seconds > 0 && (int)(now / Seconds) > (int)(before / Seconds));
        if (isNewRound && (before <= 0 && now > 0 || IsLooping))
            for (int i = 0; i < Burst; i++)
                Bear();
        if (!IsLooping && now > Seconds)
            return;
        // Fractions carry over to the next frame: a rate of 30 over 0.05 seconds adds 1.5, so one
        // particle is born and 0.5 stays owed.
        owed += Rate * seconds;
        for (; owed >= 1; owed--)
            Bear();
    }

    private void Bear()
    {
        if (alive == Most)
            return;
        // The minimum of 16 lets an empty array grow, which doubling alone can't do.
        if (alive == particles.Length)
            Array.Resize(ref particles, Math.Max(16, alive * 2));
        var outwards = PickDirection();
        // The square root makes up for the larger area of the outer rings: a value of 0.25 lands
        // at half the radius, which encloses a quarter of the area.
        var place = outwards * (Radius * MathF.Sqrt(Chance.Value));
        var velocity = outwards * Speed.Pick(Chance);
        particles[alive++] = new Particle
        {
            Place = IsLeftBehind ? Object.ToWorld(place) : place,
            Velocity = IsLeftBehind ? velocity * Object.Scale : velocity,
            Life = Math.Max(0.01f, Life.Pick(Chance)),
            Size = Size.Pick(Chance),
            Angle = Angle.Pick(Chance),
            Spin = Spin.Pick(Chance),
            Picture = Chance.Range(0, Sprites.Count),
        };
    }

    /// <summary>A direction within the spread, on the ground or on the plane that faces the camera.</summary>
    private Vector3 PickDirection()
    {
        float miss = Chance.Range(-Spread, Spread) * MathF.PI / 180;
        var (sine, cosine) = MathF.SinCos(miss);
        if (IsFlat)
            return new Vector3(Direction.X * cosine - Direction.Z * sine, 0, Direction.X * sine + Direction.Z * cosine);
        return new Vector3(Direction.X * cosine - Direction.Y * sine, Direction.X * sine + Direction.Y * cosine, Direction.Z);
    }
}
