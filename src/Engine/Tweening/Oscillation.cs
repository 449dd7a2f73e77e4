/*
 * Lays out the peaks of a punch or shake once, then blends between neighbouring peaks for any
 * progress. Tweens adds the result to a captured start value, so the zero points at both ends make
 * the value leave from and return to that start.
 */
namespace Marchwyn.Engine.Tweening;

using System.Numerics;
using Marchwyn.Engine.Data;

/// <summary>A decaying oscillation around zero, for punches and shakes.</summary>
internal sealed class Oscillation
{
    /// <summary>
    /// The first and last entries are never written and stay zero; the loops fill only those
    /// between.
    /// </summary>
    private readonly Vector3[] points;

    private Oscillation(int count) => points = new Vector3[count + 1];

    /// <summary>
    /// Odd swings follow the offset, even ones oppose it. With 0.5 seconds and a vibrato of 10
    /// there are 5 sections and 4 peaks, of strength 1, 0.8, 0.6 and 0.4.
    /// </summary>
    public static Oscillation Punch(Vector3 offset, float seconds, int vibrato, float elasticity)
    {
        var oscillation = new Oscillation(CountSwings(seconds, vibrato));
        for (int i = 1; i < oscillation.points.Length - 1; i++)
            oscillation.points[i] = offset * oscillation.RemainingStrength(i) * (i % 2 == 1 ? 1 : -elasticity);
        return oscillation;
    }

    public static Oscillation Shake(Vector3 strength, float seconds, int vibrato, float randomness)
    {
        var oscillation = new Oscillation(CountSwings(seconds, vibrato));
        float angle = RandomNumbers.Cosmetic.Range(0f, 360f);
        for (int i = 1; i < oscillation.points.Length - 1; i++)
        {
            // Half a turn plus a deviation: a randomness of 0 stays on one line, 90 turns by 90 to
            // 270 degrees.
            angle += 180 + RandomNumbers.Cosmetic.Range(-randomness, randomness);
            var (sine, cosine) = MathF.SinCos(angle * MathF.PI / 180);
            oscillation.points[i] =
                new Vector3(cosine, sine, strength.X == 0 && strength.Y == 0 ? cosine : sine)
                * strength
                * oscillation.RemainingStrength(i);
        }
        return oscillation;
    }

    public Vector3 Evaluate(float fraction)
    {
        float position = Math.Clamp(fraction, 0, 1) * (points.Length - 1);
        // At fraction 1 the position is the last index; the cap keeps last + 1 in range and leaves
        // a remainder of 1.
        int last = Math.Min((int)position, points.Length - 2);
        return Vector3.Lerp(points[last], points[last + 1], Ease.InOutSine.Evaluate(position - last));
    }

    /// <summary>The fraction of the strength that remains at a swing.</summary>
    private float RemainingStrength(int index) => 1 - (index - 1f) / (points.Length - 1);

    private static int CountSwings(float seconds, int vibrato) => Math.Max(2, (int)(vibrato * seconds));
}
