/*
 * Keeps key points sorted by time and interpolates between neighbours with cubic Hermite
 * polynomials. Evaluate and EndTime depend on the order that the Points setter establishes. Linear
 * and Smooth both build their points in FromKeys and differ only in how they turn the slopes on
 * either side of a point into its own; Parse and TryParse end in one of these two.
 */
namespace Marchwyn.Engine.Data;

using Marchwyn.Engine.Content;

/// <summary>A function given by key points, constant before the first and after the last.</summary>
[Expected("points such as 0:1 10:5.5, with or without the word smooth before them")]
public sealed class Curve : IParsable<Curve>
{
    private CurvePoint[] points = [];

    public Curve() { }

    public Curve(params IEnumerable<CurvePoint> points) => Points = [.. points];

    /// <summary>The points, sorted by time.</summary>
    public CurvePoint[] Points
    {
        get => points;
        // The sort is stable, so points with equal times keep their given order, which makes a
        // jump possible. The getter returns this same array, so changing times in place bypasses
        // the sort.
        set => points = [.. value.OrderBy(point => point.Time)];
    }

    /// <summary>The time of the last point; 0 for a curve without any.</summary>
    public float EndTime => points.Length > 0 ? points[^1].Time : 0;

    /// <summary>The largest value among its points; 0 for an empty curve.</summary>
    public float MaxValue
    {
        get
        {
            // Starting from the first value rather than 0 keeps negative curves right: -3 and -1
            // give -1.
            float max = points.Length > 0 ? points[0].Value : 0;
            foreach (var point in points)
                max = Math.Max(max, point.Value);
            return max;
        }
    }

    /// <summary>Straight lines from point to point.</summary>
    public static Curve Linear(params IEnumerable<(float Time, float Value)> keys) =>
        FromKeys(keys, (before, after) => (before, after));

    /// <summary>
    /// A smooth curve through the points that never overshoots: it is flat at extremes and at both ends.
    /// </summary>
    public static Curve Smooth(params IEnumerable<(float Time, float Value)> keys) =>
        FromKeys(
            keys,
            (before, after) =>
            {
                // The harmonic mean of both slopes, which stays near the flatter one: 1 and 3 give
                // 1.5. Slopes of opposite sign, or a zero, give 0, which also avoids dividing by
                // zero.
                float slope = before * after <= 0 ? 0 : 2 * before * after / (before + after);
                return (slope, slope);
            }
        );

    /// <summary>Reads "0:1 10:5.5" (straight lines), "smooth 0:1 10:5.5" or "3" (flat).</summary>
    public static Curve Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var curve)
            ? curve
            : throw new FormatException(
                $"\"{text}\" is not a curve, expected points such as \"0:1 10:5.5\" or \"smooth 0:1 10:5.5\""
            );

    public static bool TryParse(string? text, IFormatProvider? provider, out Curve result)
    {
        var tokens = (text ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        bool isSmooth = tokens.FirstOrDefault() == "smooth";
        var keys = new List<(float, float)>();
        foreach (string token in tokens.Skip(isSmooth ? 1 : 0))
        {
            // a single number is a constant
            int colon = token.IndexOf(':');
            // Only a lone token may lack a colon, so "3" is accepted but "smooth 3" is not.
            if (colon < 0 && tokens.Length == 1 && InvariantNumber.TryParse(token, out float constant))
                keys.Add((0, constant));
            if (
                colon > 0
                && InvariantNumber.TryParse(token.AsSpan(0, colon), out float time)
                && InvariantNumber.TryParse(token.AsSpan(colon + 1), out float value)
            )
                keys.Add((time, value));
        }

        result = isSmooth ? Smooth(keys) : Linear(keys);
        // A malformed token adds no key, so the counts differ: "smooth 0:1 x" has two tokens after
        // the word but one key. The result is set even on failure, from the keys that could be
        // read.
        return keys.Count > 0 && keys.Count == tokens.Length - (isSmooth ? 1 : 0);
    }

    public float Evaluate(float time)
    {
        if (points.Length == 0)
            return 0;

        int next = 0;
        // Stops at the first point later than the time. Of several points at exactly this time,
        // the last one counts, and the two points given to Hermite never have equal times.
        while (next < points.Length && points[next].Time <= time)
            next++;

        if (next == 0)
            return points[0].Value;
        return next == points.Length ? points[^1].Value : Hermite(points[next - 1], points[next], time);
    }

    // cubic interpolation from both points' values and slopes
    private static float Hermite(in CurvePoint a, in CurvePoint b, float time)
    {
        // A step: the value stays at a's until b is reached.
        if (!float.IsFinite(a.OutSlope) || !float.IsFinite(b.InSlope))
            return a.Value;

        float length = b.Time - a.Time;
        float t = (time - a.Time) / length;
        float t2 = t * t;
        float t3 = t2 * t;
        // Slopes are per unit of time while t runs from 0 to 1, hence the factor length. Halfway
        // from 0:1 to 10:5.5 on a straight line, the slope terms cancel and the result is 3.25.
        return a.Value * (2 * t3 - 3 * t2 + 1)
            + b.Value * (3 * t2 - 2 * t3)
            + length * (a.OutSlope * (t3 - 2 * t2 + t) + b.InSlope * (t3 - t2));
    }

    private static Curve FromKeys(
        IEnumerable<(float Time, float Value)> keys,
        Func<float, float, (float In, float Out)> getTangents
    )
    {
        var sorted = keys.OrderBy(key => key.Time).ToArray();
        // Entry i is the slope from key i to key i + 1, one fewer than there are keys. Equal times
        // would divide by zero, so they count as flat.
        var slopes = sorted
            .Zip(sorted.Skip(1), (a, b) => b.Time > a.Time ? (b.Value - a.Value) / (b.Time - a.Time) : 0)
            .ToArray();
        return new(
            sorted.Select(
                (key, index) =>
                {
                    // The first key has no slope before it and the last none after it; both
                    // default to 0, which makes smooth curves flat at their ends.
                    var (inSlope, outSlope) = getTangents(
                        slopes.ElementAtOrDefault(index - 1),
                        slopes.ElementAtOrDefault(index)
                    );
                    return new CurvePoint(key.Time, key.Value, inSlope, outSlope);
                }
            )
        );
    }
}
