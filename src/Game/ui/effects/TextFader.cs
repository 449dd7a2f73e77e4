/*
 * Sets the alpha each frame, between MinAlpha and the alpha that the text started with.
 */
namespace Marchwyn.UI;

/// <summary>Pulses a text's alpha once a second.</summary>
public sealed class TextFader : Component
{
    private const float MinAlpha = 0.5f;

    private Text text;
    private Color startColor;

    protected override void Started()
    {
        text = Object.GetRequired<Text>();
        startColor = text.Color;
    }

    protected override void Frame()
    {
        // A Cyclic of 0 gives 1, 0.25 gives 0.5, and 0.5 gives 0.
        float pingPong = Math.Abs(Time.Cyclic * 2 % 2 - 1);
        text.Color = startColor.WithAlpha(float.Lerp(MinAlpha, startColor.A, pingPong));
    }
}
