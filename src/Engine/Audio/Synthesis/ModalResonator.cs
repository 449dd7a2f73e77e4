namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>Modal synthesis of a bell, blade or plank: each mode has its own frequency and decay time.</summary>
internal sealed class ModalResonator : ToneGenerator
{
    private readonly Partial[] partials;

    public ModalResonator(float frequency, SoundLayer layer, RandomNumbers random)
    {
        var audible = new List<Partial>();
        foreach (var mode in layer.Modes)
        {
            // vary each strike: detune all modes but the fundamental, and vary all levels
            float pitch = frequency * mode.Ratio * (mode.Ratio == 1 ? 1 : 1 + random.Range(-0.004f, 0.004f));
            if (pitch < 0.45f * SampleRate)
                audible.Add(new Partial(pitch, mode.Level * random.Range(0.85f, 1.15f), mode.Seconds));
        }
        partials = [.. audible];
    }

    public override float Next(float frequency)
    {
        float sum = 0;
        for (int i = 0; i < partials.Length; i++)
            sum += partials[i].Next();
        return sum;
    }

    // a decaying phasor, rotated by a fixed angle each sample
    private struct Partial(float frequency, float level, float seconds)
    {
        private readonly float cos =
            MathF.Cos(MathF.Tau * frequency / SampleRate) * MathF.Pow(0.001f, 1 / (seconds * SampleRate));
        private readonly float sin =
            MathF.Sin(MathF.Tau * frequency / SampleRate) * MathF.Pow(0.001f, 1 / (seconds * SampleRate));
        private float x = level;
        private float y;

        public float Next()
        {
            (x, y) = (x * cos - y * sin, x * sin + y * cos);
            return y;
        }
    }
}
