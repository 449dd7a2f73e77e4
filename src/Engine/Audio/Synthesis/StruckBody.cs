namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>Modal synthesis of a bell, blade or plank: each mode has its own frequency and decay time.</summary>
internal sealed class StruckBody : Tone
{
    private readonly Ring[] rings;

    public StruckBody(float hertz, SoundLayer layer, RandomNumbers random)
    {
        var found = new List<Ring>();
        foreach (var mode in layer.Modes)
        {
            // vary each strike: detune all modes but the fundamental, and vary all levels
            float pitch = hertz * mode.Ratio * (mode.Ratio == 1 ? 1 : 1 + random.Range(-0.004f, 0.004f));
            if (pitch < 0.45f * Rate)
                found.Add(new Ring(pitch, mode.Level * random.Range(0.85f, 1.15f), mode.Seconds));
        }
        rings = [.. found];
    }

    public override float Next(float hertz)
    {
        float sum = 0;
        for (int i = 0; i < rings.Length; i++)
            sum += rings[i].Next();
        return sum;
    }

    // a decaying phasor, rotated by a fixed angle each sample
    private struct Ring(float hertz, float level, float seconds)
    {
        private readonly float cos = MathF.Cos(MathF.Tau * hertz / Rate) * MathF.Pow(0.001f, 1 / (seconds * Rate));
        private readonly float sin = MathF.Sin(MathF.Tau * hertz / Rate) * MathF.Pow(0.001f, 1 / (seconds * Rate));
        private float x = level;
        private float y;

        public float Next()
        {
            (x, y) = (x * cos - y * sin, x * sin + y * cos);
            return y;
        }
    }
}
