namespace Marchwyn.Engine.Rendering;

using System.Numerics;

/// <summary>Blurs a camera's image: renders it downscaled, averages offset copies and stretches the result.</summary>
internal sealed class CameraBlur
{
    private const int SampleCount = 8;

    private readonly DrawList samples = new();
    private Sprite downscaled = new("screen/downscaled", Vector2.One);
    private Sprite blurred = new("screen/blurred", Vector2.One);

    /// <param name="source">The camera's draw list.</param>
    /// <param name="radius">In screen pixels.</param>
    public void Draw(DrawList source, Vector2 size, float radius, IScreen screen, DrawList list)
    {
        if (downscaled.Size != size)
            (downscaled, blurred) = (new Sprite(downscaled.Name, size), new Sprite(blurred.Name, size));
        float scale = 1 / (1 + radius / 2);
        screen.DrawInto(downscaled, source, size, scale);

        samples.Clear();
        for (int i = 0; i < SampleCount; i++)
        {
            // an alpha of 1 / (i + 1) gives all copies equal weight
            var (sine, cosine) = MathF.SinCos(i * 2.4f);
            var shift = new Vector2(cosine, sine) * (radius * MathF.Sqrt((i + 0.5f) / SampleCount));
            samples.AddRectangle(downscaled.Region, shift, shift + size, Color.White.WithAlpha(1f / (i + 1)));
        }
        screen.DrawInto(blurred, samples, size, scale);
        list.AddRectangle(blurred.Region, default, size, Color.White);
    }
}
