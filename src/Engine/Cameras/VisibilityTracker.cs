namespace Marchwyn.Engine.Cameras;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;

/// <summary>
/// Tracks which renderers are in view of a camera. Game rules depend on this, so it works without drawing.
/// </summary>
public sealed class VisibilityTracker
{
    private readonly List<Renderer> renderers = new(1024);
    private readonly List<Camera> cameras = [];
    private readonly List<Renderer> deactivated = [];
    private CameraView[] views = new CameraView[4];

    internal IReadOnlyList<Renderer> Renderers => renderers;
    internal List<Camera> Cameras => cameras;

    internal void Add(Camera camera)
    {
        cameras.Add(camera);
        cameras.Sort(static (a, b) => a.Order.CompareTo(b.Order));
    }

    internal void Remove(Camera camera) => cameras.Remove(camera);

    internal void Add(Renderer renderer)
    {
        if (renderer.TrackerIndex >= 0)
            return;
        renderer.TrackerIndex = renderers.Count;
        renderers.Add(renderer);
    }

    internal void Remove(Renderer renderer)
    {
        int index = renderer.TrackerIndex;
        if (index < 0)
            return;
        renderers[index] = renderers[^1];
        renderers[index].TrackerIndex = index;
        renderers.RemoveAt(renderers.Count - 1);
        renderer.TrackerIndex = -1;
        if (renderer.IsInView)
            deactivated.Add(renderer);
        renderer.IsInView = false;
    }

    internal void Update()
    {
        if (views.Length < cameras.Count)
            views = new CameraView[cameras.Count];
        for (int i = 0; i < cameras.Count; i++)
            views[i] = cameras[i].View;
        NotifyDeactivated();
        // an event handler may add or remove renderers; those are checked in the next frame
        for (int i = renderers.Count - 1; i >= 0; i--)
        {
            if (i >= renderers.Count)
                continue;
            var renderer = renderers[i];
            bool isInView = IsInView(renderer);
            if (isInView != renderer.IsInView)
                renderer.SetInView(isInView);
        }
    }

    /// <summary>
    /// Notifies renderers that were deactivated while in view. Deferred so that it doesn't run among other hooks.
    /// </summary>
    private void NotifyDeactivated()
    {
        for (int i = 0; i < deactivated.Count; i++)
            if (deactivated[i].Exists())
                deactivated[i].SetInView(false);
        deactivated.Clear();
    }

    private bool IsInView(Renderer renderer)
    {
        for (int i = 0; i < cameras.Count; i++)
            if (
                cameras[i].VisibleLayers.Has(renderer.Object.Layer)
                && views[i].IsInView(views[i].ToPixels(renderer.Object.Position), renderer.BoundsRadius)
            )
                return true;
        return false;
    }
}
