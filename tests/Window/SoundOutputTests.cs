/*
 * Plays a sound device with a named pipe that appears and vanishes while a real game process runs
 * on a virtual screen. Each of the two rounds moves the pipe to the path the game writes to,
 * listens until a sound arrives, takes the pipe away and waits for the game to log the loss.
 */
namespace Marchwyn.Tests.Window;

using Xunit;

public sealed class SoundOutputTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("sound").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task The_game_sounds_as_soon_as_there_is_a_device_and_again_when_it_returns()
    {
        string plugged = Path.Combine(folder, "plugged");
        string unplugged = Path.Combine(folder, "unplugged");
        using var screen = new VirtualScreen { SoundFile = Path.Combine(plugged, "pipe") };
        Assert.SkipUnless(screen.IsAvailable, "there is no virtual screen on this machine");
        Directory.CreateDirectory(unplugged);
        screen.Run("mkfifo", Path.Combine(unplugged, "pipe"));
        using var game = new GameProcess(screen, "--server", "127.0.0.1", "--scene", "playground");
        game.WaitFor("there is no sound device");
        var cancellation = TestContext.Current.CancellationToken;

        for (int i = 0; i < 2; i++)
        {
            // Renaming the folder makes the pipe appear in one step, and the same pipe serves both
            // rounds.
            Directory.Move(unplugged, plugged);
            await Task.Run(Listen, cancellation).WaitAsync(TimeSpan.FromSeconds(60), cancellation);
            game.WaitFor("the sound device is gone");
        }

        void Listen()
        {
            // this waits until the game has opened the pipe, too
            using var samples = new BinaryReader(File.OpenRead(Path.Combine(plugged, "pipe")));
            // The open reader survives the move. The path is thus already gone when the reader
            // closes, and the game cannot open the pipe again before the next round.
            Directory.Move(plugged, unplugged);
            while (samples.ReadSingle() == 0)
            {
                // the sounds are still being rendered
            }
        }
    }
}
