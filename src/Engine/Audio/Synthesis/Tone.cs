namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>A source of samples whose frequency may change with each sample.</summary>
internal abstract class Tone
{
    public const int Rate = Mixer.Rate;

    /// <summary>The next sample, at a frequency in hertz.</summary>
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
