namespace Marchwyn.Desktop.Window;

using Marchwyn.Engine.Rendering;

/// <summary>
/// Divides a draw list for a software renderer. That works in tiles, and draws a tile several times faster if all quads
/// in it are upright and of one colour. It looks for that in what was submitted since the last flush, so a flush keeps
/// the turned quads of rings and effects from slowing down the soldiers and the ground.
/// </summary>
internal sealed class UprightLayers
{
    /// <summary>The renderer doesn't recognise upright quads in draws that are larger than its vertex buffer.</summary>
    private const int MaxQuadsPerDraw = 20;

    /// <summary>A layer of turned quads begins where at least this many of the next quads are turned.</summary>
    private const int MinTurned = 8;
    private const int TurnedWindow = 32;

    /// <summary>An upright layer begins where at most this many of the next quads are turned ...</summary>
    private const int MaxTurned = 4;
    private const int UprightWindow = 64;

    /// <summary>... and they cover so many pixels that they are worth a flush.</summary>
    private const float MinPixels = 40_000;

    private readonly List<int> starts = [];

    /// <summary>How many of the quads before each are turned, and how many pixels the upright ones cover.</summary>
    private (int Turned, float Pixels)[] before = [];
    private int next;

    /// <summary>The quads with which a layer begins; the first layer begins with the list.</summary>
    public IReadOnlyList<int> Starts => starts;

    /// <summary>Finds the layers of a list.</summary>
    public void Find(DrawList list)
    {
        int count = list.QuadCount;
        if (before.Length <= count)
            before = new (int, float)[list.VertexArray.Length / 4 + 1];
        for (int i = 0; i < count; i++)
        {
            var corners = list.Vertices.Slice(i * 4, 4);
            bool isUpright = IsUpright(corners);
            var size = corners[2].Position - corners[0].Position;
            before[i + 1] = (
                before[i].Turned + (isUpright ? 0 : 1),
                before[i].Pixels + (isUpright ? Math.Abs(size.X * size.Y) : 0)
            );
        }
        starts.Clear();
        next = 0;
        bool isInUpright = true;
        for (int i = 0; i < count; i++)
            if (before[i + 1].Turned > before[i].Turned == isInUpright && Begins(i, count, !isInUpright))
            {
                isInUpright = !isInUpright;
                starts.Add(i);
            }
    }

    /// <summary>
    /// Flushes what was drawn before if a layer begins with a quad, and returns the end of the longest draw from there.
    /// </summary>
    public int Begin(int quad, int end)
    {
        while (next < starts.Count && starts[next] <= quad)
        {
            next++;
            NativeGraphics.FlushDrawing();
        }
        end = Math.Min(end, quad + MaxQuadsPerDraw);
        return next < starts.Count ? Math.Min(end, starts[next]) : end;
    }

    private bool Begins(int quad, int count, bool isUpright)
    {
        int end = Math.Min(count, quad + (isUpright ? UprightWindow : TurnedWindow));
        int turned = before[end].Turned - before[quad].Turned;
        return isUpright
            ? turned <= MaxTurned && before[end].Pixels - before[quad].Pixels >= MinPixels
            : turned >= MinTurned;
    }

    private static bool IsUpright(ReadOnlySpan<Vertex> corners) =>
        corners[0].Position.X == corners[3].Position.X
        && corners[1].Position.X == corners[2].Position.X
        && corners[0].Position.Y == corners[1].Position.Y
        && corners[2].Position.Y == corners[3].Position.Y
        && corners[0].Color == corners[1].Color
        && corners[0].Color == corners[2].Color;
}
