namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Fills the view with rain, embers or the like. The plane that faces the camera is divided into cells, and each cell
/// shows one particle after another, so only what is on screen costs anything. Lengths are units on that plane.
/// </summary>
public sealed class WeatherRenderer : Renderer
{
    /// <summary>The fraction of a particle's life in which it fades in, and out.</summary>
    private const float FadeFraction = 0.25f;

    public WeatherRenderer() => Order = 550;

    public Sprite Sprite { get; set; }
    public Color Color { get; set; } = Color.White;

    /// <summary>The size of a cell.</summary>
    public float Spacing { get; set; } = 10;

    /// <summary>A particle's life.</summary>
    public float Seconds { get; set; } = 1;

    /// <summary>How far a particle moves in its life: x right, y up.</summary>
    public Vector2 Travel { get; set; }

    /// <summary>How far it swings to each side.</summary>
    public float Flutter { get; set; }

    /// <summary>The size of the largest particles.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>The fraction of its size from which a particle grows.</summary>
    public float StartScale { get; set; } = 1;

    protected override float BoundsRadius => 1000;

    protected override void Draw(DrawList list, in CameraView view)
    {
        if (!view.IsReady(Sprite))
            return;
        var origin = view.ToPixels(Object.Position);
        var margin = Vector2.Abs(Travel) / 2 + new Vector2(Flutter + Spacing);
        var first = (-origin / view.PixelsPerUnit - margin) / Spacing;
        var last = ((view.PixelSize - origin) / view.PixelsPerUnit + margin) / Spacing;
        for (int row = (int)MathF.Ceiling(first.Y); row < last.Y; row++)
        for (int column = (int)MathF.Ceiling(first.X); column < last.X; column++)
            DrawParticle(list, view, origin, column, row);
    }

    private void DrawParticle(DrawList list, in CameraView view, Vector2 origin, int column, int row)
    {
        int cell = row * 1009 + column;
        float cycles = Time.Cyclic / Seconds + Scatter.Hash01(cell, 1);
        int salt = (int)cycles * 3;
        float age = cycles % 1;
        var position =
            Spacing
                * new Vector2(
                    column + Scatter.Hash01(cell, salt + 2) - 0.5f,
                    row + Scatter.Hash01(cell, salt + 3) - 0.5f
                )
            + new Vector2(Travel.X, -Travel.Y) * (age - 0.5f)
            + new Vector2(Flutter * MathF.Sin(age * 7 + cell), 0);
        float size = Scale * float.Lerp(0.6f, 1, Scatter.Hash01(cell, salt + 4)) * float.Lerp(StartScale, 1, age);
        float pixel = size * SpriteRenderer.UnitsPerPixel * view.PixelsPerUnit;
        float fade = Math.Min(1, Math.Min(age, 1 - age) / FadeFraction);
        list.Add(
            Sprite,
            origin + position * view.PixelsPerUnit,
            new Vector2(pixel, 0),
            new Vector2(0, pixel),
            Color.WithAlpha(Color.A * fade).Premultiplied()
        );
    }
}
