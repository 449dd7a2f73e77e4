namespace Marchwyn.Engine.Audio;

using Marchwyn.Engine.Audio.Synthesis;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;

/// <summary>A playable sound. Its samples are rendered in the background on first use.</summary>
public sealed class Sound : IOptionalAsset
{
    private readonly Score score;
    private readonly SoundRenderQueue queue;
    private readonly SoundCache? cache;
    private readonly Lock renderLock = new();
    private volatile short[]? samples;

    internal Sound(string path, Score score, SoundRenderQueue queue, SoundCache? cache = null)
    {
        Path = path;
        this.score = score;
        this.queue = queue;
        this.cache = cache;
        Seconds = score.Seconds;
        Frames = score.Frames;
    }

    /// <summary>The file's path below content/sounds, without extension.</summary>
    public string Path { get; }
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];
    public float Seconds { get; }

    /// <summary>Referenced by content, but there is no such file; plays silence.</summary>
    public bool IsMissing { get; internal init; }

    /// <summary>
    /// The maximum random pitch shift per play, in semitones, so that repeats don't sound mechanical.
    /// </summary>
    internal float PitchVariation => score.PitchVariation;

    internal bool IsLooping => score.Loops;

    /// <summary>Short effects are dropped if they aren't rendered in time; music is not.</summary>
    internal bool IsShort => Seconds < 5;

    /// <summary>Too long to be kept in memory while it isn't played.</summary>
    internal bool IsMusic => Seconds > 15;

    internal int Frames { get; }

    /// <summary>
    /// Interleaved stereo samples at <see cref="Mixer.SampleRate"/>; null until rendered. After the last frame, a loop has
    /// the beginning of its next round.
    /// </summary>
    public IReadOnlyList<short>? RenderedSamples => samples;

    internal short[]? Samples => samples;

    /// <summary>Queues the sound for rendering, without blocking.</summary>
    public void RequestLoad()
    {
        if (samples == null)
            queue.AddFirst(this);
    }

    /// <summary>Reads the samples from the cache or renders them now, unless they are loaded.</summary>
    public void Load()
    {
        lock (renderLock)
            samples ??= cache?.Read(Path) ?? Render();
    }

    /// <summary>Frees the samples; the next play loads them again.</summary>
    public void Unload() => samples = null;

    public override string ToString() => Path;

    /// <summary>Renders the sound into the cache, unless it is there, and keeps nothing in memory.</summary>
    internal void FillCache()
    {
        lock (renderLock)
            if (cache?.Lacks(Path) == true)
                Render();
    }

    private short[] Render()
    {
        try
        {
            short[] rendered = Synthesizer.Render(score, TextHash.Of(Path));
            cache?.Write(Path, rendered);
            return rendered;
        }
        catch (Exception exception)
        {
            Log.Error($"sound {Path}: {exception}");
            return new short[2];
        }
    }
}
