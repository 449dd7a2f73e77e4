namespace Marchwyn.Engine.UI.Layout;

using System.Numerics;

/// <summary>Lays out children in equal cells, from left to right, then downwards.</summary>
public sealed class Grid : Arranger
{
    private Vector2 cell = new(100);
    private Vector2 gap;
    private int columns;
    private Anchor align = Anchor.At(0, 1);

    public Vector2 Cell
    {
        get => cell;
        set => Change(out cell, value);
    }

    /// <summary>The horizontal and vertical space between cells.</summary>
    public Vector2 Gap
    {
        get => gap;
        set => Change(out gap, value);
    }

    /// <summary>Cells per row; 0 = as many as fit.</summary>
    public int Columns
    {
        get => columns;
        set => Change(out columns, value);
    }

    /// <summary>The alignment of the cells in spare space, and of an incomplete last row.</summary>
    public Anchor Align
    {
        get => align;
        set => Change(out align, value);
    }

    internal override float NaturalWidth()
    {
        int count = FindMembers().Count;
        return Padding.Wide + Length(columns > 0 ? Math.Min(columns, count) : count, cell.X, gap.X);
    }

    internal override float NaturalHeight(float width)
    {
        int inLine = InLine(width - Padding.Wide);
        return Padding.High + Length((FindMembers().Count + inLine - 1) / inLine, cell.Y, gap.Y);
    }

    internal override void Arrange(Rect rect)
    {
        var members = FindMembers();
        var room = rect.Extent - new Vector2(Padding.Wide, Padding.High);
        int inLine = InLine(room.X);
        float high = Length((members.Count + inLine - 1) / inLine, cell.Y, gap.Y);
        float top = room.Y - (room.Y - high) * (1 - align.Min.Y);
        for (int i = 0; i < members.Count; i++)
        {
            int line = i / inLine;
            float wide = Length(Math.Min(inLine, members.Count - line * inLine), cell.X, gap.X);
            var corner = new Vector2(
                (room.X - wide) * align.Min.X + i % inLine * (cell.X + gap.X),
                top - line * (cell.Y + gap.Y) - cell.Y
            );
            members[i].Drive(Padding.LowerLeft + corner, cell);
        }
    }

    private int InLine(float room) =>
        columns > 0 ? columns : Math.Max(1, (int)((room + gap.X + 0.01f) / Math.Max(cell.X + gap.X, 1)));

    private static float Length(int count, float part, float between) =>
        count * part + Math.Max(0, count - 1) * between;
}
