namespace Marchwyn.Engine.UI.Layout;

using System.Numerics;
using Marchwyn.Engine.Objects;

public sealed partial class Rect
{
    private bool isDirty = true;
    private bool fitsWidth = true;
    private bool fitsHeight = true;
    private Vector2 extent;
    private (Vector2 Corner, Vector2 Extent)? layoutSlot;

    /// <summary>Whether the width follows the content.</summary>
    public bool FitsWidth
    {
        get => fitsWidth && anchor.Min.X == anchor.Max.X;
        set
        {
            fitsWidth = value;
            ContentChanged();
        }
    }

    /// <summary>Whether the height follows the content.</summary>
    public bool FitsHeight
    {
        get => fitsHeight && anchor.Min.Y == anchor.Max.Y;
        set
        {
            fitsHeight = value;
            ContentChanged();
        }
    }

    /// <summary>The lower left corner, in local space.</summary>
    public Vector2 Min => -pivot * Extent;

    public Vector2 Max => (Vector2.One - pivot) * Extent;

    internal Vector2 Extent
    {
        get
        {
            EnsureLayout();
            return extent;
        }
    }

    private Rect? ParentRect => Object.Parent?.RectOrNull;

    /// <summary>
    /// The enabled row, column or grid that lays out the children; a disabled one leaves them where they are.
    /// </summary>
    private LayoutContainer? Container => Object.Get<LayoutContainer>() is { IsEnabled: true } found ? found : null;

    private Vector2 AnchorSpan => ParentRect is { } parent ? parent.Extent * (anchor.Max - anchor.Min) : default;

    /// <summary>Adds a rectangle to a loaded object that has widgets but none yet.</summary>
    internal static void AddIfNeeded(SceneObject obj)
    {
        if (obj.RectOrNull is not null)
            return;
        for (int i = 0; i < obj.Components.Count; i++)
            if (obj.Components[i] is Widget)
            {
                obj.AttachWithoutHooks(new Rect());
                return;
            }
    }

    internal override void ObjectActiveChanged(bool active) => ParentRect?.ChildrenChanged();

    /// <summary>Recomputes size and position if they are dirty, parents first.</summary>
    internal void EnsureLayout()
    {
        if (!isDirty)
            return;
        ParentRect?.EnsureLayout();
        isDirty = false;
        if (ParentRect is null && Object.Get<Canvas>() is { IsInWorld: false } canvas)
            extent = canvas.FitScreen();
        else
            LayOutInParent();
        Container?.Arrange(this);
    }

    private void LayOutInParent()
    {
        var parent = ParentRect;
        if (layoutSlot is { } slot)
            extent = slot.Extent;
        else
        {
            var span = AnchorSpan;
            extent.X = span.X + (FitsWidth ? ContentWidth() : size.X);
            extent.Y = span.Y + (FitsHeight ? ContentHeight(extent.X) : size.Y);
        }

        var position = Object.LocalPosition;
        var flat = new Vector2(position.X, position.Y);
        var corner = parent?.Min ?? default;
        var anchorPoint = corner + (parent?.extent ?? default) * Vector2.Lerp(anchor.Min, anchor.Max, pivot);
        if (layoutSlot is not null)
            at = corner + layoutSlot.Value.Corner + pivot * extent - anchorPoint;
        else if (parent is null && !hasOwnPosition)
            at = flat;
        Object.SetPositionFromLayout(new Vector3(anchorPoint + at, position.Z));
    }

    /// <summary>Keeps the anchored position in sync when the object is moved directly.</summary>
    internal void ObjectMoved(Vector3 to)
    {
        var from = Object.LocalPosition;
        at += new Vector2(to.X - from.X, to.Y - from.Y);
    }

    /// <summary>Keeps the object's position when the rectangle is added to it.</summary>
    internal void InitPosition(Vector3 position)
    {
        EnsureLayout();
        Object.LocalPosition = position;
    }

    /// <summary>Called by the parent's layout container; the corner is relative to the parent's lower left.</summary>
    internal void SetLayoutSlot(Vector2 corner, Vector2 newExtent)
    {
        if (layoutSlot == (corner, newExtent) && !isDirty)
            return;
        layoutSlot = (corner, newExtent);
        MarkDirty();
    }

    internal void ParentChanged()
    {
        layoutSlot = null;
        MarkDirty();
    }

    internal void ChildrenChanged()
    {
        if (Container is not null)
            ContentChanged();
    }

    /// <summary>Invalidates this rectangle and all layout containers whose size depends on it.</summary>
    internal void ContentChanged()
    {
        var top = this;
        while (top.ParentRect is { Container: not null } parent)
            top = parent;
        top.MarkDirty();
    }

    internal void MarkDirty()
    {
        if (isDirty)
            return;
        isDirty = true;
        Object.MarkMoved();
        for (int i = 0; i < Object.ChildCount; i++)
            Object.Child(i).RectOrNull?.MarkDirty();
    }
}
