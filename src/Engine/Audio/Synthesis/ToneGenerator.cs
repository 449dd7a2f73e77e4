namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>A source of samples whose frequency may change with each sample.</summary>
internal abstract class ToneGenerator
{
    public const int SampleRate = Mixer.SampleRate;

    /// <summary>The next sample, at a frequency in hertz.</summary>
    public abstract float Next(float frequency);

    public static ToneGenerator Create(SoundLayer layer, float frequency, float seconds, RandomNumbers random) =>
        layer.Wave switch
        {
            Wave.Noise => new NoiseGenerator(random, isPink: false),
            Wave.Wind => new NoiseGenerator(random, isPink: true),
            Wave.String => new PluckedString(frequency, layer, random),
            Wave.Struck => new ModalResonator(frequency, layer, random),
            Wave.Voice => new FormantVoice(layer, seconds, random),
            _ => new Oscillator(layer, random),
        };
}
