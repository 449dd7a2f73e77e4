namespace Marchwyn.Engine.UI.Layout;

using System.Numerics;

/// <summary>
/// Lays out children along one axis at their own or preferred size; growing children share the spare space.
/// </summary>
public abstract class LinearLayout : LayoutContainer
{
    private readonly bool isRow;
    private float gap;
    private Anchor align;
    private bool stretches;

    // the sum of the children's Grow values, updated when spare space is computed
    private float totalGrow;

    private protected LinearLayout(bool isRow)
    {
        this.isRow = isRow;
        align = isRow ? Anchor.At(0, 0.5f) : Anchor.At(0.5f, 1);
    }

    /// <summary>The space between children.</summary>
    public float Gap
    {
        get => gap;
        set => SetAndInvalidate(out gap, value);
    }

    /// <summary>The alignment of the children in spare space.</summary>
    public Anchor Align
    {
        get => align;
        set => SetAndInvalidate(out align, value);
    }

    /// <summary>Makes all children as high as the row, or as wide as the column.</summary>
    public bool Stretches
    {
        get => stretches;
        set => SetAndInvalidate(out stretches, value);
    }

    internal override float PreferredWidth()
    {
        var children = GetLayoutChildren();
        float sum = 0,
            max = 0;
        foreach (var child in children)
        {
            float width = child.DesiredWidth;
            sum += width;
            max = Math.Max(max, width);
        }
        return Padding.Horizontal + (isRow ? sum + Gaps(children.Count) : max);
    }

    internal override float PreferredHeight(float width)
    {
        var children = GetLayoutChildren();
        var space = new Vector2(width - Padding.Horizontal, 0);
        float spare = isRow ? SpareWidth(children, space.X) : 0;
        float sum = 0,
            max = 0;
        foreach (var child in children)
        {
            float height = child.DesiredHeight(GetChildWidth(child, space.X, spare));
            sum += height;
            max = Math.Max(max, height);
        }
        return Padding.Vertical + (isRow ? max : sum + Gaps(children.Count));
    }

    internal override void Arrange(Rect rect)
    {
        var children = GetLayoutChildren();
        var space = rect.Extent - new Vector2(Padding.Horizontal, Padding.Vertical);
        // growing children take the spare space; without any, it is distributed by the alignment
        float spare = isRow ? SpareWidth(children, space.X) : SpareHeight(children, space);
        float cursor =
            totalGrow > 0 ? 0
            : isRow ? spare * align.Min.X
            : spare * (1 - align.Min.Y);
        foreach (var child in children)
        {
            float width = GetChildWidth(child, space.X, isRow ? spare : 0);
            float height = isRow && stretches ? space.Y : child.DesiredHeight(width);
            if (!isRow)
                height += GetGrowAmount(child, spare);
            var corner = isRow
                ? new Vector2(cursor, (space.Y - height) * align.Min.Y)
                : new Vector2((space.X - width) * align.Min.X, space.Y - cursor - height);
            child.SetLayoutSlot(Padding.LowerLeft + corner, new Vector2(width, height));
            cursor += gap + (isRow ? width : height);
        }
    }

    private float GetChildWidth(Rect child, float space, float spare)
    {
        if (!isRow)
            return stretches ? space : Math.Min(child.DesiredWidth, Math.Max(space, 0));
        return child.DesiredWidth + GetGrowAmount(child, spare);
    }

    private float GetGrowAmount(Rect child, float spare) =>
        child.Grow > 0 ? Math.Max(spare, 0) * child.Grow / totalGrow : 0;

    private float SpareWidth(List<Rect> children, float space)
    {
        SumGrow(children);
        foreach (var child in children)
            space -= child.DesiredWidth;
        return space - Gaps(children.Count);
    }

    private float SpareHeight(List<Rect> children, Vector2 space)
    {
        SumGrow(children);
        foreach (var child in children)
            space.Y -= child.DesiredHeight(GetChildWidth(child, space.X, 0));
        return space.Y - Gaps(children.Count);
    }

    private void SumGrow(List<Rect> children)
    {
        totalGrow = 0;
        foreach (var child in children)
            totalGrow += child.Grow;
    }

    private float Gaps(int count) => gap * Math.Max(0, count - 1);
}
