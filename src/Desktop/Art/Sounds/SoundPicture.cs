/*
 * Paints a stereo sound as a picture of fixed size, whatever the sound's length. Draw mixes the
 * channels down, then fills each column twice: DrawPitches paints the spectrum around that moment
 * in the upper part, and DrawSwing the range of the samples below it. The lines for frequency and
 * time go on top at the end. RowOf and DrawPitches must use the same logarithmic scale, or the
 * lines would mark wrong pitches.
 */
namespace Marchwyn.Desktop.Art.Sounds;

using Marchwyn.Engine.Audio;
using NAudio.Dsp;
using SkiaSharp;

/// <summary>
/// Draws a sound's spectrogram above its waveform: time to the right, 40 Hz to 20 kHz upwards with lines at 100, 1,000
/// and 10,000 Hz, and brightness over a range of 85 dB.
/// </summary>
internal static class SoundPicture
{
    private const int Width = 700;
    private const int Height = 330;
    private const int SwingHeight = 60;
    private const double Lowest = 40;
    /// <summary>
    /// The highest frequency divided by the lowest: 40 * 500 = 20,000 Hz.
    /// </summary>
    private const double Reach = 500;

    public static SKBitmap Draw(short[] samples)
    {
        // The samples alternate between left and right. Half their sum divided by 32,768 is the
        // same as the sum divided by 65,536, which gives -1 to 1.
        var mono = new float[samples.Length / 2];
        for (int i = 0; i < mono.Length; i++)
            mono[i] = (samples[2 * i] + samples[2 * i + 1]) / 65536f;

        var picture = new SKBitmap(Width, Height + SwingHeight);
        using var canvas = new SKCanvas(picture);
        canvas.Clear(SKColors.Black);
        for (int x = 0; x < Width; x++)
        {
            DrawPitches(picture, x, mono);
            DrawSwing(picture, x, mono);
        }

        using var line = new SKPaint { Color = new SKColor(255, 255, 255, 70) };
        foreach (double hertz in new[] { 100, 1000, 10000 })
            canvas.DrawLine(0, RowOf(hertz), Width, RowOf(hertz), line);
        double seconds = mono.Length / (double)Mixer.Rate;
        // Time marks are 2, 0.5 or 0.1 seconds apart, depending on the length; a sound of 5
        // seconds gets one every 70 pixels.
        for (
            double second = 0;
            second < seconds;
            second +=
                    seconds > 8 ? 2
                    : seconds > 2 ? 0.5
                    : 0.1
        )
            canvas.DrawLine(
                (float)(second / seconds * Width),
                Height - 8,
                (float)(second / seconds * Width),
                Height,
                line
            );
        return picture;
    }

    /// <summary>
    /// 40 Hz is at the bottom (330) and 20 kHz at the top (0); 1,000 Hz comes to about 159.
    /// </summary>
    private static float RowOf(double hertz) => (float)(Height * (1 - Math.Log(hertz / Lowest) / Math.Log(Reach)));

    // long windows resolve low frequencies; short ones place high frequencies in time
    private static void DrawPitches(SKBitmap picture, int x, float[] mono)
    {
        // The product is computed as a long because it would overflow an int from about 3 million
        // samples.
        int place = (int)((long)mono.Length * x / Width);
        float[] deep = Look(mono, place, 13),
            middle = Look(mono, place, 11),
            high = Look(mono, place, 9);
        for (int y = 0; y < Height; y++)
        {
            double hertz = Lowest * Math.Pow(Reach, 1 - (y + 1.0) / Height);
            float[] look =
                hertz < 500 ? deep
                : hertz < 3000 ? middle
                : high;
            // Look returns half as many values as its window has samples, so the window's length
            // is 2 * look.Length.
            double bin = hertz * 2 * look.Length / Mixer.Rate;
            // Leaves room for the next bin, which the interpolation reads.
            int low = Math.Min((int)bin, look.Length - 2);
            // -100 dB and below gives 0, -15 dB and above gives 1.
            double strength = Math.Clamp((look[low] + (look[low + 1] - look[low]) * (bin - low) + 100) / 85, 0, 1);
            picture.SetPixel(
                x,
                y,
                SKColor.FromHsl((float)(260 - 220 * strength), 90, (float)(65 * strength * strength))
            );
        }
    }

    private static float[] Look(float[] mono, int place, int bits)
    {
        int length = 1 << bits;
        var window = new Complex[length];
        for (int i = 0; i < length; i++)
        {
            // The window is centred on the place; beyond the sound's ends its values stay 0, like
            // silence.
            int at = place - length / 2 + i;
            if (at >= 0 && at < mono.Length)
                window[i].X = mono[at] * (float)FastFourierTransform.HannWindow(i, length);
        }
        FastFourierTransform.FFT(true, bits, window);
        // The forward transform divides by the length, and the Hann window halves the amplitude,
        // so a full-scale sine peaks at 1/4; squared and times 16, that is 0 dB. The tiny addend
        // keeps the logarithm finite in silence. The upper half only mirrors the lower for real
        // input.
        return
        [
            .. window.Take(length / 2).Select(bin => 10 * MathF.Log10(16 * (bin.X * bin.X + bin.Y * bin.Y) + 1e-18f)),
        ];
    }

    private static void DrawSwing(SKBitmap picture, int x, float[] mono)
    {
        int first = (int)((long)mono.Length * x / Width);
        // A column gets at least one sample, even if the sound has fewer samples than the picture
        // has columns.
        int end = Math.Max(first + 1, (int)((long)mono.Length * (x + 1) / Width));
        float most = mono[first..end].Max(),
            least = mono[first..end].Min();
        for (int y = Middle(most); y <= Middle(least); y++)
            picture.SetPixel(x, y, SKColors.White);

        // Silence lies at row 360. The clamp keeps the rows between 330 and 389, the last one; a
        // sample of -1 would fall on 390, outside the picture.
        static int Middle(float sample) => Height + (int)(SwingHeight / 2 * (1 - Math.Clamp(sample, -0.99f, 0.99f)));
    }
}
