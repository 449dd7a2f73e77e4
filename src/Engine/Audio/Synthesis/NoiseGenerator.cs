namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>White or pink noise.</summary>
internal sealed class NoiseGenerator(RandomNumbers random, bool isPink) : ToneGenerator
{
    private float slow;
    private float medium;
    private float fast;

    public override float Next(float frequency)
    {
        float white = random.Range(-1f, 1f);
        if (!isPink)
            return white * 0.6f;

        // three staggered low-pass filters whose sum falls by 3 dB per octave
        slow = 0.99765f * slow + white * 0.0990460f;
        medium = 0.96300f * medium + white * 0.2965164f;
        fast = 0.57000f * fast + white * 1.0526913f;
        return (slow + medium + fast + white * 0.1848f) * 0.2f;
    }
}
