namespace Marchwyn.Tests.Balance;

using Marchwyn.Core;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Microsoft.Extensions.Time.Testing;

/// <summary>
/// The whole game without a window or server, at its main screen. Offline rooms and a fixed clock make it repeatable.
/// </summary>
internal sealed class HeadlessGame : IDisposable
{
    private readonly World world;

    public HeadlessGame(int seed, int playerLevel)
    {
        world = new World(
            new WorldSettings
            {
                ContentFolder = ContentLocator.Find(),
                GameAssemblies = [typeof(Balancing).Assembly],
                Seed = seed,
            }
        );
        DeviceClock.Provider = Clock;
        // the probes of a server would take real time
        GameServer.Ready = new TaskCompletionSource().Task;
        TutorialController.SkipForNewProfile();
        Preferences.Set(nameof(Level.PlayerLevel), playerLevel);
        // he would be reminded of empty slots before each match
        Preferences.Set(UINotFullyEquiped.AskKey, false);
        // the room's name contains the player's id, and decides the sizes of the groups of free soldiers
        Preferences.Set(BackendAddress.GetKey("RoomsSecret", GameServer.Address), new string('0', 2 * UserSecret.Size));
        world.Scenes.LoadNow(SceneNames.Start);
        AppStartController.Instance.Destroy();
        ServerCommunicationController.Instance.IsEnabled = false;
        NetworkController.Instance.DebugOfflineMode = true;
        // this program runs 25 frames a second, which must not count as a slow device
        Scenes.Find<PerformanceMonitorController>()!.TargetMinFramesPerSec = 25;
        OpenMenus();
    }

    public FakeTimeProvider Clock { get; } = new(new DateTimeOffset(2026, 5, 4, 12, 0, 0, TimeSpan.Zero));

    public void Step() => world.Advance(Time.Step);

    public void Until(Func<bool> condition, double seconds)
    {
        for (int steps = 0; !condition(); steps++)
        {
            if (steps * Time.Step > seconds)
                throw new TimeoutException("the game is stuck");
            Step();
        }
    }

    public void Dispose() => world.Dispose();

    private void OpenMenus()
    {
        Step();
        Scenes.Find<Multiplayer>()!.StopRoutines();
        GameServer.Ready = Task.CompletedTask;
        // the tuning file is already applied; a server would send the same one
        Balancing.Instance.ParseBalancing("{}");
        bool isLoaded = false;
        MainUIController.Instance.StartRoutine(Load());
        Until(() => isLoaded, 60);
        SaveController.Instance.LoadSave();
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        world.Advance(1);

        IEnumerator<Wait> Load()
        {
            yield return MainUIController.Instance.StartRoutine(LogoAnimationCanvas.Instance.LoadAdditionalScenes());
            isLoaded = true;
        }
    }
}
