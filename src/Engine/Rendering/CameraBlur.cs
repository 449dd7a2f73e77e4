namespace Marchwyn.Engine.Rendering;

using System.Numerics;

/// <summary>Blurs a camera's image: renders it downscaled, averages offset copies and stretches the result.</summary>
internal sealed class CameraBlur
{
    private const int Copies = 8;

    private readonly DrawList spreading = new();
    private Sprite small = new("screen/small", Vector2.One);
    private Sprite spread = new("screen/spread", Vector2.One);

    /// <param name="sharp">The camera's draw list.</param>
    /// <param name="radius">In screen pixels.</param>
    public void Draw(DrawList sharp, Vector2 size, float radius, IScreen screen, DrawList list)
    {
        if (small.Size != size)
            (small, spread) = (new Sprite(small.Name, size), new Sprite(spread.Name, size));
        float scale = 1 / (1 + radius / 2);
        screen.DrawInto(small, sharp, size, scale);

        spreading.Clear();
        for (int i = 0; i < Copies; i++)
        {
            // an alpha of 1 / (i + 1) gives all copies equal weight
            var (sine, cosine) = MathF.SinCos(i * 2.4f);
            var shift = new Vector2(cosine, sine) * (radius * MathF.Sqrt((i + 0.5f) / Copies));
            AddWhole(spreading, small, size, shift, Color.White.WithAlpha(1f / (i + 1)));
        }
        screen.DrawInto(spread, spreading, size, scale);
        AddWhole(list, spread, size, default, Color.White);
    }

    private static void AddWhole(DrawList list, Sprite picture, Vector2 size, Vector2 shift, Color color)
    {
        var region = picture.Region;
        list.Add(
            region.Page,
            shift,
            shift + size with { Y = 0 },
            shift + size,
            shift + size with { X = 0 },
            region.UvMin,
            region.UvMax,
            color.Premultiplied()
        );
    }
}
