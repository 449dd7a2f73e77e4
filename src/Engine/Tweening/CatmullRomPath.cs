/*
 * Turns the curve into straight segments once, in the constructor, and stores the distance
 * travelled up to each sample. Evaluate turns a fraction of the total length into a distance,
 * finds the segment around it and interpolates there, so equal steps of the fraction cover equal
 * distances along the samples.
 */
namespace Marchwyn.Engine.Tweening;

using System.Numerics;

/// <summary>
/// A Catmull-Rom curve through points, sampled ten times per section to traverse it at constant speed.
/// </summary>
public sealed class CatmullRomPath
{
    private const int SegmentsPerSection = 10;

    private readonly Vector3[] samples;
    private readonly float[] lengths;

    public CatmullRomPath(Vector3 start, IReadOnlyList<Vector3> points)
    {
        Vector3[] knots = [start, .. points];
        samples = new Vector3[points.Count * SegmentsPerSection + 1];
        lengths = new float[samples.Length];
        samples[0] = start;
        for (int i = 1; i < samples.Length; i++)
        {
            // Sample 10 is section 0 at t = 1, sample 11 is section 1 at t = 0.1.
            samples[i] = Interpolate(
                knots,
                (i - 1) / SegmentsPerSection,
                ((i - 1) % SegmentsPerSection + 1f) / SegmentsPerSection
            );
            lengths[i] = lengths[i - 1] + Vector3.Distance(samples[i - 1], samples[i]);
        }
    }

    public float Length => lengths[^1];

    public Vector3 Evaluate(float fraction)
    {
        float distance = fraction * Length;
        int next = Array.BinarySearch(lengths, distance);
        // A miss gives the complement of the next larger index. The clamp keeps a segment on both
        // sides, so fractions outside 0 to 1 extend the first or last one.
        next = Math.Clamp(next < 0 ? ~next : next, 1, Math.Max(1, samples.Length - 1));
        if (samples.Length == 1)
            return samples[0];
        float segmentLength = lengths[next] - lengths[next - 1];
        return Vector3.Lerp(
            samples[next - 1],
            samples[next],
            segmentLength == 0 ? 1 : (distance - lengths[next - 1]) / segmentLength
        );
    }

    private static Vector3 Interpolate(Vector3[] knots, int section, float t)
    {
        Vector3 b = knots[section],
            c = knots[section + 1];
        // At either end the missing neighbour is the inner knot mirrored through the end knot.
        var a = section > 0 ? knots[section - 1] : 2 * b - c;
        var d = section + 2 < knots.Length ? knots[section + 2] : 2 * c - b;
        return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
    }
}
