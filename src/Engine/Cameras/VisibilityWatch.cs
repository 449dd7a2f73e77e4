namespace Marchwyn.Engine.Cameras;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;

/// <summary>
/// Tracks which renderers are in view of a camera. Game rules depend on this, so it works without drawing.
/// </summary>
public sealed class VisibilityWatch
{
    private readonly List<Renderer> renderers = new(1024);
    private readonly List<Camera> cameras = [];
    private readonly List<Renderer> switchedOff = [];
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
        if (renderer.WatchPlace >= 0)
            return;
        renderer.WatchPlace = renderers.Count;
        renderers.Add(renderer);
    }

    internal void Remove(Renderer renderer)
    {
        int place = renderer.WatchPlace;
        if (place < 0)
            return;
        renderers[place] = renderers[^1];
        renderers[place].WatchPlace = place;
        renderers.RemoveAt(renderers.Count - 1);
        renderer.WatchPlace = -1;
        if (renderer.IsSeen)
            switchedOff.Add(renderer);
        renderer.IsSeen = false;
    }

    internal void Run()
    {
        if (views.Length < cameras.Count)
            views = new CameraView[cameras.Count];
        for (int i = 0; i < cameras.Count; i++)
            views[i] = cameras[i].View;
        TellSwitchedOff();
        // an event handler may add or remove renderers; those are checked in the next frame
        for (int i = renderers.Count - 1; i >= 0; i--)
        {
            if (i >= renderers.Count)
                continue;
            var renderer = renderers[i];
            bool seen = IsSeen(renderer);
            if (seen != renderer.IsSeen)
                renderer.TellSeen(seen);
        }
    }

    /// <summary>
    /// Notifies renderers that were deactivated while in view. Deferred so that it doesn't run among other hooks.
    /// </summary>
    private void TellSwitchedOff()
    {
        for (int i = 0; i < switchedOff.Count; i++)
            if (switchedOff[i].Exists())
                switchedOff[i].TellSeen(false);
        switchedOff.Clear();
    }

    private bool IsSeen(Renderer renderer)
    {
        for (int i = 0; i < cameras.Count; i++)
            if (
                cameras[i].Shows.Has(renderer.Object.Layer)
                && views[i].Sees(views[i].ToPixels(renderer.Object.Position), renderer.Reach)
            )
                return true;
        return false;
    }
}
