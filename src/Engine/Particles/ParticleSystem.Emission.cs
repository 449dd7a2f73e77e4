/*
 * Decides in each frame how many particles to spawn, and fills in their starting state. Emit
 * updates the emitter's motion, advances the clock and, once the delay is over, calls EmitBurst at
 * the start of a round and EmitContinuous for the steady rate. Both end in Spawn, which appends to
 * the particle array and raises liveCount. The clock, the fraction of a particle still owed and
 * the origin carry over between frames, and PlaySelf resets them.
 */
namespace Marchwyn.Engine.Particles;

using System.Numerics;
using Marchwyn.Engine.Data;

public sealed partial class ParticleSystem
{
    private const int MaxParticles = 1000;

    private static RandomNumbers Random => RandomNumbers.Cosmetic;

    private double elapsed;
    private float emissionRemainder;
    private Vector3 origin;
    private Vector3 lastOrigin;

    /// <summary>
    /// Measured in the plane in which the particles move, so that Spawn can add it to their
    /// velocity directly.
    /// </summary>
    private Vector3 emitterVelocity;

    private bool MovesOverGround => IsOnGround || IsFlat;

    private void Emit(float seconds)
    {
        // Must run even when nothing is emitted; otherwise the first spawns after the delay would
        // be strewn along the whole path travelled since.
        TrackEmitter(seconds);
        double before = elapsed - Delay;
        elapsed += seconds;
        double now = elapsed - Delay;
        if (now <= 0 || !CanEmit || Sprites.Count == 0)
            return;
        bool isFirst = before <= 0;
        // Whole rounds are counted by division: with Seconds = 2, a step from 1.9 to 2.1 raises
        // the count from 0 to 1. A frame that spans several rounds still bursts once.
        if (isFirst || (IsLooping && Seconds > 0 && (int)(now / Seconds) > (int)(before / Seconds)))
            EmitBurst();
        // In the first frame only the time after the delay counts. With Seconds = 0 a system that
        // doesn't loop stops here, since now is above 0.
        if (Rate > 0 && (IsLooping || now <= Seconds))
            EmitContinuous(isFirst ? (float)now : seconds);
    }

    private void TrackEmitter(float seconds)
    {
        lastOrigin = origin;
        origin = Object.Position;
        emitterVelocity = seconds > 0 ? (origin - lastOrigin) / seconds : Vector3.Zero;
        // On the plane that faces the camera, depth and height both show as vertical movement: (0,
        // 0, 10) becomes (0, 7.07, 0).
        if (!MovesOverGround)
            emitterVelocity = new Vector3(
                emitterVelocity.X,
                (emitterVelocity.Y + emitterVelocity.Z) * TiltProjection,
                0
            );
    }

    private void EmitBurst()
    {
        int count = ScalesCount ? (int)MathF.Round(Burst * Object.Scale.X) : Burst;
        // Even offsets are the centres of equal slots: a count of 4 gives -0.75, -0.25, 0.25 and
        // 0.75. With a spread of 180 the first and last therefore don't coincide.
        for (int i = 0; i < count; i++)
            Spawn(IsEvenlySpread ? (2 * i + 1f) / count - 1 : Random.Range(-1f, 1f), origin, 0);
    }

    /// <summary>Spreads spawns over the path and time since the last frame, so that trails don't clump.</summary>
    private void EmitContinuous(float seconds)
    {
        float spawnCount = Rate * (ScalesCount ? Object.Scale.X : 1) * seconds;
        if (spawnCount <= 0)
            return;
        // The point in the frame, from 0 to 1, at which the next particle falls due; it needs the
        // remainder from before this frame. With a remainder of 0.5 and a spawnCount of 2,
        // particles appear at 0.25 and 0.75, and 0.5 is left over.
        float fraction = (1 - emissionRemainder) / spawnCount;
        for (emissionRemainder += spawnCount; emissionRemainder >= 1; emissionRemainder--, fraction += 1 / spawnCount)
            Spawn(Random.Range(-1f, 1f), Vector3.Lerp(lastOrigin, origin, fraction), (1 - fraction) * seconds);
    }

    /// <param name="spreadOffset">The position within the spread, from -1 to 1.</param>
    /// <param name="position">The emitter's position at the time of the spawn.</param>
    /// <param name="age">How long ago that was, in seconds.</param>
    private void Spawn(float spreadOffset, Vector3 position, float age)
    {
        float life = Math.Max(0.01f, Life.Sample(Random));
        // After a long frame, a particle can be older than its lifetime before it is first drawn.
        if (liveCount == MaxParticles || age >= life)
            return;
        if (liveCount == particles.Length)
            Array.Resize(ref particles, Math.Max(EstimateCapacity(), liveCount * 2));
        float yaw = MovesOverGround ? Yaw() : 0;
        float heading = Direction + spreadOffset * Spread + yaw;
        var (sine, cosine) = MathF.SinCos(heading * RadiansPerDegree);
        var outwards = MovesOverGround ? new Vector3(sine, 0, cosine) : new Vector3(sine, cosine, 0);
        float scale = IsScaledAtSpawn ? Object.Scale.X : 1,
            size = ScalesCount ? 1 : scale;
        var velocity =
            (outwards * Speed.Sample(Random) + Drift + new Vector3(0, Lift.Sample(Random), 0)) * size
            + emitterVelocity * InheritedVelocity;
        // Taken after the resize, because a reference into the old array would write to a
        // discarded copy.
        ref var particle = ref particles[liveCount++];
        particle = new Particle
        {
            Origin = position,
            Offset = outwards * (PickRadius() * scale) + velocity * age,
            Velocity = velocity,
            Age = age,
            Lifetime = life,
            Size = Size.Sample(Random) * size,
            Angle =
                Angle.Sample(Random)
                + (
                    AlignsToVelocity ? heading
                    : IsFlat ? yaw
                    : 0
                ),
            Spin = Spin.Sample(Random),
            SpriteIndex = Random.Range(0, Sprites.Count),
        };
        // Simulate has already run in this frame, so the angle must be set here. A particle that
        // is almost at rest keeps the heading set above.
        if (AlignsToVelocity)
            AlignToVelocity(ref particle);
    }

    /// <summary>Estimates the peak particle count, so that the array is allocated only once.</summary>
    private int EstimateCapacity()
    {
        // An upper bound on the bursts alive together: a Life.Max of 3 with Seconds = 2 gives 2 +
        // 1 = 3.
        float bursts = IsLooping && Seconds > 0 ? MathF.Ceiling(Life.Max / Seconds) + 1 : 1;
        float stream = Rate * (IsLooping ? Life.Max : Math.Min(Life.Max, Seconds));
        return (int)((Burst * bursts + stream) * (ScalesCount ? Object.Scale.X : 1)) + 2;
    }

    /// <summary>Uniform over the circle's area, not denser at its centre.</summary>
    private float PickRadius() =>
        Radius.Max == 0 ? 0 : MathF.Sqrt(float.Lerp(Radius.Min * Radius.Min, Radius.Max * Radius.Max, Random.Value));

    /// <summary>The object's rotation about the vertical axis, regardless of its tilt.</summary>
    private float Yaw()
    {
        var right = Object.Right;
        return MathF.Atan2(-right.Z, right.X) / RadiansPerDegree;
    }
}
