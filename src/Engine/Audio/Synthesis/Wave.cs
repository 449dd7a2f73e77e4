namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>The tone generators that a layer can use.</summary>
internal enum Wave
{
    Sine,
    Triangle,
    Saw,
    Square,

    /// <summary>White noise: hiss, breath, sand.</summary>
    Noise,

    /// <summary>Pink noise: wind, sea, fire.</summary>
    Wind,

    /// <summary>A plucked string: lyre, harp, lute.</summary>
    String,

    /// <summary>A struck body that rings with <see cref="SoundLayer.Modes"/>: bell, blade, coin, wood.</summary>
    Struck,

    /// <summary>A voice that says <see cref="SoundLayer.Say"/>.</summary>
    Voice,
}
