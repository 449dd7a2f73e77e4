namespace Marchwyn.Engine.Cameras;

using System.Runtime.InteropServices;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;

/// <summary>
/// Tracks which renderers are in view of a camera. Game rules depend on this, so it works without drawing. Only
/// watched renderers are checked: nobody asks about most of them, such as the soldiers and their shadows.
/// </summary>
public sealed class VisibilityTracker
{
    private readonly List<Renderer> renderers = new(1024);
    private readonly List<Camera> cameras = [];
    private readonly List<Renderer> deactivated = [];
    private readonly List<(CameraView View, Layers Layers)> views = [];
    private int updates;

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
        renderer.TrackedSince = updates;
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
        if (renderer.WasInView)
            deactivated.Add(renderer);
        renderer.WasInView = false;
    }

    /// <summary>Makes up for the last update's check, for a renderer that was not watched then.</summary>
    internal bool WasInView(Renderer renderer) => renderer.TrackedSince != updates && IsInView(renderer);

    internal void Update()
    {
        updates++;
        views.Clear();
        foreach (var camera in cameras)
            views.Add((camera.View, camera.VisibleLayers));
        NotifyDeactivated();
        // an event handler may add or remove renderers; those are checked in the next frame
        for (int i = renderers.Count - 1; i >= 0; i--)
        {
            if (i >= renderers.Count || !renderers[i].IsWatched)
                continue;
            var renderer = renderers[i];
            bool isInView = IsInView(renderer);
            if (isInView != renderer.WasInView)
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
        foreach (ref var camera in CollectionsMarshal.AsSpan(views))
            if (
                camera.Layers.Has(renderer.Object.Layer)
                && camera.View.IsInView(camera.View.ToPixels(renderer.Object.Position), renderer.BoundsRadius)
            )
                return true;
        return false;
    }
}
