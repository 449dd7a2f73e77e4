namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine;

/// <summary>Draws the foam that comes in from the sea, lies down along the beach and melts away.</summary>
public sealed class Surf : Renderer
{
    public Surf() => Order = -890;

    public List<Sprite> Foam { get; set; }

    public Coast Coast { get; set; }

    /// <summary>How far out a wave begins, in units.</summary>
    public float Run { get; set; } = 9;

    public float Seconds { get; set; } = 6;
    public float Alpha { get; set; } = 0.85f;

    protected override float Reach => 400;

    protected override void Draw(DrawList list, in CameraView view)
    {
        float pixel = SpriteRenderer.UnitsPerPixel;
        for (int i = 0; i < Coast.Count; i++)
        {
            var point = Coast[i];
            if (!view.Sees(view.ToPixels(new Vector3(point.X, 0, point.Y)), 16))
                continue;
            var sprite = Foam[i % Foam.Count];
            if (!view.IsReady(sprite))
                continue;
            // neighbours come in shortly after one another, so that a wave rolls along the beach
            float age = (Time.Now / Seconds + i * 0.31f) % 1;
            float way = 1 - (1 - age) * (1 - age);
            var along = Coast.Along(i);
            var outwards = new Vector2(-along.Y, along.X);
            point += outwards * (1.2f + Run * (1 - way));
            float fade = Math.Min(1, age * 3) * Math.Min(1, (1 - age) * 2.5f);
            list.Add(sprite, view.ToPixels(new Vector3(point.X, 0, point.Y)),
                view.ToPixelDirection(new Vector3(along.X, 0, along.Y) * pixel * (0.75f + 0.3f * way)),
                view.ToPixelDirection(new Vector3(-outwards.X, 0, -outwards.Y) * pixel * (1.5f - 0.5f * way)),
                Color.White.WithAlpha(Alpha * fade).Premultiplied());
        }
    }
}
