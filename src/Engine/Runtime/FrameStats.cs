namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Rendering;

/// <summary>Frame cost statistics, recorded by the window.</summary>
public sealed class FrameStats
{
    /// <summary>The smoothed frame time, excluding the wait for the display.</summary>
    public float Milliseconds { get; private set; }

    /// <summary>The quads drawn in the last frame; <see cref="Batches"/> is the number of draw calls.</summary>
    public int Quads { get; private set; }
    public int Batches { get; private set; }

    public void Record(TimeSpan work, DrawList list)
    {
        Milliseconds += ((float)work.TotalMilliseconds - Milliseconds) * 0.1f;
        (Quads, Batches) = (list.QuadCount, list.Batches.Count);
    }
}
