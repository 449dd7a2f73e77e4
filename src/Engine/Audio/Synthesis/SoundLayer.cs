namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>
/// One source of a patch and what happens to it until it is heard. Its members are the attributes of content files;
/// curves run over the seconds of a note.
/// </summary>
internal sealed record SoundLayer
{
    public Wave Wave { get; set; }

    /// <summary>Decibels.</summary>
    public float Level { get; set; }

    /// <summary>Semitones above the written note.</summary>
    public float Tune { get; set; }

    /// <summary>-1 = left, 1 = right.</summary>
    public float Pan { get; set; }

    /// <summary>How much of it the room answers, 0 to 1.</summary>
    public float Room { get; set; }

    /// <summary>Seconds until full strength, then seconds in which it fades to <see cref="Sustain"/>, then to nothing after the note.</summary>
    public float Attack { get; set; } = 0.003f;
    public float Decay { get; set; }
    public float Sustain { get; set; }
    public float Release { get; set; } = 0.08f;

    /// <summary>Strength over the note, on top of the above; for swells.</summary>
    public Curve? Swell { get; set; }

    /// <summary>Semitones of departure from the pitch.</summary>
    public Curve? Bend { get; set; }

    /// <summary>Semitones up and down, and times a second.</summary>
    public float Vibrato { get; set; }
    public float VibratoRate { get; set; } = 5.5f;

    /// <summary>Filters in hertz: nothing below the first and nothing above the second gets through.</summary>
    public Curve? HighPass { get; set; }
    public Curve? LowPass { get; set; }

    /// <summary>How much the filters sing at their border, 0 to 1.</summary>
    public float Resonance { get; set; }

    /// <summary>Warm distortion, 0 = none.</summary>
    public float Drive { get; set; }

    /// <summary>A second sine that shakes the phase: its pitch as a multiple, and how strongly it does so.</summary>
    public float FmRatio { get; set; } = 1;
    public Curve? Fm { get; set; }

    /// <summary>Share of a square wave's upper half.</summary>
    public float Width { get; set; } = 0.5f;

    /// <summary>How hard a string is plucked or a voice shouts, 0 to 1.</summary>
    public float Bright { get; set; } = 0.5f;

    /// <summary>What rings in a struck body.</summary>
    public RingMode[] Modes { get; set; } = [new(1, 1, 1)];

    /// <summary>The sounds that a voice makes during a note, one a letter.</summary>
    public string Say { get; set; } = "a";

    /// <summary>The length of a speaker's throat: 1 = a man, 0.8 = a woman, 1.15 = a giant.</summary>
    public float Size { get; set; } = 1;

    /// <summary>Roughness of a voice, 0 to 1.</summary>
    public float Rough { get; set; } = 0.2f;

    /// <summary>So many play together, spread in pitch (semitones), time (seconds) and from left to right (0 to 1).</summary>
    public int Copies { get; set; } = 1;
    public float Detune { get; set; }
    public float Scatter { get; set; }
    public float Spread { get; set; }
}
