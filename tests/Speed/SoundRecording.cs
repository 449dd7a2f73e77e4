/*
 * Plays a match and then a tour of the menus against a server in the same process, and writes the
 * mixer's output to two WAV files. Record does the work for both: it advances the world frame by
 * frame, reads just as much sound, and measures loudness, peak and mixing time until its callback
 * returns false. Run has to start the server before it opens the world, and to preload the sounds
 * before the first recording.
 */
namespace Marchwyn.Tests.Speed;

using System.Diagnostics;
using Marchwyn.Core;
using Marchwyn.Engine.Audio;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.Server;
using Marchwyn.UI;
using NAudio.Wave;

/// <summary>
/// Records the mixer during a whole match of eight fighting armies and a walk through the menus, and times the mixing.
/// The recordings stay in the temporary folder, to be listened to.
/// </summary>
internal static class SoundRecording
{
    private const int FramesPerSecond = 50;

    private static readonly GameScreen[] Walk =
    [
        GameScreen.MainScreen,
        GameScreen.SkillCardMenu,
        GameScreen.Hero,
        GameScreen.Shop,
        GameScreen.Quest,
        GameScreen.League,
        GameScreen.Settings,
        GameScreen.MainScreen,
    ];

    private static GameScreen Screen => MainUIController.Instance.CurrentGameScreen;

    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("marchwyn-sound-").FullName;
        int port = Ports.Free();
        using var server = ServerProgram.Build([$"--port={port}", "--embedded", $"--database={folder}/backend.db"]);
        server.StartAsync().Wait();
        using var world = new World(
            new WorldSettings
            {
                ContentFolder = ContentLocator.Find(),
                GameAssemblies = [typeof(Balancing).Assembly],
                Seed = 1,
            }.WithPlayground()
        );
        (Multiplayer.Settings.Port, GameServer.Ready) = (port, Task.CompletedTask);
        // Waits until the sounds are loaded, so that this work doesn't fall into the recording.
        // The cache is deleted at the end, while the WAV files remain.
        world.Sounds.Preload(Path.Combine(folder, "cache")).Wait();
        world.Mixer.HasOutput = true;
        world.Scenes.LoadNow("battle", isLevel: true);
        world.Advance(0.1);

        Report.Title("The sound of a whole match");
        Record(
            world,
            Path.Combine(folder, "match.wav"),
            _ => Screen is not (GameScreen.MatchResult or GameScreen.MatchResultLiveMission)
        );
        Report.Title("The sound of the menus");
        Record(world, Path.Combine(folder, "menus.wav"), WalkThroughMenus);
        Directory.Delete(Path.Combine(folder, "cache"), recursive: true);
        server.StopAsync().Wait();
    }

    /// <summary>
    /// Opens the next screen every 400 frames, or 8 s. Frame 399 gives stop 1 and opens Walk[0],
    /// frame 3199 opens the eighth and last, and frame 3599 gives stop 9 and ends the recording, so
    /// the last screen is heard for 8 s too.
    /// </summary>
    private static bool WalkThroughMenus(int frame)
    {
        var (stop, remainder) = Math.DivRem(frame + 1, 8 * FramesPerSecond);
        if (remainder == 0 && stop <= Walk.Length)
            MainUIController.Instance.OpenScreen(Walk[stop - 1]);
        return stop <= Walk.Length;
    }

    private static void Record(World world, string path, Func<int, bool> goesOn)
    {
        using var file = new WaveFileWriter(path, new WaveFormat(Mixer.SampleRate, 2));
        // Both channels of one frame, a fiftieth of a second, so that the file's length keeps up
        // with simulated time.
        var samples = new float[2 * Mixer.SampleRate / FramesPerSecond];
        var mixing = new Stopwatch();
        var loudness = new LoudnessMeter();
        float peak = 0;
        for (int frame = 0; goesOn(frame); frame++)
        {
            // leaves the other threads time to answer requests and to load music
            Thread.Sleep(2);
            world.Advance(1.0 / FramesPerSecond);
            // Only the mixer's work is timed, without the pause and the simulation.
            mixing.Start();
            world.Mixer.Read(samples);
            mixing.Stop();
            peak = Math.Max(peak, samples.Max(Math.Abs));
            loudness.Add(samples);
            file.WriteSamples(samples, 0, samples.Length);
        }
        Report.Note($"{file.TotalTime.TotalSeconds:0} s, recorded in {path}");
        Report.Between("loudness", loudness.Loudness, -20, -14, "0.0 LUFS");
        // Full scale, a peak of 1, is 0 dB; the limit of -0.1 dB is a peak of about 0.989.
        Report.AtMost("peak", 20 * Math.Log10(peak), -0.1, "0.0 dB");
        // Mixing time per recorded time: a minute of sound may take 1.8 s to mix.
        Report.AtMost("share of a core that mixes", mixing.Elapsed / file.TotalTime, 0.03, "0.0 %");
    }
}
