namespace Marchwyn.Desktop.Art.Baking;

/// <summary>Packs rectangles into a page, each as low as the skyline of the previous ones allows.</summary>
internal sealed class SkylinePacker(int width, int height)
{
    private readonly List<(int X, int Y, int Width)> steps = [(0, 0, width)];

    /// <summary>The corner of a free area of this size; null if the page is full.</summary>
    public (int X, int Y)? Take(int wantedWidth, int wantedHeight)
    {
        int best = -1,
            bestY = int.MaxValue,
            bestStep = int.MaxValue;
        for (int i = 0; i < steps.Count; i++)
            if (
                Fit(i, wantedWidth) is { } y
                && y + wantedHeight <= height
                && (y < bestY || (y == bestY && steps[i].Width < bestStep))
            )
                (best, bestY, bestStep) = (i, y, steps[i].Width);
        if (best < 0)
            return null;
        int x = steps[best].X;
        Cover(best, x, bestY + wantedHeight, wantedWidth);
        return (x, bestY);
    }

    /// <summary>The lowest y for a rectangle of this width that starts at a skyline segment.</summary>
    private int? Fit(int step, int wantedWidth)
    {
        if (steps[step].X + wantedWidth > width)
            return null;
        int y = 0;
        for (int left = wantedWidth; left > 0; left -= steps[step++].Width)
            y = Math.Max(y, steps[step].Y);
        return y;
    }

    private void Cover(int first, int x, int top, int covered)
    {
        int end = x + covered,
            next = first;
        while (next < steps.Count && steps[next].X + steps[next].Width <= end)
            next++;
        if (next < steps.Count && steps[next].X < end)
            steps[next] = (end, steps[next].Y, steps[next].X + steps[next].Width - end);
        steps.RemoveRange(first, next - first);
        steps.Insert(first, (x, top, covered));
    }
}
