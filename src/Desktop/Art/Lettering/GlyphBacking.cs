/*
 * Turns the coverage of a stroked glyph into the white layer that lies behind its face. Extrude,
 * FillGaps and AddShadow build on each other's result, and ToPixels merges shape and shadow into
 * four bytes a pixel. The order matters: gaps are closed in the extruded shape, and the shadow is
 * cast from the finished one. The array passed in is kept and changed in place.
 */
namespace Marchwyn.Desktop.Art.Lettering;

using System.Runtime.InteropServices;

/// <summary>The layer below a glyph's face (outline, extrusion and shadow), computed from its coverage mask.</summary>
internal sealed class GlyphBacking(int width, int height, byte[] coverage)
{
    private const byte Threshold = 128;

    private readonly byte[] solid = coverage;
    private byte[] shadow = [];

    /// <summary>Extends the shape downwards by this many pixels.</summary>
    public void Extrude(int depth)
    {
        // Goes from the bottom up, so that the rows above are still unextruded when read; from the
        // top down, the shape would smear to the lower edge. With depth 2, row 5 takes the maximum
        // of rows 3, 4 and 5.
        for (int y = height - 1; y > 0; y--)
        {
            var row = solid.AsSpan(y * width, width);
            for (int k = Math.Max(0, y - depth); k < y; k++)
            {
                var above = solid.AsSpan(k * width, width);
                for (int x = 0; x < row.Length; x++)
                    row[x] = Math.Max(row[x], above[x]);
            }
        }
    }

    /// <summary>Fills enclosed holes, and gaps up to this width, through which the background would sparkle.</summary>
    public void FillGaps(int gap)
    {
        for (int y = 0; y < height; y++)
            FillGapsInLine(y * width, 1, width, gap);
        for (int x = 0; x < width; x++)
            FillGapsInLine(x, width, height, gap);

        bool[] isOutside = FindOutside();
        for (int y = 1; y < height - 1; y++)
        for (int x = 1; x < width - 1; x++)
        {
            int i = y * width + x;
            // Pixels that touch the outside keep their partial coverage, so the edge stays smooth;
            // those further in become solid.
            if (
                solid[i] < 255
                && !isOutside[i]
                && !isOutside[i - 1]
                && !isOutside[i + 1]
                && !isOutside[i - width]
                && !isOutside[i + width]
            )
                solid[i] = 255;
        }
    }

    public void AddShadow(int offset, float alpha)
    {
        if (offset <= 0 || alpha <= 0)
            return;
        shadow = new byte[solid.Length];
        for (int i = offset * width; i < solid.Length; i++)
            shadow[i] = (byte)(solid[i - offset * width] * alpha);
    }

    /// <summary>White, premultiplied.</summary>
    public byte[] ToPixels()
    {
        byte[] pixels = new byte[solid.Length * 4];
        var packed = MemoryMarshal.Cast<byte, uint>(pixels.AsSpan());
        for (int i = 0; i < solid.Length; i++)
        {
            int value = solid[i];
            // The shadow shows only through what the shape leaves open: 128 over a shadow of 100
            // gives 128 + 100 * 127 / 255 = 177. The sum cannot exceed 255.
            if (shadow.Length > 0)
                value += shadow[i] * (255 - value) / 255;
            // In premultiplied white all four channels equal the alpha, so one byte is copied into
            // four.
            packed[i] = (uint)value * 0x01010101;
        }

        return pixels;
    }

    private void FillGapsInLine(int first, int step, int length, int gap)
    {
        int last = -1;
        for (int i = 0; i < length; i++)
        {
            if (solid[first + i * step] < Threshold)
                continue;
            // With gap 2, solid pixels at 3 and 6 are joined, as their distance of 3 is within gap
            // + 1; a distance of 4 stays open. Gap 0 joins nothing.
            if (last >= 0 && i - last > 1 && i - last <= gap + 1)
                for (int k = last; k <= i; k++)
                    solid[first + k * step] = 255;
            last = i;
        }
    }

    // flood-fills from two corners, sweeping forwards and backwards until nothing changes
    private bool[] FindOutside()
    {
        bool[] isOutside = new bool[solid.Length];
        isOutside[0] = isOutside[^1] = true;
        bool hasGrown = true;
        while (hasGrown)
        {
            hasGrown = false;
            for (int i = 1; i < solid.Length; i++)
                hasGrown |= Spread(i, i - 1, i - width);
            for (int i = solid.Length - 2; i >= 0; i--)
                hasGrown |= Spread(i, i + 1, i + width);
        }

        return isOutside;

        // A negative row index becomes a huge uint and fails the range check. The closing
        // assignment marks the pixel and also makes the result true, which keeps the sweeps going.
        bool Spread(int to, int from, int fromRow) =>
            !isOutside[to]
            && solid[to] < Threshold
            && (isOutside[from] || (uint)fromRow < (uint)isOutside.Length && isOutside[fromRow])
            && (isOutside[to] = true);
    }
}
