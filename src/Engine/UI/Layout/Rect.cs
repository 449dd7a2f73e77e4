namespace Marchwyn.Engine.UI.Layout;

using System.Numerics;
using Marchwyn.Engine.Objects;

/// <summary>
/// A widget's position and size within its parent's rectangle, in pixels at 1920 × 1080, x right, y up. Layout is lazy:
/// reading a value always gives an up-to-date result.
/// </summary>
public sealed partial class Rect : Component
{
    private Anchor anchor = Anchor.Center;
    private Vector2 pivot = new(0.5f);
    private Vector2 at;
    private Vector2 size;
    private Insets? inset;
    private bool hasOwnPivot;
    private bool hasOwnPosition;
    private float grow;
    private bool ignoresLayout;

    /// <summary>The attachment to the parent. Also sets the pivot, unless that was set explicitly.</summary>
    public Anchor Anchor
    {
        get => anchor;
        set
        {
            anchor = value;
            if (!hasOwnPivot)
                pivot = value.Pivot;
            PivotChanged();
        }
    }

    /// <summary>
    /// The point that is positioned, and about which the widget rotates and scales: (0, 0) lower left to (1, 1).
    /// </summary>
    public Vector2 Pivot
    {
        get => pivot;
        set
        {
            pivot = value;
            hasOwnPivot = true;
            PivotChanged();
        }
    }

    /// <summary>The anchored position: the offset from the anchor to the pivot.</summary>
    public Vector2 At
    {
        get
        {
            EnsureLayout();
            return at;
        }
        set
        {
            hasOwnPosition = true;
            if (isDirty)
                at = value;
            else
                Object.LocalPosition += new Vector3(value - at, 0);
        }
    }

    /// <summary>
    /// The size; on a stretched axis, the difference from the span of the anchors. Until it is set, it follows the
    /// object's text, image, row or grid.
    /// </summary>
    public Vector2 Size
    {
        get => new(FitsWidth ? Width : size.X, FitsHeight ? Height : size.Y);
        set
        {
            inset = null;
            FitsWidth = FitsHeight = false;
            size = value;
            ContentChanged();
        }
    }

    /// <summary>The actual width, stretched or not.</summary>
    public float Width
    {
        get => Extent.X;
        set
        {
            inset = null;
            size.X = value - AnchorSpan.X;
            FitsWidth = false;
        }
    }

    public float Height
    {
        get => Extent.Y;
        set
        {
            inset = null;
            size.Y = value - AnchorSpan.Y;
            FitsHeight = false;
        }
    }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    public Vector2 LowerLeft
    {
        get => At - Size * pivot;
        set => SetCorners(value, UpperRight);
    }

    /// <summary>From the upper right anchor to the upper right corner; negative numbers lie inside.</summary>
    public Vector2 UpperRight
    {
        get => At + Size * (Vector2.One - pivot);
        set => SetCorners(LowerLeft, value);
    }

    /// <summary>The margins between a stretched rectangle and its anchors.</summary>
    public Insets Inset
    {
        get => new(LowerLeft.X, -UpperRight.Y, -UpperRight.X, LowerLeft.Y);
        set
        {
            SetCorners(value.LowerLeft, new Vector2(-value.Right, -value.Top));
            inset = value;
        }
    }

    /// <summary>Its weight in the distribution of a row's or column's spare space.</summary>
    public float Grow
    {
        get => grow;
        set
        {
            grow = value;
            ParentRect?.ChildrenChanged();
        }
    }

    /// <summary>Excludes it from its parent's row, column or grid.</summary>
    public bool IgnoresLayout
    {
        get => ignoresLayout;
        set
        {
            ignoresLayout = value;
            ParentChanged();
            ParentRect?.ChildrenChanged();
        }
    }

    private void PivotChanged()
    {
        // a file may set the inset before the anchor or pivot
        if (inset is { } current)
            Inset = current;
        ContentChanged();
    }

    private void SetCorners(Vector2 lowerLeft, Vector2 upperRight)
    {
        Size = upperRight - lowerLeft;
        At = lowerLeft + size * pivot;
    }
}
