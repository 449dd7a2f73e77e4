namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>The kinds of sources that a layer of a patch may have.</summary>
internal enum Wave
{
    Sine,
    Triangle,
    Saw,
    Square,

    /// <summary>White noise: hiss, breath, sand.</summary>
    Noise,

    /// <summary>Noise with as much in each octave: wind, sea, fire.</summary>
    Wind,

    /// <summary>A plucked string: lyre, harp, lute.</summary>
    String,

    /// <summary>A struck thing that rings in <see cref="SoundLayer.Modes"/>: bell, blade, coin, wood.</summary>
    Struck,

    /// <summary>A human throat that says <see cref="SoundLayer.Say"/>.</summary>
    Voice,
}
