namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>What vibrates: an endless row of samples around zero, at the pitch that each call names.</summary>
internal abstract class Tone
{
    public const int Rate = Mixer.Rate;

    /// <summary>The next sample, at a pitch in hertz.</summary>
    public abstract float Next(float hertz);

    public static Tone Of(SoundLayer layer, float hertz, float seconds, RandomNumbers random) =>
        layer.Wave switch
        {
            Wave.Noise => new Noise(random, isSoft: false),
            Wave.Wind => new Noise(random, isSoft: true),
            Wave.String => new PluckedString(hertz, layer, random),
            Wave.Struck => new StruckBody(hertz, layer, random),
            Wave.Voice => new Throat(layer, seconds, random),
            _ => new Oscillator(layer, random),
        };
}
