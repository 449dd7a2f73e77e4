namespace Marchwyn.Engine.Rendering;

using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;

/// <summary>Culls the renderers for one camera and draws them from back to front.</summary>
internal sealed class CameraRenderer
{
    private long[] sortKeys = new long[1024];
    private Renderer[] visible = new Renderer[1024];

    public void Render(Camera camera, IReadOnlyList<Renderer> renderers, DrawList list)
    {
        var view = camera.View;
        if (camera.Background.A > 0 && view.Baker is { } baker)
            list.AddRectangle(baker.White, default, view.PixelSize, camera.Background);
        int count = FindVisible(camera, view, renderers);
        Array.Sort(sortKeys, visible, 0, count);
        for (int i = 0; i < count; i++)
            SafeCall.Run(visible[i], (list, view), static (item, target) => item.Draw(target.list, target.view));
        Array.Clear(visible, 0, count);
    }

    private int FindVisible(Camera camera, in CameraView view, IReadOnlyList<Renderer> renderers)
    {
        int count = 0;
        for (int i = 0; i < renderers.Count; i++)
        {
            var renderer = renderers[i];
            if (
                !renderer.IsRunning
                || !camera.VisibleLayers.Has(renderer.Object.Layer)
                || renderer.Object.World.Widgets.IsInScreenCanvas(renderer)
            )
                continue;
            var position = renderer.Object.Position;
            if (!view.IsInView(view.ToPixels(position), renderer.BoundsRadius))
                continue;
            if (count == sortKeys.Length)
            {
                Array.Resize(ref sortKeys, count * 2);
                Array.Resize(ref visible, count * 2);
            }
            // Sort by order, then by ground position in sixteenths of a pixel. Height is ignored, because units'
            // pivots are above their feet and those of scenery are not.
            float groundY = view.ToPixels(position with { Y = 0 }).Y;
            sortKeys[count] = ((long)renderer.Order << 32) + (long)(groundY * 16);
            visible[count++] = renderer;
        }
        return count;
    }
}
