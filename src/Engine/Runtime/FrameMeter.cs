namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Rendering;

/// <summary>What frames cost, told by the window, for whoever tunes the game.</summary>
public sealed class FrameMeter
{
    /// <summary>Work of a frame without waiting for the display, evened out over some frames.</summary>
    public float Milliseconds { get; private set; }

    /// <summary>Pictures drawn in the last frame, and the calls that they took.</summary>
    public int Quads { get; private set; }
    public int Batches { get; private set; }

    public void Note(TimeSpan work, DrawList drawn)
    {
        Milliseconds += ((float)work.TotalMilliseconds - Milliseconds) * 0.1f;
        (Quads, Batches) = (drawn.QuadCount, drawn.Batches.Count);
    }
}
