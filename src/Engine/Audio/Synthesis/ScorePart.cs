namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>What one instrument plays in a sound. Its properties are attributes in content files.</summary>
internal sealed class ScorePart
{
    /// <summary>The notes, in the syntax of <see cref="Note.Parse"/>.</summary>
    public string Notes { get; set; } = "x";

    /// <summary>The beat of the first note; <see cref="Times"/> is the number of repeats.</summary>
    public float At { get; set; }
    public int Times { get; set; } = 1;

    /// <summary>An instrument from patches.xml; without one, the part defines its own.</summary>
    public string? Patch { get; set; }

    /// <summary>
    /// Gain in decibels, transposition in semitones and pan (-1 = left, 1 = right), added to the instrument's.
    /// </summary>
    public float Gain { get; set; }
    public float Transpose { get; set; }
    public float PanOffset { get; set; }

    /// <summary>The random timing offset of notes in seconds, to humanise them.</summary>
    public float TimingJitter { get; set; }

    internal IReadOnlyList<SoundLayer> Layers { get; set; } = [];
}
