/*
 * Precomputes alternating, weakening peaks and interpolates between them with a sine ease. At
 * returns an offset, not a final value, and it is zero at shares 0 and 1.
 */
namespace Marchwyn.Engine.Tweening;

using System.Numerics;
using Marchwyn.Engine.Data;

/// <summary>A decaying oscillation around zero, for punches and shakes.</summary>
internal sealed class Swing
{
    private readonly Vector3[] points;

    /// <summary>
    /// One point more than there are sections, since both ends count.
    /// </summary>
    private Swing(int count) => points = new Vector3[count + 1];

    /// <summary>
    /// An elasticity of 0.5 makes each even peak half as strong as its place in the decay allows,
    /// on the opposite side.
    /// </summary>
    public static Swing Punch(Vector3 by, float seconds, int vibrato, float elasticity)
    {
        var swing = new Swing(Turns(seconds, vibrato));
        for (int i = 1; i < swing.points.Length - 1; i++)
            swing.points[i] = by * swing.Left(i) * (i % 2 == 1 ? 1 : -elasticity);
        return swing;
    }

    /// <summary>
    /// Peaks are drawn here, so one instance gives the same offset whenever it is asked for the
    /// same share.
    /// </summary>
    public static Swing Shake(Vector3 strength, float seconds, int vibrato, float randomness)
    {
        var swing = new Swing(Turns(seconds, vibrato));
        float angle = RandomNumbers.Looks.Range(0f, 360f);
        for (int i = 1; i < swing.points.Length - 1; i++)
        {
            angle += 180 + RandomNumbers.Looks.Range(-randomness, randomness);
            var (sine, cosine) = MathF.SinCos(angle * MathF.PI / 180);
            // The z axis shares the sine with y, but takes the cosine when only z can move.
            swing.points[i] =
                new Vector3(cosine, sine, strength.X == 0 && strength.Y == 0 ? cosine : sine)
                * strength
                * swing.Left(i);
        }
        return swing;
    }

    /// <summary>
    /// Shares outside 0 to 1 are clamped, so an overshooting ease can't index past the points.
    /// </summary>
    public Vector3 At(float share)
    {
        float place = Math.Clamp(share, 0, 1) * (points.Length - 1);
        int last = Math.Min((int)place, points.Length - 2);
        return Vector3.Lerp(points[last], points[last + 1], Ease.InOutSine.At(place - last));
    }

    /// <summary>The fraction of the strength that remains at a swing.</summary>
    private float Left(int turn) => 1 - (turn - 1f) / (points.Length - 1);

    /// <summary>
    /// Fractions are dropped: 10 × 0.25 gives 2. Fewer than 2 sections would leave no peak between
    /// the zero ends.
    /// </summary>
    private static int Turns(float seconds, int vibrato) => Math.Max(2, (int)(vibrato * seconds));
}
