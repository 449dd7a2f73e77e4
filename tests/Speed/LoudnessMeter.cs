/*
 * Weights interleaved stereo samples with two filters per channel, collects their power in blocks
 * of 0.4 s, and averages the blocks that are loud enough. Add may get pieces of any length, as the
 * filters, power and count carry over between calls.
 */
namespace Marchwyn.Tests.Speed;

using Marchwyn.Engine.Audio;
using NAudio.Dsp;

/// <summary>Measures how loud a whole recording is, in LUFS as of EBU R 128.</summary>
internal sealed class LoudnessMeter
{
    private const int Channels = 2;
    private const int BlockSamples = Channels * Mixer.SampleRate * 2 / 5;
    private const double Silence = -70;
    private const double QuietestBelowAverage = 10;

    private readonly BiQuadFilter[] highPasses = CreateFilters(static () =>
        BiQuadFilter.HighPassFilter(Mixer.SampleRate, 38, 0.5f)
    );
    private readonly BiQuadFilter[] highShelves = CreateFilters(static () =>
        BiQuadFilter.HighShelf(Mixer.SampleRate, 1500, 1, 4)
    );
    private readonly List<double> blocks = [];
    private double power;
    private int count;

    /// <summary>
    /// Gates twice: if the blocks above -70 average -16, only those above -26 count in the result.
    /// At least one full block must be louder than -70, as Average throws on an empty sequence.
    /// </summary>
    public double Loudness => AverageLouderThan(AverageLouderThan(Silence) - QuietestBelowAverage);

    public void Add(ReadOnlySpan<float> samples)
    {
        foreach (float sample in samples)
        {
            int channel = count % Channels;
            float weighted = highShelves[channel].Transform(highPasses[channel].Transform(sample));
            power += weighted * weighted / (BlockSamples / Channels);
            if (++count < BlockSamples)
                continue;
            // Blocks don't overlap, and an unfinished last one never gets here.
            blocks.Add(power);
            (power, count) = (0, 0);
        }
    }

    private static BiQuadFilter[] CreateFilters(Func<BiQuadFilter> create) =>
        [.. Enumerable.Range(0, Channels).Select(_ => create())];

    /// <summary>
    /// The tiny addend keeps the logarithm finite: a power of 0 gives about -120.7, well below the
    /// gate.
    /// </summary>
    private static double ToLufs(double power) => 10 * Math.Log10(power + 1e-12) - 0.691;

    private double AverageLouderThan(double gate) => ToLufs(blocks.Where(block => ToLufs(block) > gate).Average());
}
