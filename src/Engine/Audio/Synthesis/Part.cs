namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>What one instrument plays in a sound. Its members are the attributes of content files.</summary>
internal sealed class Part
{
    /// <summary>The notes; how they are written stands at the class Note.</summary>
    public string Notes { get; set; } = "x";

    /// <summary>The beat at which the first note begins, and how often all of them are played.</summary>
    public float At { get; set; }
    public int Times { get; set; } = 1;

    /// <summary>An instrument from patches.xml; a part without one describes its own.</summary>
    public string? Patch { get; set; }

    /// <summary>Decibels, semitones and place (-1 = left, 1 = right) on top of the instrument's own.</summary>
    public float Gain { get; set; }
    public float Transpose { get; set; }
    public float Side { get; set; }

    /// <summary>By how many seconds the notes miss their beat, as with living players.</summary>
    public float Loose { get; set; }

    internal IReadOnlyList<SoundLayer> Layers { get; set; } = [];
}
