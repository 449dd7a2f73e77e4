namespace Marchwyn.Engine.Rendering;

using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;

/// <summary>A component that draws in the world. Its visibility is tracked even when nothing is drawn.</summary>
public abstract class Renderer : Component
{
    /// <summary>Higher orders draw on top; within one order, nearer objects do.</summary>
    public int Order { get; set; }

    /// <summary>
    /// Whether the bounds are in view of any camera, even if the renderer is disabled or transparent.
    /// </summary>
    public bool IsInView { get; internal set; }

    public event Action? CameIntoView;
    public event Action? WentOutOfView;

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
        IsInView = isInView;
        SafeCall.Raise(this, isInView ? CameIntoView : WentOutOfView);
    }

    internal override void ObjectActiveChanged(bool active)
    {
        if (active)
            Object.World.Visibility.Add(this);
        else
            Object.World.Visibility.Remove(this);
    }
}
