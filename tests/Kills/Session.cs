namespace Marchwyn.Tests.Kills;

using Marchwyn.Core;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Tutorial;
using Microsoft.Extensions.Time.Testing;

/// <summary>One run of the game on a profile, without a window or server. Its number decides all that happens.</summary>
internal sealed class Session : IDisposable
{
    private readonly World world;
    private readonly PlayerActions player;
    private readonly int run;

    public Session(string folder, int run)
    {
        this.run = run;
        world = new World(
            new WorldSettings
            {
                ContentFolder = ContentLocator.Find(),
                PlayerFolder = folder,
                GameAssemblies = [typeof(Balancing).Assembly],
            }
        );
        var clock = new FakeTimeProvider(
            new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero).AddDays(run % KillTest.KillsPerProfile * 30)
        );
        DeviceClock.Provider = clock;
        // a game that runs on this machine has its server on the default port
        Multiplayer.Settings.Port = 1;
        GameServer.Ready = new TaskCompletionSource().Task;
        // before all other listeners, which may change what was loaded
        SaveController.OnSaveGameLoaded += () => LoadedBelongings = Belongings.Read();
        TutorialController.SkipForNewProfile();
        world.Scenes.LoadNow("Start");
        AppStartController.Instance.Destroy();
        player = new PlayerActions(new RandomNumbers(run), clock);
    }

    /// <summary>What the save held, before the waiting rewards were granted.</summary>
    public Belongings LoadedBelongings { get; private set; }

    /// <summary>The first step loads the save, each further one is an action. Returns the step's name.</summary>
    public string Step()
    {
        if (SaveController.Instance.SavegameLoaded)
            return player.Act();
        RandomNumbers.Shared.Seed(run);
        SaveController.Instance.LoadSave();
        return nameof(SaveController.LoadSave);
    }

    public void Dispose() => world.Dispose();
}
