/*
 * Writes each matching sound as a .wav file and all their pictures, with a line of levels, on one
 * PNG sheet. Run loads the sounds one by one, prints and collects their descriptions and pictures,
 * and writes the .wav files as it goes; Save lays out the sheet once all are done.
 */
namespace Marchwyn.Desktop.Art.Sounds;

using System.Globalization;
using Marchwyn.Desktop.Art.Lettering;
using Marchwyn.Engine.Audio;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Runtime;
using NAudio.Wave;
using SkiaSharp;

/// <summary>
/// Renders the spectrograms and levels of sounds on one preview sheet, and writes a .wav file for each:
/// <c>dotnet run --project src/Desktop -- sounds battle/ out.png</c>. A name is any part of a path.
/// </summary>
public static class SoundSheet
{
    public static void Run(string content, string name, string file)
    {
        using var world = new World(new WorldSettings { ContentFolder = content });
        var spectrograms = new List<(SKBitmap Bitmap, string Title)>();
        // The match is case-sensitive and may lie anywhere in the path, so "battle/" selects a
        // whole folder.
        string[] paths = [.. world.Sounds.Paths.Where(path => path.Contains(name))];
        if (paths.Length == 0)
            throw new ContentException($"{content}/sounds: no sound's path contains '{name}'");
        foreach (string path in paths)
        {
            if (world.Sounds.Find(path) is not { } sound)
                continue;
            // The samples are read only after loading.
            sound.Load();
            short[] samples = [.. sound.RenderedSamples ?? []];
            string description = Describe(path, samples);
            Console.WriteLine(description);
            spectrograms.Add((Spectrogram.Draw(samples), description));

            // GetFullPath gives a bare "out.png" the current folder. The .wav files go next to the
            // sheet, and the slashes become hyphens so that no subfolders are needed: "battle/hit"
            // is written to "battle-hit.wav".
            string folder = Path.GetDirectoryName(Path.GetFullPath(file))!; // a file has a folder
            using var output = new WaveFileWriter(
                Path.Combine(folder, path.Replace('/', '-') + ".wav"),
                new WaveFormat(Mixer.SampleRate, 2)
            );
            output.WriteSamples(samples, 0, samples.Length);
        }
        Save(spectrograms, content, file);
    }

    private static string Describe(string path, short[] samples)
    {
        // The cast comes before Abs because Math.Abs throws for a short of -32,768.
        double peak = samples.Max(sample => Math.Abs((double)sample)) / short.MaxValue;
        // The mean square is a power, hence the factor 10 below, while the peak is an amplitude
        // and takes 20. A peak of half the range gives -6.0 dB; silence gives negative infinity.
        double power = samples.Average(sample => (double)sample * sample) / short.MaxValue / short.MaxValue;
        var (peakDecibels, meanDecibels) = (20 * Math.Log10(peak), 10 * Math.Log10(power));
        // Two samples, left and right, make one moment.
        double seconds = samples.Length / 2.0 / Mixer.SampleRate;
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{path, -28} {seconds, 6:0.00} s   peak {peakDecibels, 5:0.0} dB   mean {meanDecibels, 5:0.0} dB"
        );
    }

    private static void Save(List<(SKBitmap Bitmap, string Title)> spectrograms, string content, string file)
    {
        int columns = spectrograms.Count > 1 ? 2 : 1;
        // The first picture sets the size of all cells, so the others must be equally large. The
        // 24 extra pixels below hold the title.
        int width = spectrograms[0].Bitmap.Width + 4;
        int height = spectrograms[0].Bitmap.Height + 24;
        // Rounds the number of rows up: 5 sounds in 2 columns need (5 + 1) / 2 = 3.
        using var sheet = new SKBitmap(columns * width, (spectrograms.Count + columns - 1) / columns * height);
        using var canvas = new SKCanvas(sheet);
        var text = new SpecimenText(canvas, VectorFont.Load(content), new SystemFonts());
        for (int i = 0; i < spectrograms.Count; i++)
        {
            // Cells fill row by row: with 2 columns, index 3 goes to column 1 of row 1.
            var (bitmap, title) = spectrograms[i];
            canvas.DrawBitmap(bitmap, i % columns * width, i / columns * height, SKSamplingOptions.Default);
            text.Write(
                title,
                TextStyle.Plain,
                16,
                i % columns * width + 4,
                i / columns * height + bitmap.Height + 16,
                SKColors.Gold
            );
        }
        using var output = File.Create(file);
        sheet.Encode(output, SKEncodedImageFormat.Png, 100);
    }
}
