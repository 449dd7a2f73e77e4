namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>
/// The description of a sound: its parts, reverb and loudness. Its properties are attributes in content files.
/// </summary>
internal sealed class Score
{
    /// <summary>Beats per minute; at 60 a beat is a second.</summary>
    public float Tempo { get; set; } = 60;

    /// <summary>The length in beats. Required for loops; other sounds last until they have decayed.</summary>
    public float Beats { get; set; }

    /// <summary>The tail sounds on in the next round, for a seamless loop.</summary>
    public bool Loops { get; set; }

    /// <summary>The reverb time in seconds.</summary>
    public float ReverbSeconds { get; set; } = 0.6f;

    /// <summary>The target loudness in decibels relative to full scale, regardless of the parts' levels.</summary>
    public float Loudness { get; set; } = -18;

    /// <summary>The maximum random pitch shift per play, in semitones.</summary>
    public float PitchVariation { get; set; }

    internal List<ScorePart> Parts { get; } = [];

    internal float SecondsPerBeat => 60 / Tempo;

    /// <summary>The duration, known before rendering.</summary>
    internal float Seconds => Beats > 0 ? Beats * SecondsPerBeat : Parts.Max(EndSeconds) + 0.6f * ReverbSeconds;

    internal int Frames => Math.Max(1, (int)(Seconds * Mixer.SampleRate));

    /// <summary>How long the last notes and their reverb sound on after the end.</summary>
    internal int TailFrames => Math.Max(0, (int)((Parts.Max(EndSeconds) + ReverbSeconds) * Mixer.SampleRate) - Frames);

    private float EndSeconds(ScorePart part)
    {
        float last = Note.Parse(part.Notes, out float beats)
            .Select(note => note.Beat + note.Beats)
            .DefaultIfEmpty()
            .Max();
        return (part.At + (part.Times - 1) * beats + last) * SecondsPerBeat
            + part.Layers.Select(layer => layer.Release + layer.Scatter).DefaultIfEmpty().Max();
    }
}
