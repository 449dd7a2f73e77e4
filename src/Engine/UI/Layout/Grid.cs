/*
 * Places children in rows of equal cells, starting at the top. Both the preferred height and
 * Arrange derive the cells per row from the available width, so they agree on the number of rows
 * when given the same width. The children's own sizes are not consulted; only their count matters.
 */
namespace Marchwyn.Engine.UI.Layout;

using System.Numerics;

/// <summary>Lays out children in equal cells, from left to right, then downwards.</summary>
public sealed class Grid : LayoutContainer
{
    private Vector2 cell = new(100);
    private Vector2 gap;
    private int columns;
    private Anchor align = Anchor.At(0, 1);

    public Vector2 Cell
    {
        get => cell;
        set => SetAndInvalidate(out cell, value);
    }

    /// <summary>The horizontal and vertical space between cells.</summary>
    public Vector2 Gap
    {
        get => gap;
        set => SetAndInvalidate(out gap, value);
    }

    /// <summary>Cells per row; 0 = as many as fit.</summary>
    public int Columns
    {
        get => columns;
        set => SetAndInvalidate(out columns, value);
    }

    /// <summary>The alignment of the cells in spare space, and of an incomplete last row.</summary>
    public Anchor Align
    {
        get => align;
        set => SetAndInvalidate(out align, value);
    }

    internal override float PreferredWidth()
    {
        int count = GetLayoutChildren().Count;
        // Without fixed columns the grid asks for enough width to put all children in one row.
        return Padding.Horizontal + Length(columns > 0 ? Math.Min(columns, count) : count, cell.X, gap.X);
    }

    internal override float PreferredHeight(float width)
    {
        // At least 1, so the division below can't be by zero. It rounds up: 7 children at 3 per
        // row give (7 + 2) / 3 = 3 rows, and no children give 0.
        int perRow = CellsPerRow(width - Padding.Horizontal);
        return Padding.Vertical + Length((GetLayoutChildren().Count + perRow - 1) / perRow, cell.Y, gap.Y);
    }

    internal override void Arrange(Rect rect)
    {
        var children = GetLayoutChildren();
        var space = rect.Extent - new Vector2(Padding.Horizontal, Padding.Vertical);
        int perRow = CellsPerRow(space.X);
        float height = Length((children.Count + perRow - 1) / perRow, cell.Y, gap.Y);
        // The upper edge of the first row, measured upwards from the bottom of the padded area:
        // space.Y when aligned to the top, height when aligned to the bottom.
        float top = space.Y - (space.Y - height) * (1 - align.Min.Y);
        for (int i = 0; i < children.Count; i++)
        {
            int row = i / perRow;
            // Only the last row can be shorter, so it is measured by its own count and aligned
            // separately.
            float width = Length(Math.Min(perRow, children.Count - row * perRow), cell.X, gap.X);
            var corner = new Vector2(
                (space.X - width) * align.Min.X + i % perRow * (cell.X + gap.X),
                top - row * (cell.Y + gap.Y) - cell.Y
            );
            children[i].SetLayoutSlot(Padding.LowerLeft + corner, cell);
        }
    }

    /// <summary>
    /// A row has one gap fewer than cells, so one gap is added before dividing: cells of 100 with
    /// gaps of 10 in 320 give 330 / 110 = 3. The small extra keeps rounding errors from losing a
    /// cell that just fits.
    /// </summary>
    private int CellsPerRow(float space) =>
        columns > 0 ? columns : Math.Max(1, (int)((space + gap.X + 0.01f) / Math.Max(cell.X + gap.X, 1)));

    private static float Length(int count, float cellSize, float spacing) =>
        count * cellSize + Math.Max(0, count - 1) * spacing;
}
