namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>Draws the long waves that roll in along the coast and fade on the beach.</summary>
public sealed class SurfRenderer : Renderer
{
    /// <summary>How many waves follow one another around the island.</summary>
    private const int WaveCount = 5;

    /// <summary>Segments between two points of the outline, enough to look smooth.</summary>
    private const int SegmentsPerEdge = 3;

    private Vector2[] shore;
    private Vector2[] normals;

    public SurfRenderer() => Order = -890;

    public Sprite Foam { get; set; }

    public Coast Coast { get; set; }

    /// <summary>How far out a wave begins, in units.</summary>
    public float StartDistance { get; set; } = 10;

    public float Seconds { get; set; } = 9;
    public float Alpha { get; set; } = 0.75f;

    protected override float BoundsRadius => 400;

    protected override void Created()
    {
        int count = Coast.Count * SegmentsPerEdge;
        (shore, normals) = (new Vector2[count], new Vector2[count]);
        for (int i = 0; i < count; i++)
            shore[i] = Coast.Interpolate(i / SegmentsPerEdge, i % SegmentsPerEdge / (float)SegmentsPerEdge);
        for (int i = 0; i < count; i++)
        {
            var tangent = Vector2.Normalize(shore[(i + 1) % count] - shore[(i + count - 1) % count]);
            normals[i] = new Vector2(-tangent.Y, tangent.X);
        }
    }

    protected override void Draw(DrawList list, in CameraView view)
    {
        if (!view.IsReady(Foam))
            return;
        for (int i = 0; i < shore.Length; i++)
        {
            if (!view.IsInView(view.ToPixels(new Vector3(shore[i].X, 0, shore[i].Y)), 16))
                continue;
            DrawSegment(list, view, i, 0);
            DrawSegment(list, view, i, 0.5f);
        }
    }

    private void DrawSegment(DrawList list, in CameraView view, int index, float shift)
    {
        // neighbouring segments lag behind each other, so that long waves roll along the beach
        float lag = (float)WaveCount / shore.Length;
        float age = (Time.Cyclic / Seconds + index * lag + shift) % 1;
        var region = Foam.Region;
        // the sprite's two middle quarters alternate, because its ends are blurred
        float quarter = (region.UvMax.X - region.UvMin.X) / 4,
            from = region.UvMin.X + quarter * (1 + index % 2);
        var (front, back, color) = GetWaveEdge(view, index, age);
        var (nextFront, nextBack, nextColor) = GetWaveEdge(view, (index + 1) % shore.Length, age + lag);
        list.Add(
            region.Page,
            new Vertex(front, color, new Vector2(from, region.UvMin.Y)),
            new Vertex(nextFront, nextColor, new Vector2(from + quarter, region.UvMin.Y)),
            new Vertex(nextBack, nextColor, new Vector2(from + quarter, region.UvMax.Y)),
            new Vertex(back, color, new Vector2(from, region.UvMax.Y))
        );
    }

    /// <summary>The screen positions of a wave's front and back at this age, and its colour.</summary>
    private (Vector2 Front, Vector2 Back, uint Color) GetWaveEdge(in CameraView view, int index, float age)
    {
        float remaining = Math.Max(0, 1 - age);
        float distance = 0.6f + StartDistance * remaining * remaining;
        float width = Foam.Size.Y * SpriteRenderer.UnitsPerPixel * (0.6f + 0.6f * remaining);
        var (front, back) = (
            shore[index] + normals[index] * distance,
            shore[index] + normals[index] * (distance + width)
        );
        float fade = Math.Min(1, age * 3) * Math.Min(1, remaining * 2.5f);
        return (
            view.ToPixels(new Vector3(front.X, 0, front.Y)),
            view.ToPixels(new Vector3(back.X, 0, back.Y)),
            Color.White.WithAlpha(Alpha * fade).Premultiplied()
        );
    }
}
