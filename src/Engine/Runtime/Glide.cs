namespace Marchwyn.Engine.Runtime;

using System.Numerics;
using Marchwyn.Engine.Objects;

/// <summary>The way of one object in the present step.</summary>
internal sealed class Glide(SceneObject thing)
{
    public SceneObject Thing => thing;

    /// <summary>Where it stood when the step began; none after a jump, which nobody is to see.</summary>
    public Vector3? Last { get; set; }

    /// <summary>Where it belongs, while it is drawn elsewhere.</summary>
    public Vector3? True { get; set; }
}
