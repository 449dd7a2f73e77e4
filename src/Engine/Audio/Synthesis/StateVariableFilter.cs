namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>A second-order filter whose cutoff can change at any sample without clicks.</summary>
internal struct StateVariableFilter
{
    private float state1;
    private float state2;
    private float damping;
    private float a1;
    private float a2;
    private float a3;

    /// <summary>Sets the cutoff in hertz and the resonance from 0 (flat) to 1 (ringing).</summary>
    public void SetCutoff(float frequency, float resonance = 0)
    {
        float g = MathF.Tan(MathF.PI * Math.Clamp(frequency, 5, 0.45f * Mixer.SampleRate) / Mixer.SampleRate);
        damping = 1.414f - 1.37f * Math.Clamp(resonance, 0, 1);
        a1 = 1 / (1 + g * (g + damping));
        a2 = g * a1;
        a3 = g * a2;
    }

    public float LowPass(float input)
    {
        Process(input, out _, out float low);
        return low;
    }

    public float HighPass(float input)
    {
        Process(input, out float band, out float low);
        return input - damping * band - low;
    }

    private void Process(float input, out float band, out float low)
    {
        float rest = input - state2;
        band = a1 * state1 + a2 * rest;
        low = state2 + a2 * state1 + a3 * rest;
        state1 = 2 * band - state1;
        state2 = 2 * low - state2;
    }
}
