namespace Marchwyn.Engine.Physics;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;

/// <summary>
/// A trigger area on the ground plane. Components on its object that implement <see cref="IContactEntered"/>,
/// <see cref="IContactStaying"/> or <see cref="IContactLeft"/> are notified, even disabled ones.
/// </summary>
public abstract class ContactShape : Component
{
    private int poseSeen = -1;
    private bool isMeasured;
    private Vector2? lastMiddle;

    /// <summary>The layers that it reacts to. If either shape lists the other's layer, both are notified.</summary>
    public Layers With { get; set; }

    /// <summary>
    /// Tests the whole path of a step, for shapes that move farther per step than their width. Box against box is never
    /// swept.
    /// </summary>
    public bool IsSwept { get; set; }

    /// <summary>The height above the ground, for picking upright objects.</summary>
    public float Height { get; set; }

    internal static long LastNumber { get; set; }

    /// <summary>A unique, increasing id, assigned each time the shape is enabled.</summary>
    internal long Number { get; private set; }

    internal Layer Layer { get; private set; }

    /// <summary>The centre on the ground plane, as (x, z).</summary>
    internal Vector2 Middle { get; private set; }

    /// <summary>
    /// The centre one step ago for swept shapes; the current centre for others, and for queries between steps.
    /// </summary>
    internal Vector2 Before { get; private set; }

    /// <summary>The half size of the axis-aligned bounds.</summary>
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

    /// <summary>Call after a dimension has changed.</summary>
    protected void Remeasure() => isMeasured = false;

    /// <summary>Updates position and size from the object. Called once per step, and before queries.</summary>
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

    /// <summary>Whether the shape overlaps a capsule with this axis and radius.</summary>
    internal abstract bool Meets(Vector2 from, Vector2 to, float reach);

    /// <summary>Whether the two shapes overlap anywhere along their paths in this step.</summary>
    internal abstract bool Touches(ContactShape other);

    /// <summary>Whether a point of the ground lies inside.</summary>
    public bool Contains(Vector3 point)
    {
        Follow(isNewStep: false);
        var place = new Vector2(point.X, point.Z);
        return Meets(place, place, 0);
    }

    /// <summary>The ray's ground point if it hits this shape; otherwise null.</summary>
    public Vector3? MeetingPoint(Ray ray)
    {
        Follow(isNewStep: false);
        return ray.MeetGround() is { } ground && Meets(RayFoot(ray, ground), new Vector2(ground.X, ground.Z), 0)
            ? ground
            : null;
    }

    /// <summary>
    /// The (x, z) at which the ray descends to the shape's height; from there on it can hit the shape's side.
    /// </summary>
    internal Vector2 RayFoot(Ray ray, Vector3 ground)
    {
        var top = Height > 0 ? ray.MeetGround(Height) ?? ground : ground;
        return new Vector2(top.X, top.Z);
    }

    internal bool ReactsTo(ContactShape other) => With.Has(other.Layer) || other.With.Has(Layer);
}
