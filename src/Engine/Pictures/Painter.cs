namespace Marchwyn.Engine;

/// <summary>Sorts what one camera sees and lets it draw itself, from the back to the front.</summary>
internal sealed class Painter
{
    private long[] keys = new long[1024];
    private Renderer[] seen = new Renderer[1024];

    public void Paint(Camera camera, IReadOnlyList<Renderer> renderers, DrawList list)
    {
        var view = camera.View;
        int count = 0;
        for (int i = 0; i < renderers.Count; i++)
        {
            var renderer = renderers[i];
            if (!renderer.IsRunning || !camera.Shows.Has(renderer.Object.Layer))
                continue;
            var place = view.ToPixels(renderer.Object.Position);
            if (!view.Sees(place, renderer.Reach))
                continue;
            if (count == keys.Length)
            {
                Array.Resize(ref keys, count * 2);
                Array.Resize(ref seen, count * 2);
            }
            // order first, then the height on the screen in sixteenths of a pixel
            keys[count] = ((long)renderer.Order << 32) + (long)(place.Y * 16);
            seen[count++] = renderer;
        }
        Array.Sort(keys, seen, 0, count);
        for (int i = 0; i < count; i++)
            seen[i].Draw(list, view);
        Array.Clear(seen, 0, count);
    }
}
