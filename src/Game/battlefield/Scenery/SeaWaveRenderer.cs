/*
 * Created lays a grid over the square around the origin and keeps the points clear of the coast.
 * Draw then derives each wave's age, place and picture from the time, the point's index and
 * Scatter's hashes, so nothing is stored per wave. Coast must be set before Created runs, and
 * Waves must not be empty when a wave in view is drawn.
 */
namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Draws the small waves of the open sea: each drifts for some seconds, fades, and reappears elsewhere.
/// </summary>
public sealed class SeaWaveRenderer : Renderer
{
    private static readonly Vector2 Cell = new(17, 12);

    private readonly List<Vector2> positions = [];

    public SeaWaveRenderer() => Order = -900;

    public List<Sprite> Waves { get; set; }

    /// <summary>No waves are drawn inside this outline.</summary>
    public Coast Coast { get; set; }

    public float Extent { get; set; } = 250;
    public float Seconds { get; set; } = 7;
    public float Alpha { get; set; } = 0.6f;

    /// <summary>
    /// The square's corners lie about 1.41 times Extent from its centre, so twice Extent covers
    /// them.
    /// </summary>
    protected override float BoundsRadius => Extent * 2;

    protected override void Created()
    {
        for (float z = -Extent; z < Extent; z += Cell.Y)
        for (float x = -Extent; x < Extent; x += Cell.X)
            if (!Coast.IsWithin(new Vector2(x, z), 13))
                positions.Add(new Vector2(x, z));
    }

    protected override void Draw(DrawList list, in CameraView view)
    {
        float pixel = SpriteRenderer.UnitsPerPixel * view.PixelsPerUnit;
        for (int i = 0; i < positions.Count; i++)
        {
            // The hash shifts each wave by up to one cycle, so they don't all appear together.
            // With 7 seconds, a time of 10.5 and a hash of 0.25, cycles is 1.75: cycle 1 at age
            // 0.75.
            float cycles = Time.Cyclic / Seconds + Scatter.Hash01(i, 1);
            int cycle = (int)cycles;
            float age = cycles - cycle;
            // each cycle starts at another position in the cell
            var position =
                positions[i]
                + Cell
                    * new Vector2(
                        Scatter.Hash01(i, cycle * 2 + 3) - 0.5f + age * 0.12f,
                        Scatter.Hash01(i, cycle * 2 + 4) - 0.5f
                    );
            var point = view.ToPixels(new Vector3(position.X, 0, position.Y));
            if (!view.IsInView(point, 6))
                continue;
            // Adding the cycle gives a point the next picture each time its wave reappears.
            var sprite = Waves[(i + cycle) % Waves.Count];
            if (!view.IsReady(sprite))
                continue;
            // The fade is zero at both ends of a cycle, which hides the jump to the next position.
            float fade = MathF.Sin(age * MathF.PI);
            list.Add(
                sprite,
                point,
                new Vector2(pixel * (0.7f + 0.3f * fade), 0),
                new Vector2(0, pixel * (0.4f + 0.6f * fade)),
                Color.White.WithAlpha(Alpha * fade).Premultiplied()
            );
        }
    }
}
