namespace Marchwyn.Desktop.Art.Baking;

/// <summary>Packs rectangles into a page, each as low as the skyline of the previous ones allows.</summary>
internal sealed class SkylinePacker(int width, int height)
{
    private readonly List<(int X, int Y, int Width)> skyline = [(0, 0, width)];

    /// <summary>The corner of a free area of this size; null if the page is full.</summary>
    public (int X, int Y)? Allocate(int itemWidth, int itemHeight)
    {
        int best = -1,
            bestY = int.MaxValue,
            bestWidth = int.MaxValue;
        for (int i = 0; i < skyline.Count; i++)
            if (
                FindY(i, itemWidth) is { } y
                && y + itemHeight <= height
                && (y < bestY || (y == bestY && skyline[i].Width < bestWidth))
            )
                (best, bestY, bestWidth) = (i, y, skyline[i].Width);
        if (best < 0)
            return null;
        int x = skyline[best].X;
        RaiseSkyline(best, x, bestY + itemHeight, itemWidth);
        return (x, bestY);
    }

    /// <summary>The lowest y for a rectangle of this width that starts at a skyline segment.</summary>
    private int? FindY(int index, int itemWidth)
    {
        if (skyline[index].X + itemWidth > width)
            return null;
        int y = 0;
        for (int remaining = itemWidth; remaining > 0; remaining -= skyline[index++].Width)
            y = Math.Max(y, skyline[index].Y);
        return y;
    }

    private void RaiseSkyline(int first, int x, int top, int covered)
    {
        int end = x + covered,
            next = first;
        while (next < skyline.Count && skyline[next].X + skyline[next].Width <= end)
            next++;
        if (next < skyline.Count && skyline[next].X < end)
            skyline[next] = (end, skyline[next].Y, skyline[next].X + skyline[next].Width - end);
        skyline.RemoveRange(first, next - first);
        skyline.Insert(first, (x, top, covered));
    }
}
