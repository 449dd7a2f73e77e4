/*
 * Finds the parts of an image worth drawing, as rectangles in fractions of its quad from 0 to 1.
 * Build joins visible cells to runs along each row, then merges equal runs of successive rows. An
 * image with no visible cell gives a mesh without parts.
 */
namespace Marchwyn.Desktop.Art.Baking;

using System.Numerics;
using Marchwyn.Engine.Rendering;

/// <summary>Lays a grid over an image and its quad's margin, and joins the cells that show something to rectangles.</summary>
internal static class SpriteMeshBuilder
{
    private const int Cells = 12;

    public static SpriteMesh Build(BakedImage image)
    {
        List<(Vector2 Min, Vector2 Max)> parts = [];
        for (int row = 0; row < Cells; row++)
        for (int column = 0; column < Cells; column++)
        {
            // The run ends at a blank cell or the row's end, so the loop's own increment skips
            // nothing visible.
            int first = column;
            while (column < Cells && IsVisible(image, column, row))
                column++;
            if (column == first)
                continue;
            var (min, max) = (new Vector2(first, row) / Cells, new Vector2(column, row + 1) / Cells);
            // A run extends the rectangle that ends where this row starts and has the same sides.
            // Columns 2 to 4 in rows 3 and 4 become one part from (2, 3) / 12 to (5, 5) / 12.
            // Exact comparison works because equal cell numbers give equal fractions.
            int above = parts.FindIndex(part => part.Min.X == min.X && part.Max == max with { Y = min.Y });
            if (above >= 0)
                parts[above] = (parts[above].Min, max);
            else
                parts.Add((min, max));
        }
        return new SpriteMesh([.. parts]);
    }

    private static bool IsVisible(BakedImage image, int column, int row)
    {
        var (left, right) = GetPixelRange(column, image.Width);
        var (top, bottom) = GetPixelRange(row, image.Height);
        for (int y = top; y < bottom; y++)
            if (image.Pixels.AsSpan((y * image.Width + left) * 4, (right - left) * 4).ContainsAnyExcept((byte)0))
                return true;
        return false;
    }

    /// <summary>The pixels that filtering reads within a cell: half a pixel beyond it.</summary>
    private static (int From, int To) GetPixelRange(int cell, int size)
    {
        float cellSize = (size + 2 * AtlasPages.QuadMargin) / Cells;
        float from = cell * cellSize - AtlasPages.QuadMargin;
        // Were the margin 1 and the size 118, cells would be 10 wide: cell 0 reads pixels 0 to 9
        // and cell 1 reads 8 to 19, so neighbours overlap.
        return (
            Math.Clamp((int)MathF.Floor(from - 0.5f), 0, size),
            Math.Clamp((int)MathF.Ceiling(from + cellSize + 0.5f), 0, size)
        );
    }
}
