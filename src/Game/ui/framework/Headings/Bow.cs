namespace Marchwyn.UI;

/// <summary>Bends its text along an upward arc.</summary>
public sealed class Bow : Component
{
    public float Radius { get; set; } = 900;

    protected override void Enabled() => Object.Need<Text>().Placed += Bend;

    protected override void Disabled() => Object.Need<Text>().Placed -= Bend;

    private void Bend(Text text)
    {
        foreach (ref var letter in text.Letters)
        {
            var (sine, cosine) = MathF.SinCos(letter.Middle.X / Radius);
            var up = new Vector2(sine, cosine);
            letter.Bend(up * (Radius + letter.Middle.Y) - new Vector2(0, Radius), new Vector2(cosine, -sine), up);
        }
    }
}
