namespace Marchwyn.Engine.Particles;

using System.Numerics;
using Marchwyn.Engine.Animation;

public sealed partial class ParticleSystem
{
    private const float Degree = MathF.PI / 180;

    /// <summary>The on-screen length of a unit along y or z, for a camera that looks down at 45 degrees.</summary>
    private const float Slope = 0.7071f;

    private Particle[] particles = [];
    private int alive;

    void IAnimated.Advance(float seconds)
    {
        if (!IsPlaying || IsPaused)
            return;
        if (alive > 0)
            Fly(seconds);
        Emit(seconds);
        TellWhenDone();
    }

    private void Fly(float seconds)
    {
        float kept = Drag == 0 ? 1 : MathF.Exp(-Drag * seconds);
        var fall = new Vector3(0, Gravity * seconds * (IsLeftBehind && !GrowsInNumber ? Object.Scale.X : 1), 0);
        var (sine, cosine) = MathF.SinCos(Swirl * Degree * seconds);
        for (int i = 0; i < alive; i++)
        {
            ref var particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
            {
                particle = particles[--alive];
                i--;
                continue;
            }
            particle.Velocity = particle.Velocity * kept - fall;
            particle.Offset += particle.Velocity * seconds;
            particle.Angle += particle.Spin * seconds;
            if (Swirl != 0)
            {
                particle.Offset = Circle(particle.Offset, sine, cosine);
                particle.Velocity = Circle(particle.Velocity, sine, cosine);
            }
            if (PointsAhead)
                Aim(ref particle);
            if (Bounce is { } bounce && particle.Velocity.Y < 0 && particle.Origin.Y + particle.Offset.Y < 0)
                Land(ref particle, bounce);
        }
    }

    private Vector3 Circle(Vector3 way, float sine, float cosine) =>
        IsOverGround
            ? way with
            {
                X = way.X * cosine + way.Z * sine,
                Z = way.Z * cosine - way.X * sine,
            }
            : way with
            {
                X = way.X * cosine + way.Y * sine,
                Y = way.Y * cosine - way.X * sine,
            };

    /// <summary>Rotates the sprite to its on-screen direction of travel.</summary>
    private void Aim(ref Particle particle)
    {
        var flight = particle.Velocity;
        float upwards =
            IsFlat ? flight.Z
            : IsOnGround ? (flight.Y + flight.Z) * Slope
            : flight.Y;
        if (flight.LengthSquared() > 0.01f)
            particle.Angle = MathF.Atan2(flight.X, upwards) / Degree;
    }

    private static void Land(ref Particle particle, float bounce)
    {
        particle.Offset.Y = -particle.Origin.Y;
        particle.Velocity *= bounce == 0 ? Vector3.Zero : new Vector3(0.5f, -bounce, 0.5f);
        particle.Spin *= bounce;
    }
}
