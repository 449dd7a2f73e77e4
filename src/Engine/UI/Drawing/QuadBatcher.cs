/*
 * Buffers quads between Add and Flush so that fewer draw calls are needed. Add appends to the open
 * run, EndRun closes, measures and clips it, and AddToBatch links it to an earlier batch or starts
 * a new one. Flush then draws the batches in list order and empties the buffers. Vertices stay
 * where they were added; only the links between runs change the order. Quads added after the last
 * EndRun belong to no batch, so EndRun must come before Flush.
 */
namespace Marchwyn.Engine.UI.Drawing;

using System.Numerics;
using Marchwyn.Engine.Rendering;

/// <summary>
/// Collects the UI's quads and reorders them into batches by atlas page, where that doesn't change the order of
/// overlapping quads.
/// </summary>
internal sealed class QuadBatcher
{
    /// <summary>How many batches back a run may look for one with its page.</summary>
    private const int MaxLookBack = 32;

    private readonly List<Run> runs = new(512);
    private readonly List<Batch> batches = new(64);
    /// <summary>
    /// Quad i takes the four vertices from 4 * i; the array grows but never shrinks.
    /// </summary>
    private Vertex[] vertices = new Vertex[4 * 2048];
    private int quadCount;
    private int runStart;
    private int runPage;

    /// <summary>Consecutive quads of one widget on one page.</summary>
    private struct Run
    {
        public int FirstQuad,
            QuadCount,
            Next;
        public Vector2 Min,
            Max;
    }

    /// <summary>The runs that form one draw call, as a linked list through the run array.</summary>
    private struct Batch
    {
        public int Page,
            FirstRun,
            LastRun;
        public ClipRect? Clip;
        public Vector2 Min,
            Max;
    }

    public void Add(int page, in Vertex a, in Vertex b, in Vertex c, in Vertex d, ClipRect? clip)
    {
        // Runs before runPage changes, since AddToBatch reads the page from there. The clip passed
        // here is applied to the quads already waiting, so a run has to be ended before its clip
        // changes.
        if (quadCount > runStart && page != runPage)
            EndRun(clip);
        runPage = page;
        int first = quadCount * 4;
        if (first + 4 > vertices.Length)
            Array.Resize(ref vertices, vertices.Length * 2);
        vertices[first] = a;
        vertices[first + 1] = b;
        vertices[first + 2] = c;
        vertices[first + 3] = d;
        quadCount++;
    }

    /// <summary>Ends the current widget's run. A run entirely outside its clip rectangle is dropped.</summary>
    public void EndRun(ClipRect? clip)
    {
        if (quadCount == runStart)
            return;
        var run = new Run
        {
            FirstQuad = runStart,
            QuadCount = quadCount - runStart,
            Next = -1,
        };
        ComputeBounds(ref run);
        if (clip is { } box)
        {
            if (
                run.Max.X <= box.X
                || run.Max.Y <= box.Y
                || run.Min.X >= box.X + box.Width
                || run.Min.Y >= box.Y + box.Height
            )
            {
                // Rewinds the buffer, so the next quads overwrite the dropped ones.
                quadCount = runStart;
                return;
            }
            if (
                run.Min.X >= box.X
                && run.Min.Y >= box.Y
                && run.Max.X <= box.X + box.Width
                && run.Max.Y <= box.Y + box.Height
            )
                clip = null; // fully inside, so it can batch with unclipped runs
        }
        runStart = quadCount;
        AddToBatch(run, clip);
    }

    public void Flush(DrawList list)
    {
        var outer = list.Clip;
        foreach (ref readonly var batch in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(batches))
        {
            list.SetClip(batch.Clip);
            for (int i = batch.FirstRun; i >= 0; i = runs[i].Next)
                list.Add(batch.Page, vertices.AsSpan(runs[i].FirstQuad * 4, runs[i].QuadCount * 4));
        }
        list.SetClip(outer);
        runs.Clear();
        batches.Clear();
        quadCount = runStart = 0;
    }

    private void ComputeBounds(ref Run run)
    {
        // Starts with inverted extremes, so the first vertex replaces both.
        run.Min = new Vector2(float.MaxValue);
        run.Max = new Vector2(float.MinValue);
        foreach (ref readonly var vertex in vertices.AsSpan(run.FirstQuad * 4, run.QuadCount * 4))
        {
            var position = new Vector2(vertex.Position.X, vertex.Position.Y);
            run.Min = Vector2.Min(run.Min, position);
            run.Max = Vector2.Max(run.Max, position);
        }
    }

    private void AddToBatch(in Run run, ClipRect? clip)
    {
        int runIndex = runs.Count;
        runs.Add(run);
        // Searches from the newest batch back. Passing over a batch means drawing before it, which
        // is allowed only when the run overlaps none of its runs. With pages 1 and 2 batched, a
        // new run on page 1 joins the first batch unless it overlaps the second; then it starts a
        // third.
        for (int i = batches.Count - 1; i >= Math.Max(0, batches.Count - MaxLookBack); i--)
        {
            var batch = batches[i];
            if (batch.Page == runPage && batch.Clip == clip)
            {
                // Structs in a list are copied out, so the changed copy must be written back.
                var last = runs[batch.LastRun];
                last.Next = runIndex;
                runs[batch.LastRun] = last;
                batch.LastRun = runIndex;
                batch.Min = Vector2.Min(batch.Min, run.Min);
                batch.Max = Vector2.Max(batch.Max, run.Max);
                batches[i] = batch;
                return;
            }
            if (Overlaps(batch, run))
                break;
        }
        batches.Add(
            new Batch
            {
                Page = runPage,
                Clip = clip,
                FirstRun = runIndex,
                LastRun = runIndex,
                Min = run.Min,
                Max = run.Max,
            }
        );
    }

    private bool Overlaps(in Batch batch, in Run run)
    {
        if (!Intersects(batch.Min, batch.Max, run))
            return false;
        // The batch's bounds may span gaps: runs at 0 to 10 and 90 to 100 give 0 to 100, yet a run
        // at 40 to 50 touches neither.
        for (int i = batch.FirstRun; i >= 0; i = runs[i].Next)
            if (Intersects(runs[i].Min, runs[i].Max, run))
                return true;
        return false;
    }

    /// <summary>
    /// The comparisons are strict, so neighbours that share an edge can still be reordered.
    /// </summary>
    private static bool Intersects(Vector2 min, Vector2 max, in Run run) =>
        min.X < run.Max.X && min.Y < run.Max.Y && run.Min.X < max.X && run.Min.Y < max.Y;
}
