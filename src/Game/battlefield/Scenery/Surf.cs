namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine;

/// <summary>Draws the foam that comes in from the sea, lies down along the beach and melts away.</summary>
public sealed class Surf : Renderer
{
    /// <summary>How many waves follow one another around the island.</summary>
    private const int WavesAround = 5;

    public Surf() => Order = -890;

    public List<Sprite> Foam { get; set; }

    public Coast Coast { get; set; }

    /// <summary>How far out a wave begins, in units.</summary>
    public float Run { get; set; } = 9;

    public float Seconds { get; set; } = 9;
    public float Alpha { get; set; } = 0.7f;

    protected override float Reach => 400;

    protected override void Draw(DrawList list, in CameraView view)
    {
        for (int i = 0; i < Coast.Count; i++)
        {
            var corner = Coast[i];
            if (!view.Sees(view.ToPixels(new Vector3(corner.X, 0, corner.Y)), 16))
                continue;
            var sprite = Foam[i % Foam.Count];
            if (!view.IsReady(sprite))
                continue;
            // neighbours come in shortly after one another, so that long waves roll along the beach
            float age = Time.Now / Seconds + i * (float)WavesAround / Coast.Count;
            DrawWave(list, view, sprite, i, age % 1);
            DrawWave(list, view, sprite, i, (age + 0.5f) % 1);
        }
    }

    private void DrawWave(DrawList list, in CameraView view, Sprite sprite, int index, float age)
    {
        float way = 1 - (1 - age) * (1 - age);
        var along = Coast.Along(index);
        var outwards = new Vector2(-along.Y, along.X);
        var place = Coast[index] + outwards * (1.2f + Run * (1 - way));
        float fade = Math.Min(1, age * 3) * Math.Min(1, (1 - age) * 2.5f);
        float pixel = SpriteRenderer.UnitsPerPixel;
        list.Add(sprite, view.ToPixels(new Vector3(place.X, 0, place.Y)),
            view.ToPixelDirection(new Vector3(along.X, 0, along.Y) * pixel),
            view.ToPixelDirection(new Vector3(-outwards.X, 0, -outwards.Y) * pixel * (1.3f - 0.5f * way)),
            Color.White.WithAlpha(Alpha * fade).Premultiplied());
    }
}
