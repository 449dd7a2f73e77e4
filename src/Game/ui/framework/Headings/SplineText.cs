/*
 * Moves and turns each visible glyph onto the curve whenever the text has been laid out. Changing
 * the width factor, enabling and disabling all request a new layout, and Bend does its work in the
 * LaidOut event that follows.
 */
namespace Marchwyn.UI;

/// <summary>Bends its text along the <see cref="BezierCurve"/> on the same object.</summary>
public sealed class SplineText : Component
{
    /// <summary>
    /// Null until first enabled, so setting the width factor earlier only stores it.
    /// </summary>
    private Text? text;

    /// <summary>For centred text: how much of the curve one pixel of the text's width covers.</summary>
    public float CharacterWidthMult
    {
        get;
        set
        {
            field = value;
            UpdateTextPosition();
        }
    } = 0.01f;

    /// <summary>Lays the text out again, and bends it.</summary>
    public void UpdateTextPosition() => text?.InvalidateLayout();

    protected override void Enabled()
    {
        text = Object.GetRequired<Text>();
        text.LaidOut += Bend;
        UpdateTextPosition();
    }

    protected override void Disabled()
    {
        text?.LaidOut -= Bend;
        // With Bend unsubscribed, this layout puts the glyphs back in their unbent places.
        UpdateTextPosition();
    }

    /// <summary>
    /// Normalizing a zero vector would give NaN, so it is returned as it is.
    /// </summary>
    private static Vector2 Normalize(Vector2 vector) => vector == Vector2.Zero ? vector : Vector2.Normalize(vector);

    private void Bend(Text laidOut)
    {
        var curve = Object.GetRequired<BezierCurve>();
        var glyphs = laidOut.Glyphs;
        if (glyphs.IsEmpty)
            return;
        float middle = (glyphs[0].Pen.X + glyphs[^1].Pen.X + glyphs[^1].Advance) / 2;
        for (int i = 0; i < glyphs.Length; i++)
        {
            if (!glyphs[i].IsVisible)
                continue;
            float x = glyphs[i].Center.X;
            // Position along the curve, with 0.5 as its middle. Centred, 20 pixels right of the
            // middle at 0.01 gives 0.7; justified, the first of four glyphs gets 0.125.
            float t = laidOut.Align switch
            {
                TextAlign.Center => (x - middle) * CharacterWidthMult + 0.5f,
                TextAlign.Justified => (i + 0.5f) / glyphs.Length,
                _ => x / laidOut.Rect.Width + 0.5f,
            };
            var tangent = Normalize(curve.GetVelocity(t));
            var normal = Normalize(Vector2.UnitY - tangent * tangent.Y);
            glyphs[i].PlaceOnBaseline(curve.GetPoint(t), tangent, normal);
        }
    }
}
