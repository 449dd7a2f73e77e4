namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;

/// <summary>The key poses of one part in one animation, and the curve between them.</summary>
public sealed class PoseTrack
{
    private readonly float[] times;
    private readonly PartPose[] poses;
    private readonly float loopLength,
        speed;
    private readonly bool hasEndKey;

    /// <param name="loopLength">
    /// The loop's length in frames, or 0 if the track doesn't loop. A key at exactly this time gives the pose just
    /// before the track jumps back to the first key, for endless rotation or rising.
    /// </param>
    /// <param name="speed">Track frames per animation frame.</param>
    public PoseTrack(IReadOnlyList<(float At, PartPose Pose)> keys, float loopLength, float speed = 1)
    {
        times = keys.Select(key => key.At).ToArray();
        poses = keys.Select(key => key.Pose).ToArray();
        this.speed = speed;
        hasEndKey = loopLength > 0 && times[^1] >= loopLength;
        this.loopLength = loopLength;
    }

    public PartPose Evaluate(float frame)
    {
        if (loopLength > 0)
            frame = frame * speed % loopLength;
        int key = Array.FindLastIndex(times, time => time <= frame);
        if (loopLength == 0 && (key < 0 || key == times.Length - 1))
            return poses[Math.Max(key, 0)];

        float start = Time(key),
            length = Time(key + 1) - start;
        float fraction = (frame - start) / length;
        float Curve(Func<PartPose, float> value) => Hermite(key, fraction, length, value);

        // visibility and order aren't interpolated: they hold until the next key
        return Pose(key) with
        {
            Rotation = Curve(pose => pose.Rotation),
            Offset = new Vector2(Curve(pose => pose.Offset.X), Curve(pose => pose.Offset.Y)),
            Scale = new Vector2(Curve(pose => pose.Scale.X), Curve(pose => pose.Scale.Y)),
        };
    }

    // a monotone cubic never overshoots the keys, so feet stay on the ground
    private float Hermite(int key, float t, float length, Func<PartPose, float> value)
    {
        float from = value(Pose(key)),
            to = value(Pose(key + 1));
        float m0 = Slope(key, value) * length,
            m1 = Slope(key + 1, value) * length;
        float t2 = t * t,
            t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * from + (t3 - 2 * t2 + t) * m0 + (3 * t2 - 2 * t3) * to + (t3 - t2) * m1;
    }

    private float Slope(int key, Func<PartPose, float> value)
    {
        if (hasEndKey && key <= 0)
            return (value(Pose(1)) - value(Pose(0))) / (Time(1) - Time(0));
        if (hasEndKey && key >= times.Length - 1)
            return Slope(key - 1, value);
        if (loopLength == 0 && (key <= 0 || key >= times.Length - 1))
            return 0;

        float before = (value(Pose(key)) - value(Pose(key - 1))) / (Time(key) - Time(key - 1));
        float after = (value(Pose(key + 1)) - value(Pose(key))) / (Time(key + 1) - Time(key));
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }

    private PartPose Pose(int key) => poses[Wrap(key)];

    private float Time(int key) => times[Wrap(key)] + MathF.Floor((float)key / times.Length) * loopLength;

    private int Wrap(int key) => (key % times.Length + times.Length) % times.Length;
}
