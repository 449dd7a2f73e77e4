namespace Marchwyn.Engine.Rendering;

using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;

/// <summary>Something on the battlefield that can be seen. It knows whether a camera sees its bounds, even when nothing is drawn.</summary>
public abstract class Renderer : Component
{
    /// <summary>Larger values cover smaller ones; among equals, what stands nearer covers what stands behind it.</summary>
    public int Order { get; set; }

    /// <summary>Whether any camera sees the bounds, switched off and transparent ones included.</summary>
    public bool IsSeen { get; internal set; }

    public event Action? CameIntoView;
    public event Action? WentOutOfView;

    internal int WatchPlace { get; set; } = -1;

    /// <summary>The last picture for which it stood on a canvas of the screen.</summary>
    internal int CanvasPicture { get; set; } = -1;

    /// <summary>The half size, in world units, of a square on the camera's plane that holds all that is drawn.</summary>
    protected internal abstract float Reach { get; }

    /// <summary>Adds the picture to the list; only called when it is in view.</summary>
    protected internal abstract void Draw(DrawList list, in CameraView view);

    internal void TellSeen(bool seen)
    {
        IsSeen = seen;
        Guard.Raise(this, seen ? CameIntoView : WentOutOfView);
    }

    internal override void ObjectActivity(bool active)
    {
        if (active)
            Object.World.Visibility.Add(this);
        else
            Object.World.Visibility.Remove(this);
    }
}
