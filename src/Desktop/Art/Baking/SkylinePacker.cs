namespace Marchwyn.Desktop.Art.Baking;

/// <summary>Packs rectangles into a page, each as low as the skyline of the previous ones allows.</summary>
internal sealed class SkylinePacker(int width, int height)
{
    // Not a list: the runtime compiles the generic code of one anew at each start, slowly at first.
    private Segment[] skyline = [new(0, 0, width)];
    private int count = 1;

    private readonly record struct Segment(int X, int Y, int Width)
    {
        public int End => X + Width;
    }

    /// <summary>The corner of a free area of this size; null if the page is full.</summary>
    public (int X, int Y)? Allocate(int itemWidth, int itemHeight)
    {
        int best = -1,
            bestY = height - itemHeight + 1,
            bestWidth = int.MaxValue;
        for (int i = 0; i < count && skyline[i].X + itemWidth <= width; i++)
        {
            int y = FindY(i, itemWidth, bestY);
            if (y < bestY || (y == bestY && best >= 0 && skyline[i].Width < bestWidth))
                (best, bestY, bestWidth) = (i, y, skyline[i].Width);
        }
        if (best < 0)
            return null;
        int x = skyline[best].X;
        RaiseSkyline(best, new Segment(x, bestY + itemHeight, itemWidth));
        return (x, bestY);
    }

    /// <summary>
    /// The lowest y for a rectangle of this width that starts at a skyline segment, or any number above the limit.
    /// </summary>
    private int FindY(int index, int itemWidth, int limit)
    {
        int y = 0;
        for (int remaining = itemWidth; remaining > 0 && y <= limit; remaining -= skyline[index++].Width)
            y = Math.Max(y, skyline[index].Y);
        return y;
    }

    private void RaiseSkyline(int first, Segment raised)
    {
        int next = first;
        while (next < count && skyline[next].End <= raised.End)
            next++;
        if (next < count && skyline[next].X < raised.End)
            skyline[next] = new Segment(raised.End, skyline[next].Y, skyline[next].End - raised.End);
        if (next == first && count == skyline.Length)
            Array.Resize(ref skyline, 2 * count);
        Array.Copy(skyline, next, skyline, first + 1, count - next);
        skyline[first] = raised;
        count += first + 1 - next;
    }
}
