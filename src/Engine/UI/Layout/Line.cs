/*
 * Measures and places children in a row or a column, depending on isRow. Arrange first computes
 * the space left after wanted sizes and gaps, which also sums the children's Grow values, then
 * moves a pen along the axis and hands each child its corner and size. The shared growth field
 * links these steps: Share and the pen's start read it, so the spare space must be computed before
 * them. Widths are settled before heights, because a child's height depends on its width.
 */
namespace Marchwyn.Engine.UI.Layout;

using System.Numerics;

/// <summary>
/// Lays out children along one axis at their own or preferred size; growing children share the spare space.
/// </summary>
public abstract class Line : Arranger
{
    private readonly bool isRow;
    private float gap;
    private Anchor align;
    private bool stretches;

    // the sum of the children's Grow values, updated when spare space is computed
    private float growth;

    private protected Line(bool isRow)
    {
        this.isRow = isRow;
        align = isRow ? Anchor.At(0, 0.5f) : Anchor.At(0.5f, 1);
    }

    /// <summary>The space between children.</summary>
    public float Gap
    {
        get => gap;
        set => Change(out gap, value);
    }

    /// <summary>The alignment of the children in spare space.</summary>
    public Anchor Align
    {
        get => align;
        set => Change(out align, value);
    }

    /// <summary>Makes all children as high as the row, or as wide as the column.</summary>
    public bool Stretches
    {
        get => stretches;
        set => Change(out stretches, value);
    }

    internal override float NaturalWidth()
    {
        var members = FindMembers();
        float sum = 0,
            most = 0;
        foreach (var member in members)
        {
            float width = member.WantedWidth;
            sum += width;
            most = Math.Max(most, width);
        }
        return Padding.Wide + (isRow ? sum + Gaps(members.Count) : most);
    }

    internal override float NaturalHeight(float width)
    {
        var members = FindMembers();
        var room = new Vector2(width - Padding.Wide, 0);
        // A row's children may grow wider and so need another height; this repeats the width
        // calculation of Arrange, so that both measure at the same widths. A column's widths don't
        // depend on spare space.
        float spare = isRow ? SpareWidth(members, room.X) : 0;
        float sum = 0,
            most = 0;
        foreach (var member in members)
        {
            float height = member.WantedHeight(WidthOf(member, room.X, spare));
            sum += height;
            most = Math.Max(most, height);
        }
        return Padding.High + (isRow ? most : sum + Gaps(members.Count));
    }

    internal override void Arrange(Rect rect)
    {
        var members = FindMembers();
        var room = rect.Extent - new Vector2(Padding.Wide, Padding.High);
        // growing children take the spare space; without any, it is distributed by the alignment
        float spare = isRow ? SpareWidth(members, room.X) : SpareHeight(members, room);
        // Reads growth, so it must follow the line above. With 60 to spare, a centred row starts
        // at 30. If children overflow, spare is negative and -20 starts the row at -10, spreading
        // the excess over both ends.
        float pen =
            growth > 0 ? 0
            : isRow ? spare * align.Min.X
            : spare * (1 - align.Min.Y);
        foreach (var member in members)
        {
            float width = WidthOf(member, room.X, isRow ? spare : 0);
            float height = isRow && stretches ? room.Y : member.WantedHeight(width);
            // A column's share goes into the height; in a row, WidthOf has already added it to the
            // width.
            if (!isRow)
                height += Share(member, spare);
            // The corner is the lower left one and y points up, so a column subtracts both the pen
            // and the child's height from the top.
            var corner = isRow
                ? new Vector2(pen, (room.Y - height) * align.Min.Y)
                : new Vector2((room.X - width) * align.Min.X, room.Y - pen - height);
            member.Drive(Padding.LowerLeft + corner, new Vector2(width, height));
            pen += gap + (isRow ? width : height);
        }
    }

    /// <summary>
    /// In a column a child is limited to the room, which counts as 0 when the padding exceeds the
    /// width. In a row it keeps its wanted width plus its share, even if that overflows.
    /// </summary>
    private float WidthOf(Rect member, float room, float spare)
    {
        if (!isRow)
            return stretches ? room : Math.Min(member.WantedWidth, Math.Max(room, 0));
        return member.WantedWidth + Share(member, spare);
    }

    /// <summary>
    /// With 90 to spare, children with Grow 1 and 2 get 30 and 60. Negative space counts as 0, so
    /// growing children don't shrink below their wanted size.
    /// </summary>
    private float Share(Rect member, float spare) => member.Grow > 0 ? Math.Max(spare, 0) * member.Grow / growth : 0;

    private float SpareWidth(List<Rect> members, float room)
    {
        SumGrowth(members);
        foreach (var member in members)
            room -= member.WantedWidth;
        return room - Gaps(members.Count);
    }

    /// <summary>
    /// Measures each child at the width that Arrange will give it. The vector is a copy, so
    /// reducing Y leaves the caller's room intact.
    /// </summary>
    private float SpareHeight(List<Rect> members, Vector2 room)
    {
        SumGrowth(members);
        foreach (var member in members)
            room.Y -= member.WantedHeight(WidthOf(member, room.X, 0));
        return room.Y - Gaps(members.Count);
    }

    private void SumGrowth(List<Rect> members)
    {
        growth = 0;
        foreach (var member in members)
            growth += member.Grow;
    }

    /// <summary>
    /// Three children have two gaps; the maximum keeps an empty line from getting a negative one.
    /// </summary>
    private float Gaps(int count) => gap * Math.Max(0, count - 1);
}
