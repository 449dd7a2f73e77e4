namespace Marchwyn.Engine.Particles;

using System.Numerics;
using Marchwyn.Engine.Data;

public sealed partial class ParticleSystem
{
    private const int Most = 1000;

    private static RandomNumbers Chance => RandomNumbers.Looks;

    private float elapsed;
    private float owed;
    private Vector3 origin;
    private Vector3 lastOrigin;

    private Vector3 motion;

    private bool IsOverGround => IsOnGround || IsFlat;

    private void Emit(float seconds)
    {
        Follow(seconds);
        float before = elapsed - Delay;
        elapsed += seconds;
        float now = elapsed - Delay;
        if (now <= 0 || !MayEmit || Sprites.Count == 0)
            return;
        bool isFirst = before <= 0;
        if (isFirst || (IsLooping && Seconds > 0 && (int)(now / Seconds) > (int)(before / Seconds)))
            BearBurst();
        if (Rate > 0 && (IsLooping || now <= Seconds))
            BearStream(isFirst ? now : seconds);
    }

    private void Follow(float seconds)
    {
        lastOrigin = origin;
        origin = Object.Position;
        motion = seconds > 0 ? (origin - lastOrigin) / seconds : Vector3.Zero;
        if (!IsOverGround)
            motion = new Vector3(motion.X, (motion.Y + motion.Z) * Slope, 0);
    }

    private void BearBurst()
    {
        int count = GrowsInNumber ? (int)MathF.Round(Burst * Object.Scale.X) : Burst;
        for (int i = 0; i < count; i++)
            Bear(IsEven ? (2 * i + 1f) / count - 1 : Chance.Range(-1f, 1f), origin, 0);
    }

    /// <summary>Spreads spawns over the path and time since the last frame, so that trails don't clump.</summary>
    private void BearStream(float seconds)
    {
        float born = Rate * (GrowsInNumber ? Object.Scale.X : 1) * seconds;
        if (born <= 0)
            return;
        float share = (1 - owed) / born;
        for (owed += born; owed >= 1; owed--, share += 1 / born)
            Bear(Chance.Range(-1f, 1f), Vector3.Lerp(lastOrigin, origin, share), (1 - share) * seconds);
    }

    /// <param name="miss">The position within the spread, from -1 to 1.</param>
    /// <param name="place">The emitter's position at the time of the spawn.</param>
    /// <param name="age">How long ago that was, in seconds.</param>
    private void Bear(float miss, Vector3 place, float age)
    {
        float life = Math.Max(0.01f, Life.Pick(Chance));
        if (alive == Most || age >= life)
            return;
        if (alive == particles.Length)
            Array.Resize(ref particles, Math.Max(ExpectedCount(), alive * 2));
        float yaw = IsOverGround ? Yaw() : 0;
        float heading = Direction + miss * Spread + yaw;
        var (sine, cosine) = MathF.SinCos(heading * Degree);
        var outwards = IsOverGround ? new Vector3(sine, 0, cosine) : new Vector3(sine, cosine, 0);
        float scale = IsScaledAtBirth ? Object.Scale.X : 1,
            size = GrowsInNumber ? 1 : scale;
        var velocity =
            (outwards * Speed.Pick(Chance) + Drift + new Vector3(0, Lift.Pick(Chance), 0)) * size + motion * Carry;
        ref var particle = ref particles[alive++];
        particle = new Particle
        {
            Origin = place,
            Offset = outwards * (PickRadius() * scale) + velocity * age,
            Velocity = velocity,
            Age = age,
            Life = life,
            Size = Size.Pick(Chance) * size,
            Angle =
                Angle.Pick(Chance)
                + (
                    PointsAhead ? heading
                    : IsFlat ? yaw
                    : 0
                ),
            Spin = Spin.Pick(Chance),
            Picture = Chance.Range(0, Sprites.Count),
        };
        if (PointsAhead)
            Aim(ref particle);
    }

    /// <summary>Estimates the peak particle count, so that the array is allocated only once.</summary>
    private int ExpectedCount()
    {
        float bursts = IsLooping && Seconds > 0 ? MathF.Ceiling(Life.Max / Seconds) + 1 : 1;
        float stream = Rate * (IsLooping ? Life.Max : Math.Min(Life.Max, Seconds));
        return (int)((Burst * bursts + stream) * (GrowsInNumber ? Object.Scale.X : 1)) + 2;
    }

    /// <summary>Uniform over the circle's area, not denser at its centre.</summary>
    private float PickRadius() =>
        Radius.Max == 0 ? 0 : MathF.Sqrt(float.Lerp(Radius.Min * Radius.Min, Radius.Max * Radius.Max, Chance.Value));

    /// <summary>The object's rotation about the vertical axis, regardless of its tilt.</summary>
    private float Yaw()
    {
        var right = Object.Right;
        return MathF.Atan2(-right.Z, right.X) / Degree;
    }
}
