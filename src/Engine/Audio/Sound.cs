namespace Marchwyn.Engine.Audio;

using Marchwyn.Engine.Audio.Synthesis;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;

/// <summary>A sound that can be played. Its samples are rendered when they are first wanted, in the background.</summary>
public sealed class Sound : IMayBeMissing
{
    private readonly Score score;
    private readonly SoundQueue queue;
    private volatile short[]? samples;

    internal Sound(string path, Score score, SoundQueue queue)
    {
        Path = path;
        this.score = score;
        this.queue = queue;
        Seconds = score.Seconds;
    }

    /// <summary>The file below content/sounds, without its ending.</summary>
    public string Path { get; }
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];
    public float Seconds { get; }

    /// <summary>Content names it, but nobody has written it: it is silent.</summary>
    public bool IsMissing { get; internal init; }

    /// <summary>By how many semitones it is at most higher or lower each time, so that a row of them doesn't rattle.</summary>
    internal float Variety => score.Variety;

    internal bool IsEndless => score.Loops;

    /// <summary>An effect that is pointless when it comes late, unlike music.</summary>
    internal bool IsShort => Seconds < 5;

    /// <summary>Left and right in turn, <see cref="Mixer.Rate"/> a second; null until they are rendered.</summary>
    public IReadOnlyList<short>? Rendered => samples;

    internal short[]? Samples => samples;

    /// <summary>Asks for the samples without waiting.</summary>
    public void Want()
    {
        if (samples == null)
            queue.AddFirst(this);
    }

    /// <summary>Renders the samples unless they are there.</summary>
    public void Load()
    {
        if (samples != null)
            return;
        try
        {
            // two threads may do so at once and find the same
            samples = Synthesizer.Render(score, TextHash.Of(Path));
        }
        catch (Exception fault)
        {
            Log.Error($"sound {Path}: {fault}");
            samples = new short[2];
        }
    }

    /// <summary>Gives the memory back; the next play renders it again.</summary>
    public void Release() => samples = null;

    public override string ToString() => Path;
}
