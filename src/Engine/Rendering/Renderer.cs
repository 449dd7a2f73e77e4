namespace Marchwyn.Engine.Rendering;

using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;

/// <summary>A component that draws in the world. Its visibility is tracked even when nothing is drawn.</summary>
public abstract class Renderer : Component
{
    private Action? cameIntoView;
    private Action? wentOutOfView;

    /// <summary>Higher orders draw on top; within one order, nearer objects do.</summary>
    public int Order { get; set; }

    /// <summary>
    /// Whether the bounds are in view of any camera, even if the renderer is disabled or transparent.
    /// </summary>
    public bool IsInView
    {
        get
        {
            Watch();
            return WasInView;
        }
    }

    public event Action? CameIntoView
    {
        add
        {
            Watch();
            cameIntoView += value;
        }
        remove => cameIntoView -= value;
    }

    public event Action? WentOutOfView
    {
        add
        {
            Watch();
            wentOutOfView += value;
        }
        remove => wentOutOfView -= value;
    }

    /// <summary>Something has asked for its visibility; from then on it is checked every frame.</summary>
    internal bool IsWatched { get; private set; }

    /// <summary>The result of the last check.</summary>
    internal bool WasInView { get; set; }

    /// <summary>The number of visibility updates before it was activated.</summary>
    internal int TrackedSince { get; set; }

    internal int TrackerIndex { get; set; } = -1;

    /// <summary>The last frame in which it was part of a screen canvas.</summary>
    internal int CanvasFrame { get; set; } = -1;

    /// <summary>
    /// The half size, in world units, of a square on the camera's plane that holds all that is drawn.
    /// </summary>
    protected internal abstract float BoundsRadius { get; }

    /// <summary>Adds the renderer's quads to the list; only called when it is in view.</summary>
    protected internal abstract void Draw(DrawList list, in CameraView view);

    internal void SetInView(bool isInView)
    {
        WasInView = isInView;
        SafeCall.Raise(this, isInView ? cameIntoView : wentOutOfView);
    }

    internal override void ObjectActiveChanged(bool active)
    {
        if (active)
            Object.World.Visibility.Add(this);
        else
            Object.World.Visibility.Remove(this);
    }

    private void Watch()
    {
        if (IsWatched)
            return;
        IsWatched = true;
        WasInView = TrackerIndex >= 0 && Object.World.Visibility.WasInView(this);
    }
}
