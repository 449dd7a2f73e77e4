/*
 * Runs the frame step of the particles: Advance moves the existing ones, spawns new ones and then
 * checks whether the effect is over. Simulate updates the first liveCount slots of the array in
 * place and fills the slot of a dead particle with the last live one, so their order isn't stable.
 * Offset is relative to the particle's Origin, which makes that point the centre of the swirl.
 */
namespace Marchwyn.Engine.Particles;

using System.Numerics;
using Marchwyn.Engine.Animation;

public sealed partial class ParticleSystem
{
    private const float RadiansPerDegree = MathF.PI / 180;

    /// <summary>The on-screen length of a unit along y or z, for a camera that looks down at 45 degrees.</summary>
    private const float TiltProjection = 0.7071f;

    private Particle[] particles = [];
    private int liveCount;

    void IAnimated.Advance(float seconds)
    {
        if (!IsPlaying || IsPaused)
            return;
        // Runs before Emit, since Spawn already moves new particles by their age; the other order
        // would count that time twice.
        if (liveCount > 0)
            Simulate(seconds);
        Emit(seconds);
        RaiseDoneIfFinished();
    }

    private void Simulate(float seconds)
    {
        // The exponential makes damping independent of the frame rate: two steps of 0.1 seconds
        // slow a particle as much as one of 0.2.
        float dragFactor = Drag == 0 ? 1 : MathF.Exp(-Drag * seconds);
        var gravityStep = new Vector3(0, Gravity * seconds * (IsInWorldSpace && !ScalesCount ? Object.Scale.X : 1), 0);
        var (sine, cosine) = MathF.SinCos(Swirl * RadiansPerDegree * seconds);
        for (int i = 0; i < liveCount; i++)
        {
            ref var particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Lifetime)
            {
                particle = particles[--liveCount];
                // Visits this slot again, for the particle just moved into it.
                i--;
                continue;
            }
            particle.Velocity = particle.Velocity * dragFactor - gravityStep;
            particle.Offset += particle.Velocity * seconds;
            particle.Angle += particle.Spin * seconds;
            if (Swirl != 0)
            {
                // Offset and velocity turn by the same angle, so that the path bends as a whole.
                // Aligning comes later, to use the turned velocity.
                particle.Offset = Rotate(particle.Offset, sine, cosine);
                particle.Velocity = Rotate(particle.Velocity, sine, cosine);
            }
            if (AlignsToVelocity)
                AlignToVelocity(ref particle);
            // Only falling particles hit the ground, so one that is already on its way up isn't
            // reflected back down.
            if (Bounce is { } bounce && particle.Velocity.Y < 0 && particle.Offset.Y < GetGroundOffset(particle))
                HitGround(ref particle, bounce);
        }
    }

    private Vector3 Rotate(Vector3 vector, float sine, float cosine) =>
        MovesOverGround
            ? vector with
            {
                X = vector.X * cosine + vector.Z * sine,
                Z = vector.Z * cosine - vector.X * sine,
            }
            : vector with
            {
                X = vector.X * cosine + vector.Y * sine,
                Y = vector.Y * cosine - vector.X * sine,
            };

    /// <summary>Rotates the sprite to its on-screen direction of travel.</summary>
    private void AlignToVelocity(ref Particle particle)
    {
        var velocity = particle.Velocity;
        float upwards =
            IsFlat ? velocity.Z
            : IsOnGround ? (velocity.Y + velocity.Z) * TiltProjection
            : velocity.Y;
        // Below a speed of 0.1 the direction means little, so the last angle stays. Straight up
        // gives 0 and right gives 90.
        if (velocity.LengthSquared() > 0.01f)
            particle.Angle = MathF.Atan2(velocity.X, upwards) / RadiansPerDegree;
    }

    // among widgets the ground is where the particle started
    private float GetGroundOffset(in Particle particle) => IsAmongWidgets ? 0 : -particle.Origin.Y;

    private void HitGround(ref Particle particle, float bounce)
    {
        particle.Offset.Y = GetGroundOffset(particle);
        // With a bounce of 0.5, (4, -6, 0) becomes (2, 3, 0). Zero is a separate case because the
        // particle would otherwise keep sliding at half its sideways speed.
        particle.Velocity *= bounce == 0 ? Vector3.Zero : new Vector3(0.5f, -bounce, 0.5f);
        particle.Spin *= bounce;
    }
}
