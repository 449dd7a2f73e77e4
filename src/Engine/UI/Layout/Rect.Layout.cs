namespace Marchwyn.Engine.UI.Layout;

using System.Numerics;
using Marchwyn.Engine.Objects;

public sealed partial class Rect
{
    private bool isStale = true;
    private bool fitsWidth = true;
    private bool fitsHeight = true;
    private Vector2 extent;
    private (Vector2 Corner, Vector2 Extent)? driven;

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
            Settle();
            return extent;
        }
    }

    private Rect? Outer => Object.Parent?.OwnRect;

    /// <summary>
    /// The enabled row, column or grid that lays out the children; a disabled one leaves them where they are.
    /// </summary>
    private Arranger? Arranger => Object.Get<Arranger>() is { IsEnabled: true } found ? found : null;

    private Vector2 Span => Outer is { } outer ? outer.Extent * (anchor.Max - anchor.Min) : default;

    /// <summary>Adds a rectangle to a loaded object that has widgets but none yet.</summary>
    internal static void Complete(SceneObject thing)
    {
        if (thing.OwnRect is not null)
            return;
        for (int i = 0; i < thing.Components.Count; i++)
            if (thing.Components[i] is Widget)
            {
                thing.AttachQuietly(new Rect());
                return;
            }
    }

    internal override void ObjectActivity(bool active) => Outer?.ChildrenChanged();

    /// <summary>Recomputes size and position if they are dirty, parents first.</summary>
    internal void Settle()
    {
        if (!isStale)
            return;
        Outer?.Settle();
        isStale = false;
        if (Outer is null && Object.Get<Canvas>() is { IsInWorld: false } canvas)
            extent = canvas.FitScreen();
        else
            SettleInParent();
        Arranger?.Arrange(this);
    }

    private void SettleInParent()
    {
        var outer = Outer;
        if (driven is { } given)
            extent = given.Extent;
        else
        {
            var span = Span;
            extent.X = span.X + (FitsWidth ? NaturalWidth() : size.X);
            extent.Y = span.Y + (FitsHeight ? NaturalHeight(extent.X) : size.Y);
        }

        var place = Object.LocalPosition;
        var flat = new Vector2(place.X, place.Y);
        var corner = outer?.Min ?? default;
        var held = corner + (outer?.extent ?? default) * Vector2.Lerp(anchor.Min, anchor.Max, pivot);
        if (driven is not null)
            at = corner + driven.Value.Corner + pivot * extent - held;
        else if (outer is null && !hasOwnPlace)
            at = flat;
        Object.Place(new Vector3(held + at, place.Z));
    }

    /// <summary>Keeps the anchored position in sync when the object is moved directly.</summary>
    internal void FollowMove(Vector3 to)
    {
        var from = Object.LocalPosition;
        at += new Vector2(to.X - from.X, to.Y - from.Y);
    }

    /// <summary>Keeps the object's position when the rectangle is added to it.</summary>
    internal void TakePlace(Vector3 place)
    {
        Settle();
        Object.LocalPosition = place;
    }

    /// <summary>Called by the parent's layout container; the corner is relative to the parent's lower left.</summary>
    internal void Drive(Vector2 corner, Vector2 newExtent)
    {
        if (driven == (corner, newExtent) && !isStale)
            return;
        driven = (corner, newExtent);
        MarkStale();
    }

    internal void ParentChanged()
    {
        driven = null;
        MarkStale();
    }

    internal void ChildrenChanged()
    {
        if (Arranger is not null)
            ContentChanged();
    }

    /// <summary>Invalidates this rectangle and all layout containers whose size depends on it.</summary>
    internal void ContentChanged()
    {
        var top = this;
        while (top.Outer is { Arranger: not null } outer)
            top = outer;
        top.MarkStale();
    }

    internal void MarkStale()
    {
        if (isStale)
            return;
        isStale = true;
        Object.MarkMoved();
        for (int i = 0; i < Object.ChildCount; i++)
            Object.Child(i).OwnRect?.MarkStale();
    }
}
