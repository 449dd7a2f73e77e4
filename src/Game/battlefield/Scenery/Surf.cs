namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>Draws the long waves that roll in from the sea, bent along the beach, and melt away on it.</summary>
public sealed class Surf : Renderer
{
    /// <summary>How many waves follow one another around the island.</summary>
    private const int WavesAround = 5;

    /// <summary>Pieces from one corner of the coast to the next, so that no corner shows.</summary>
    private const int PiecesBetween = 3;

    private Vector2[] shore;
    private Vector2[] outwards;

    public Surf() => Order = -890;

    public Sprite Foam { get; set; }

    public Coast Coast { get; set; }

    /// <summary>How far out a wave begins, in units.</summary>
    public float Run { get; set; } = 10;

    public float Seconds { get; set; } = 9;
    public float Alpha { get; set; } = 0.75f;

    protected override float Reach => 400;

    protected override void Created()
    {
        int count = Coast.Count * PiecesBetween;
        (shore, outwards) = (new Vector2[count], new Vector2[count]);
        for (int i = 0; i < count; i++)
            shore[i] = Coast.Between(i / PiecesBetween, i % PiecesBetween / (float)PiecesBetween);
        for (int i = 0; i < count; i++)
        {
            var along = Vector2.Normalize(shore[(i + 1) % count] - shore[(i + count - 1) % count]);
            outwards[i] = new Vector2(-along.Y, along.X);
        }
    }

    protected override void Draw(DrawList list, in CameraView view)
    {
        if (!view.IsReady(Foam))
            return;
        for (int i = 0; i < shore.Length; i++)
        {
            if (!view.Sees(view.ToPixels(new Vector3(shore[i].X, 0, shore[i].Y)), 16))
                continue;
            DrawPiece(list, view, i, 0);
            DrawPiece(list, view, i, 0.5f);
        }
    }

    private void DrawPiece(DrawList list, in CameraView view, int index, float shift)
    {
        // neighbours come in shortly after one another, so that long waves roll along the beach
        float lag = (float)WavesAround / shore.Length;
        float age = (Time.Now / Seconds + index * lag + shift) % 1;
        var region = Foam.Region;
        // two of the picture's four quarters in turn: its ends are blurred
        float quarter = (region.UvMax.X - region.UvMin.X) / 4,
            from = region.UvMin.X + quarter * (1 + index % 2);
        var (front, back, color) = Edge(view, index, age);
        var (nextFront, nextBack, nextColor) = Edge(view, (index + 1) % shore.Length, age + lag);
        list.Add(
            region.Page,
            new Vertex(front, color, new Vector2(from, region.UvMin.Y)),
            new Vertex(nextFront, nextColor, new Vector2(from + quarter, region.UvMin.Y)),
            new Vertex(nextBack, nextColor, new Vector2(from + quarter, region.UvMax.Y)),
            new Vertex(back, color, new Vector2(from, region.UvMax.Y))
        );
    }

    /// <summary>Where a wave of an age begins and ends, seen from the beach, and how clear it is.</summary>
    private (Vector2 Front, Vector2 Back, uint Color) Edge(in CameraView view, int index, float age)
    {
        float left = Math.Max(0, 1 - age);
        float distance = 0.6f + Run * left * left;
        float width = Foam.Size.Y * SpriteRenderer.UnitsPerPixel * (0.6f + 0.6f * left);
        var (front, back) = (
            shore[index] + outwards[index] * distance,
            shore[index] + outwards[index] * (distance + width)
        );
        float fade = Math.Min(1, age * 3) * Math.Min(1, left * 2.5f);
        return (
            view.ToPixels(new Vector3(front.X, 0, front.Y)),
            view.ToPixels(new Vector3(back.X, 0, back.Y)),
            Color.White.WithAlpha(Alpha * fade).Premultiplied()
        );
    }
}
