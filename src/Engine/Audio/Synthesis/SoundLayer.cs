namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>
/// One layer of a patch: a tone generator and its processing. Its properties are attributes in content files; curves
/// are over the seconds since the note's start.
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

    /// <summary>The reverb send, 0 to 1.</summary>
    public float ReverbSend { get; set; }

    /// <summary>
    /// The envelope in seconds: attack to full level, decay to <see cref="Sustain"/>, release after the note ends.
    /// </summary>
    public float Attack { get; set; } = 0.003f;
    public float Decay { get; set; }
    public float Sustain { get; set; }
    public float Release { get; set; } = 0.08f;

    /// <summary>An amplitude curve, multiplied with the envelope.</summary>
    public Curve? Swell { get; set; }

    /// <summary>Pitch bend in semitones.</summary>
    public Curve? Bend { get; set; }

    /// <summary>Vibrato depth in semitones; <see cref="VibratoRate"/> is in hertz.</summary>
    public float Vibrato { get; set; }
    public float VibratoRate { get; set; } = 5.5f;

    /// <summary>Filter cutoffs in hertz.</summary>
    public Curve? HighPass { get; set; }
    public Curve? LowPass { get; set; }

    /// <summary>Filter resonance, 0 to 1.</summary>
    public float Resonance { get; set; }

    /// <summary>Warm distortion, 0 = none.</summary>
    public float Drive { get; set; }

    /// <summary>
    /// Frequency modulation: the modulator's frequency ratio; <see cref="Fm"/> is the modulation index.
    /// </summary>
    public float FmRatio { get; set; } = 1;
    public Curve? Fm { get; set; }

    /// <summary>The duty cycle of a square wave.</summary>
    public float Width { get; set; } = 0.5f;

    /// <summary>How hard a string is plucked or a voice shouts, 0 to 1.</summary>
    public float Brightness { get; set; } = 0.5f;

    /// <summary>The resonances of a struck body.</summary>
    public ResonantMode[] Modes { get; set; } = [new(1, 1, 1)];

    /// <summary>The phonemes that a voice says during a note, one per letter.</summary>
    public string Say { get; set; } = "a";

    /// <summary>The relative length of the vocal tract: 1 = a man, 0.8 = a woman, 1.15 = a giant.</summary>
    public float Size { get; set; } = 1;

    /// <summary>Roughness of a voice, 0 to 1.</summary>
    public float Roughness { get; set; } = 0.2f;

    /// <summary>The number of unison copies, spread in pitch (semitones), time (seconds) and pan (0 to 1).</summary>
    public int Copies { get; set; } = 1;
    public float Detune { get; set; }
    public float Scatter { get; set; }
    public float Spread { get; set; }
}
