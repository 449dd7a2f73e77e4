/*
 * Averages interleaved stereo samples to mono and paints a bitmap one pixel column at a time. For
 * each column, DrawSpectrumColumn colours the upper part from three Fourier transforms around that
 * moment, and DrawWaveformColumn fills the strip below. Lines and time ticks come last, since the
 * columns set pixels outright and would cover them. The caller owns the bitmap.
 */
namespace Marchwyn.Desktop.Art.Sounds;

using Marchwyn.Engine.Audio;
using NAudio.Dsp;
using SkiaSharp;

/// <summary>
/// Draws a sound's spectrogram above its waveform: time to the right, 40 Hz to 20 kHz upwards with lines at 100, 1,000
/// and 10,000 Hz, and brightness over a range of 85 dB.
/// </summary>
internal static class Spectrogram
{
    private const int Width = 700;
    private const int Height = 330;
    private const int WaveformHeight = 60;
    private const double MinFrequency = 40;
    private const double FrequencyRatio = 500;

    public static SKBitmap Draw(short[] samples)
    {
        var mono = new float[samples.Length / 2];
        // Dividing the sum of two samples by 65536 both averages and scales it: two of -32768 give
        // -1.
        for (int i = 0; i < mono.Length; i++)
            mono[i] = (samples[2 * i] + samples[2 * i + 1]) / 65536f;

        var bitmap = new SKBitmap(Width, Height + WaveformHeight);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Black);
        for (int x = 0; x < Width; x++)
        {
            DrawSpectrumColumn(bitmap, x, mono);
            DrawWaveformColumn(bitmap, x, mono);
        }

        using var line = new SKPaint { Color = new SKColor(255, 255, 255, 70) };
        foreach (double frequency in new[] { 100, 1000, 10000 })
            canvas.DrawLine(0, FrequencyToY(frequency), Width, FrequencyToY(frequency), line);
        double seconds = mono.Length / (double)Mixer.SampleRate;
        double interval =
            seconds > 8 ? 2
            : seconds > 2 ? 0.5
            : 0.1;
        for (double second = 0; second < seconds; second += interval)
        {
            float x = (float)(second / seconds * Width);
            canvas.DrawLine(x, Height - 8, x, Height, line);
        }
        return bitmap;
    }

    /// <summary>
    /// Inverts the mapping in DrawSpectrumColumn: 40 Hz gives 330, 1,000 Hz about 159 and 20 kHz 0.
    /// </summary>
    private static float FrequencyToY(double frequency) =>
        (float)(Height * (1 - Math.Log(frequency / MinFrequency) / Math.Log(FrequencyRatio)));

    // long windows resolve low frequencies; short ones place high frequencies in time
    private static void DrawSpectrumColumn(SKBitmap bitmap, int x, float[] mono)
    {
        // As an int, the product would overflow beyond about three million samples.
        int position = (int)((long)mono.Length * x / Width);
        float[] bass = ComputeSpectrum(mono, position, 13),
            mid = ComputeSpectrum(mono, position, 11),
            treble = ComputeSpectrum(mono, position, 9);
        for (int y = 0; y < Height; y++)
        {
            double frequency = MinFrequency * Math.Pow(FrequencyRatio, 1 - (y + 1.0) / Height);
            float[] spectrum =
                frequency < 500 ? bass
                : frequency < 3000 ? mid
                : treble;
            double bin = frequency * 2 * spectrum.Length / Mixer.SampleRate;
            // Stops one short of the end so that low + 1 exists for the interpolation.
            int low = Math.Min((int)bin, spectrum.Length - 2);
            // -100 dB gives 0 and -15 dB gives 1.
            double strength = Math.Clamp(
                (spectrum[low] + (spectrum[low + 1] - spectrum[low]) * (bin - low) + 100) / 85,
                0,
                1
            );
            bitmap.SetPixel(
                x,
                y,
                SKColor.FromHsl((float)(260 - 220 * strength), 90, (float)(65 * strength * strength))
            );
        }
    }

    private static float[] ComputeSpectrum(float[] mono, int position, int bits)
    {
        int length = 1 << bits;
        var window = new Complex[length];
        for (int i = 0; i < length; i++)
        {
            // Centres the window on the position; parts beyond the sound's ends stay zero.
            int index = position - length / 2 + i;
            if (index >= 0 && index < mono.Length)
                window[i].X = mono[index] * (float)FastFourierTransform.HannWindow(i, length);
        }
        FastFourierTransform.FFT(true, bits, window);
        // The forward transform divides by the length and the Hann window halves the amplitude, so
        // a full-scale sine peaks near 1/4; the factor 16 brings its power to 0 dB. The tiny
        // addend turns silence into -180 dB instead of minus infinity.
        return
        [
            .. window.Take(length / 2).Select(bin => 10 * MathF.Log10(16 * (bin.X * bin.X + bin.Y * bin.Y) + 1e-18f)),
        ];
    }

    private static void DrawWaveformColumn(SKBitmap bitmap, int x, float[] mono)
    {
        int first = (int)((long)mono.Length * x / Width);
        // With fewer samples than columns, ranges would otherwise be empty, and Max would throw.
        int end = Math.Max(first + 1, (int)((long)mono.Length * (x + 1) / Width));
        float max = mono[first..end].Max(),
            min = mono[first..end].Min();
        for (int y = SampleToY(max); y <= SampleToY(min); y++)
            bitmap.SetPixel(x, y, SKColors.White);

        // Unclamped, -1 would land on row 390, just below the bitmap; -0.99 gives 389.
        static int SampleToY(float sample) =>
            Height + (int)(WaveformHeight / 2 * (1 - Math.Clamp(sample, -0.99f, 0.99f)));
    }
}
