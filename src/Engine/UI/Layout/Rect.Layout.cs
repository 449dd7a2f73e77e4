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

    /// <summary>As wide as its content.</summary>
    public bool FitsWidth
    {
        get => fitsWidth && anchor.Min.X == anchor.Max.X;
        set
        {
            fitsWidth = value;
            ContentChanged();
        }
    }

    /// <summary>As high as its content.</summary>
    public bool FitsHeight
    {
        get => fitsHeight && anchor.Min.Y == anchor.Max.Y;
        set
        {
            fitsHeight = value;
            ContentChanged();
        }
    }

    /// <summary>The lower left corner, seen from the object's own position.</summary>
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

    /// <summary>The row, column or grid that places the children; one that is switched off leaves them where they are.</summary>
    private Arranger? Arranger => Object.Get<Arranger>() is { IsEnabled: true } found ? found : null;

    private Vector2 Span => Outer is { } outer ? outer.Extent * (anchor.Max - anchor.Min) : default;

    /// <summary>Gives an object from a content file the rectangle that its widgets need.</summary>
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

    /// <summary>Works out size and place if anything has changed, parents first.</summary>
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

    /// <summary>The object was moved by somebody: the rectangle stays there.</summary>
    internal void FollowMove(Vector3 to)
    {
        var from = Object.LocalPosition;
        at += new Vector2(to.X - from.X, to.Y - from.Y);
    }

    /// <summary>Takes the place of an object that had none so far.</summary>
    internal void TakePlace(Vector3 place)
    {
        Settle();
        Object.LocalPosition = place;
    }

    /// <summary>A row, column or grid decides: the corner is counted from the parent's lower left.</summary>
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

    /// <summary>Its size may differ now, and so may the place of all that is arranged with it.</summary>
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
