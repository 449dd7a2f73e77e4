/*
 * Each call builds the draw order for one camera from scratch: it lays down the background,
 * filters the renderers by state, layer and visibility, packs each survivor's sort position into a
 * number, then sorts and draws. The two arrays are scratch space kept between calls, matched by
 * index, and hold nothing meaningful once a call ends.
 */
namespace Marchwyn.Engine.Rendering;

using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;

/// <summary>Culls the renderers for one camera and draws them from back to front.</summary>
internal sealed class Painter
{
    private long[] keys = new long[1024];
    private Renderer[] seen = new Renderer[1024];

    public void Paint(Camera camera, IReadOnlyList<Renderer> renderers, DrawList list)
    {
        var view = camera.View;
        // The background is the host's white pixel stretched over the view and tinted. It is added
        // before any renderer draws, so it lies beneath them; without a host or with zero alpha it
        // is skipped.
        if (camera.Background.A > 0 && view.Host is { } host)
            list.Add(
                host.White.Page,
                default,
                view.Pixels with
                {
                    Y = 0,
                },
                view.Pixels,
                view.Pixels with
                {
                    X = 0,
                },
                host.White.UvMin,
                host.White.UvMax,
                camera.Background.Premultiplied()
            );
        int count = 0;
        for (int i = 0; i < renderers.Count; i++)
        {
            var renderer = renderers[i];
            if (
                !renderer.IsRunning
                || !camera.Shows.Has(renderer.Object.Layer)
                || renderer.Object.World.Widgets.IsOnScreen(renderer)
            )
                continue;
            var position = renderer.Object.Position;
            if (!view.Sees(view.ToPixels(position), renderer.Reach))
                continue;
            // Both arrays must grow together, since one index addresses both: 1024 entries become
            // 2048, and later calls reuse the larger size.
            if (count == keys.Length)
            {
                Array.Resize(ref keys, count * 2);
                Array.Resize(ref seen, count * 2);
            }
            // Sort by order, then by ground position in sixteenths of a pixel. Height is ignored, because soldiers'
            // pivots are above their feet and trees' are not.
            float foot = view.ToPixels(position with { Y = 0 }).Y;
            // Order fills the upper 32 bits, so it outweighs position: order 1 at foot 10.5 gives
            // 4294967296 + 168. Adding, rather than combining bits, lets a foot above the screen's
            // top be negative and still sort first within its order.
            keys[count] = ((long)renderer.Order << 32) + (long)(foot * 16);
            seen[count++] = renderer;
        }
        // The sort isn't stable, so renderers with equal keys may come out in either order.
        Array.Sort(keys, seen, 0, count);
        for (int i = 0; i < count; i++)
            Guard.Run(seen[i], (list, view), static (one, to) => one.Draw(to.list, to.view));
        // Drops the references, so that the array doesn't keep destroyed renderers alive.
        Array.Clear(seen, 0, count);
    }
}
