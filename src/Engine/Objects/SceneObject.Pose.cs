namespace Marchwyn.Engine.Objects;

using System.Numerics;

public sealed partial class SceneObject
{
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;
    private Vector3 worldPosition;
    private Quaternion worldRotation = Quaternion.Identity;
    private Vector3 worldScale = Vector3.One;
    private bool isDirty = true;

    /// <summary>Incremented whenever the pose of the object or of an ancestor changes.</summary>
    public int PoseVersion { get; private set; }

    public Vector3 LocalPosition
    {
        get
        {
            RectOrNull?.EnsureLayout();
            return localPosition;
        }
        set
        {
            RectOrNull?.ObjectMoved(value);
            SetPositionFromLayout(value);
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            localRotation = value;
            MarkMoved();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale == value)
                return;
            localScale = value;
            MarkMoved();
        }
    }

    public Vector3 Position
    {
        get
        {
            UpdateWorldPose();
            return worldPosition;
        }
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            UpdateWorldPose();
            return worldRotation;
        }
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    /// <summary>The scale in the world: the product of the scales from the root down.</summary>
    public Vector3 Scale
    {
        get
        {
            UpdateWorldPose();
            return worldScale;
        }
        set => LocalScale = Parent is null ? value : SafeDivide(value, Parent.Scale);
    }

    /// <summary>Euler angles in degrees, applied in the order z, x, y.</summary>
    public Vector3 LocalAngles
    {
        get => Angles.FromRotation(localRotation);
        set => LocalRotation = Angles.ToRotation(value);
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>Converts a point from local space to world space.</summary>
    public Vector3 ToWorld(Vector3 local)
    {
        UpdateWorldPose();
        return worldPosition + Vector3.Transform(local * worldScale, worldRotation);
    }

    public Vector3 ToLocal(Vector3 world)
    {
        UpdateWorldPose();
        // most parents are neither turned nor scaled, and every soldier is placed through here in every frame
        var local = world - worldPosition;
        if (!worldRotation.IsIdentity)
            local = Vector3.Transform(local, Quaternion.Inverse(worldRotation));
        return worldScale == Vector3.One ? local : SafeDivide(local, worldScale);
    }

    /// <summary>Moves the object without notifying its <see cref="Rect"/>, which is the caller.</summary>
    internal void SetPositionFromLayout(Vector3 position)
    {
        if (localPosition == position)
            return;
        localPosition = position;
        MarkMoved();
    }

    internal void MarkMoved()
    {
        PoseVersion++;
        if (isDirty)
            return;
        isDirty = true;
        foreach (var child in childList)
            child.MarkMoved();
    }

    private void UpdateWorldPose()
    {
        if (!isDirty)
            return;
        RectOrNull?.EnsureLayout();
        if (Parent is null)
        {
            worldPosition = localPosition;
            worldRotation = localRotation;
            worldScale = localScale;
        }
        else
        {
            Parent.UpdateWorldPose();
            worldPosition =
                Parent.worldPosition + Vector3.Transform(localPosition * Parent.worldScale, Parent.worldRotation);
            worldRotation = Parent.worldRotation * localRotation;
            worldScale = localScale * Parent.worldScale;
        }
        isDirty = false;
    }

    /// <summary>Divides by component; division by zero gives zero.</summary>
    private static Vector3 SafeDivide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);
}
