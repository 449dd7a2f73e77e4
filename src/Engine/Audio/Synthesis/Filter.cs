namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>A second-order filter whose cutoff can change at any sample without clicks.</summary>
internal struct Filter
{
    private float first;
    private float second;
    private float damping;
    private float a1;
    private float a2;
    private float a3;

    /// <summary>Sets the cutoff in hertz and the resonance from 0 (flat) to 1 (ringing).</summary>
    public void Set(float hertz, float resonance = 0)
    {
        float g = MathF.Tan(MathF.PI * Math.Clamp(hertz, 5, 0.45f * Mixer.Rate) / Mixer.Rate);
        damping = 1.414f - 1.37f * Math.Clamp(resonance, 0, 1);
        a1 = 1 / (1 + g * (g + damping));
        a2 = g * a1;
        a3 = g * a2;
    }

    public float Low(float input)
    {
        Split(input, out _, out float low);
        return low;
    }

    public float High(float input)
    {
        Split(input, out float band, out float low);
        return input - damping * band - low;
    }

    private void Split(float input, out float band, out float low)
    {
        float rest = input - second;
        band = a1 * first + a2 * rest;
        low = second + a2 * first + a3 * rest;
        first = 2 * band - first;
        second = 2 * low - second;
    }
}
