namespace Marchwyn.Engine.Runtime;

using System.Numerics;
using Marchwyn.Engine.Objects;

/// <summary>The interpolation state of one object.</summary>
internal sealed class InterpolatedObject(SceneObject obj)
{
    public SceneObject Object => obj;

    /// <summary>The position at the start of the step; null after a teleport.</summary>
    public Vector3? PreviousPosition { get; set; }

    /// <summary>The simulated position, saved while the object is moved for drawing.</summary>
    public Vector3? ActualPosition { get; set; }
}
