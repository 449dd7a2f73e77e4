/*
 * Samples a curve into short straight pieces and sums their lengths, so that At can turn a share
 * of the whole length into a place. Equal shares cover equal distances along the samples, however
 * unevenly the points are spaced.
 */
namespace Marchwyn.Engine.Tweening;

using System.Numerics;

/// <summary>
/// A Catmull-Rom curve through points, sampled ten times per section to traverse it at constant speed.
/// </summary>
public sealed class SmoothPath
{
    private const int PiecesASection = 10;

    private readonly Vector3[] places;
    /// <summary>
    /// The distance from the start to each place; it never decreases, which the binary search
    /// needs.
    /// </summary>
    private readonly float[] lengths;

    public SmoothPath(Vector3 start, IReadOnlyList<Vector3> points)
    {
        Vector3[] knots = [start, .. points];
        places = new Vector3[points.Count * PiecesASection + 1];
        lengths = new float[places.Length];
        places[0] = start;
        for (int i = 1; i < places.Length; i++)
        {
            // Place 10 ends section 0 with t = 1; place 11 begins section 1 with t = 0.1.
            places[i] = Between(knots, (i - 1) / PiecesASection, ((i - 1) % PiecesASection + 1f) / PiecesASection);
            lengths[i] = lengths[i - 1] + Vector3.Distance(places[i - 1], places[i]);
        }
    }

    public float Length => lengths[^1];

    public Vector3 At(float share)
    {
        float way = share * Length;
        int next = Array.BinarySearch(lengths, way);
        // A missed search returns the complement of the next larger index. Clamping keeps next - 1
        // valid, and shares outside 0 to 1 extrapolate the end pieces.
        next = Math.Clamp(next < 0 ? ~next : next, 1, Math.Max(1, places.Length - 1));
        // Without points there is only the start, and lengths[1] wouldn't exist.
        if (places.Length == 1)
            return places[0];
        // Zero when points coincide; dividing by it would give NaN.
        float piece = lengths[next] - lengths[next - 1];
        return Vector3.Lerp(places[next - 1], places[next], piece == 0 ? 1 : (way - lengths[next - 1]) / piece);
    }

    /// <summary>
    /// Runs from b at t = 0 to c at t = 1. End sections lack a neighbour, so one is mirrored: b = 0
    /// and c = 1 give a = -1.
    /// </summary>
    private static Vector3 Between(Vector3[] knots, int section, float t)
    {
        Vector3 b = knots[section],
            c = knots[section + 1];
        var a = section > 0 ? knots[section - 1] : 2 * b - c;
        var d = section + 2 < knots.Length ? knots[section + 2] : 2 * c - b;
        return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
    }
}
