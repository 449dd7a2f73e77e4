/*
 * Holds back quads until Flush and groups runs that share a page and a clip, so that they can be
 * drawn together. Add fills a vertex buffer and keeps one run open; a page change or a call to
 * EndRun closes it and passes it to Join, unless it is clipped away. Join links the run to the end
 * of an existing group or opens a new one. Flush follows the links group by group, then resets the
 * counters and lists. It draws closed runs only, so the last run needs an EndRun first.
 */
namespace Marchwyn.Engine.UI.Drawing;

using System.Numerics;
using Marchwyn.Engine.Rendering;

/// <summary>
/// Collects the UI's quads and reorders them into batches by atlas page, where that doesn't change the order of
/// overlapping quads.
/// </summary>
internal sealed class QuadSorter
{
    /// <summary>How many batches back a run may look for one with its page.</summary>
    private const int Memory = 32;

    private readonly List<Run> runs = new(512);
    private readonly List<Group> groups = new(64);
    private Vertex[] vertices = new Vertex[4 * 2048];
    private int quadCount;
    /// <summary>
    /// Quads from here to quadCount form the open run; equal values mean that it is empty.
    /// </summary>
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
    private struct Group
    {
        /// <summary>
        /// FirstRun and LastRun are indices into runs; the chain ends at a Next of -1.
        /// </summary>
        public int Page,
            FirstRun,
            LastRun;
        public ClipBox? Clip;
        public Vector2 Min,
            Max;
    }

    public void Add(int page, in Vertex a, in Vertex b, in Vertex c, in Vertex d, ClipBox? clip)
    {
        if (quadCount > runStart && page != runPage)
            EndRun(clip);
        runPage = page;
        int first = quadCount * 4;
        // There is room for 2048 quads at first, and one doubling suffices, as only four vertices
        // are added.
        if (first + 4 > vertices.Length)
            Array.Resize(ref vertices, vertices.Length * 2);
        vertices[first] = a;
        vertices[first + 1] = b;
        vertices[first + 2] = c;
        vertices[first + 3] = d;
        quadCount++;
    }

    /// <summary>Ends the current widget's run. A run entirely outside its clip rectangle is dropped.</summary>
    public void EndRun(ClipBox? clip)
    {
        if (quadCount == runStart)
            return;
        var run = new Run
        {
            FirstQuad = runStart,
            QuadCount = quadCount - runStart,
            Next = -1,
        };
        Measure(ref run);
        if (clip is { } box)
        {
            if (
                run.Max.X <= box.X
                || run.Max.Y <= box.Y
                || run.Min.X >= box.X + box.Width
                || run.Min.Y >= box.Y + box.Height
            )
            {
                // Nothing was linked yet, so moving quadCount back is enough to drop the run.
                // Touching the edge counts as outside: with a box from 0 to 100, a run that begins
                // at 100 goes.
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
        Join(run, clip);
    }

    public void Flush(DrawList list)
    {
        // The clip that the list came with is put back after the last group.
        var outer = list.Clip;
        foreach (ref readonly var group in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(groups))
        {
            list.SetClip(group.Clip);
            for (int i = group.FirstRun; i >= 0; i = runs[i].Next)
                list.Add(group.Page, vertices.AsSpan(runs[i].FirstQuad * 4, runs[i].QuadCount * 4));
        }
        list.SetClip(outer);
        runs.Clear();
        groups.Clear();
        quadCount = runStart = 0;
    }

    private void Measure(ref Run run)
    {
        run.Min = new Vector2(float.MaxValue);
        run.Max = new Vector2(float.MinValue);
        foreach (ref readonly var vertex in vertices.AsSpan(run.FirstQuad * 4, run.QuadCount * 4))
        {
            var place = new Vector2(vertex.Place.X, vertex.Place.Y);
            run.Min = Vector2.Min(run.Min, place);
            run.Max = Vector2.Max(run.Max, place);
        }
    }

    private void Join(in Run run, ClipBox? clip)
    {
        int number = runs.Count;
        runs.Add(run);
        for (int i = groups.Count - 1; i >= Math.Max(0, groups.Count - Memory); i--)
        {
            var group = groups[i];
            // Tested before Covers: a run may overlap the group it joins, because it comes last in
            // it. Null clips compare equal, so unclipped runs match too.
            if (group.Page == runPage && group.Clip == clip)
            {
                var last = runs[group.LastRun];
                last.Next = number;
                runs[group.LastRun] = last;
                group.LastRun = number;
                group.Min = Vector2.Min(group.Min, run.Min);
                group.Max = Vector2.Max(group.Max, run.Max);
                groups[i] = group;
                return;
            }
            // Going further back would draw the run beneath something that it overlaps, so it must
            // open a group of its own.
            if (Covers(group, run))
                break;
        }
        groups.Add(
            new Group
            {
                Page = runPage,
                Clip = clip,
                FirstRun = number,
                LastRun = number,
                Min = run.Min,
                Max = run.Max,
            }
        );
    }

    private bool Covers(in Group group, in Run run)
    {
        // The group's box holds all its runs, so a miss here rules them out without a walk through
        // the chain.
        if (!Meet(group.Min, group.Max, run))
            return false;
        for (int i = group.FirstRun; i >= 0; i = runs[i].Next)
            if (Meet(runs[i].Min, runs[i].Max, run))
                return true;
        return false;
    }

    /// <summary>
    /// Boxes that only share an edge don't meet: 0 to 10 and 10 to 20 fail at 10 &lt; 10.
    /// </summary>
    private static bool Meet(Vector2 min, Vector2 max, in Run run) =>
        min.X < run.Max.X && min.Y < run.Max.Y && run.Min.X < max.X && run.Min.Y < max.Y;
}
