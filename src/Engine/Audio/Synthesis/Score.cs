namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>A sound as it is written: who plays what, in which room, how loud. Its members are the attributes of content files.</summary>
internal sealed class Score
{
    /// <summary>Beats a minute; at 60 a beat is a second.</summary>
    public float Tempo { get; set; } = 60;

    /// <summary>Its length. Needed by what loops; others last until all has faded.</summary>
    public float Beats { get; set; }

    /// <summary>What still sounds at the end goes on at the beginning, so that no seam is heard.</summary>
    public bool Loops { get; set; }

    /// <summary>Seconds until the room's answer has died away.</summary>
    public float Hall { get; set; } = 0.6f;

    /// <summary>How loud it is heard, in decibels below full scale, whatever the levels of its parts.</summary>
    public float Loudness { get; set; } = -18;

    /// <summary>By how many semitones it is at most higher or lower each time it is played.</summary>
    public float Variety { get; set; }

    internal List<Part> Parts { get; } = [];

    internal float SecondsPerBeat => 60 / Tempo;

    /// <summary>How long it lasts, known before it is rendered.</summary>
    internal float Seconds => Beats > 0 ? Beats * SecondsPerBeat : Parts.Max(End) + 0.6f * Hall;

    private float End(Part part)
    {
        float last = Note.Read(part.Notes, out float beats)
            .Select(note => note.Beat + note.Beats)
            .DefaultIfEmpty()
            .Max();
        return (part.At + (part.Times - 1) * beats + last) * SecondsPerBeat
            + part.Layers.Select(layer => layer.Release + layer.Scatter).DefaultIfEmpty().Max();
    }
}
