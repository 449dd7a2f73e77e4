/*
 * Re-bends the glyphs after each layout while the component is enabled.
 */
namespace Marchwyn.UI;

/// <summary>Bends its text along an upward arc.</summary>
public sealed class Bow : Component
{
    public float Radius { get; set; } = 900;

    protected override void Enabled() => Object.GetRequired<Text>().LaidOut += Bend;

    protected override void Disabled() => Object.GetRequired<Text>().LaidOut -= Bend;

    private void Bend(Text text)
    {
        foreach (ref var glyph in text.Glyphs)
        {
            // The angle is arc length divided by radius: at 900, a glyph 90 to the right turns by
            // 0.1 radians.
            var (sine, cosine) = MathF.SinCos(glyph.Center.X / Radius);
            var up = new Vector2(sine, cosine);
            glyph.PlaceOnBaseline(
                up * (Radius + glyph.Center.Y) - new Vector2(0, Radius),
                new Vector2(cosine, -sine),
                up
            );
        }
    }
}
