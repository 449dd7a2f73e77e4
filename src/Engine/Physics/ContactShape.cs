namespace Marchwyn.Engine.Physics;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;

/// <summary>
/// An area on the ground plane that notices others. Components of its object that implement
/// <see cref="IContactEntered"/>, <see cref="IContactStaying"/> or <see cref="IContactLeft"/> are told, disabled
/// ones too.
/// </summary>
public abstract class ContactShape : Component
{
    private int poseSeen = -1;
    private bool isMeasured;
    private Vector2? lastMiddle;

    /// <summary>The layers that it reacts to. One of two partners needs to list the other; both are told.</summary>
    public Layers With { get; set; }

    /// <summary>
    /// For what moves farther in a step than it is wide: tests all of the way, not only its end. Of two boxes only the
    /// ends are tested.
    /// </summary>
    public bool IsSwept { get; set; }

    /// <summary>How far it rises above the ground, for taps on standing things.</summary>
    public float Height { get; set; }

    internal static long LastNumber { get; set; }

    /// <summary>Tells shapes apart, in the order in which they were switched on; a new one each time.</summary>
    internal long Number { get; private set; }

    internal Layer Layer { get; private set; }

    /// <summary>The middle on the ground plane, as (x, z).</summary>
    internal Vector2 Middle { get; private set; }

    /// <summary>Where a swept shape was one step ago; where it is, for all others and for questions between steps.</summary>
    internal Vector2 Before { get; private set; }

    /// <summary>The farthest extent from the middle along x and z.</summary>
    internal Vector2 Extent { get; private protected set; }

    internal float MinX => Math.Min(Middle.X, Before.X) - Extent.X;
    internal float MaxX => Math.Max(Middle.X, Before.X) + Extent.X;

    protected internal override void Enabled()
    {
        Number = ++LastNumber;
        isMeasured = false;
        lastMiddle = null;
        Object.World.Contacts.Add(this);
    }

    protected internal override void Disabled() => Object.World.Contacts.Remove(this);

    /// <summary>Asks for new measures after one of them was changed by code.</summary>
    protected void Remeasure() => isMeasured = false;

    /// <summary>Takes over place and size from the object. Called once a step, and before a question.</summary>
    internal void Follow(bool isNewStep)
    {
        Layer = Object.Layer;
        if (!isMeasured || poseSeen != Object.PoseVersion)
        {
            var middle = Object.Position;
            poseSeen = Object.PoseVersion;
            Middle = new Vector2(middle.X, middle.Z);
            Measure();
            isMeasured = true;
        }
        Before = isNewStep && IsSwept ? lastMiddle ?? Middle : Middle;
        if (isNewStep)
            lastMiddle = Middle;
    }

    private protected abstract void Measure();

    /// <summary>Whether a strip of this half width from one point to another meets the shape.</summary>
    internal abstract bool Meets(Vector2 from, Vector2 to, float reach);

    /// <summary>Whether the two touch, each along its way of this step.</summary>
    internal abstract bool Touches(ContactShape other);

    /// <summary>Whether a point of the ground lies inside.</summary>
    public bool Contains(Vector3 point)
    {
        Follow(isNewStep: false);
        var place = new Vector2(point.X, point.Z);
        return Meets(place, place, 0);
    }

    /// <summary>Where a ray meets this one shape on the ground; null when it passes by.</summary>
    public Vector3? MeetingPoint(Ray ray)
    {
        Follow(isNewStep: false);
        return ray.MeetGround() is { } ground && Meets(RayFoot(ray, ground), new Vector2(ground.X, ground.Z), 0)
            ? ground
            : null;
    }

    /// <summary>Where the ray comes down to the shape's height: from there to the ground it may hit its side.</summary>
    internal Vector2 RayFoot(Ray ray, Vector3 ground)
    {
        var top = Height > 0 ? ray.MeetGround(Height) ?? ground : ground;
        return new Vector2(top.X, top.Z);
    }

    internal bool ReactsTo(ContactShape other) => With.Has(other.Layer) || other.With.Has(Layer);
}
