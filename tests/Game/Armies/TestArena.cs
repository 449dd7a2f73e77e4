namespace Marchwyn.Tests.Game.Armies;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.SwarmLogic;
using Marchwyn.UI;

/// <summary>An arena in an offline room, for tests that spawn their own armies.</summary>
internal sealed class TestArena : IDisposable
{
    private readonly GameWorld game = new();
    private int lastId = 900;

    /// <summary>Free soldiers are off by default, because they would change the counts of passing armies.</summary>
    public TestArena(bool hasFreeSoldiers = false, string island = "Level_02_MagicForest")
    {
        game.EnterRoom();
        LogoAnimationCanvas.Instance.GoToIdle();
        World.Current.Scenes.LoadNow("InGamePools_Scene");
        World.Current.Scenes.LoadNow(island, isLevel: true);
        SwarmSpawnController.Instance.SpawnBots = false;
        Scenes.FindByName("FreeSoldiers")!.SetActive(hasFreeSoldiers);
        game.Advance();
    }

    /// <summary>The local player's army, one swarm at each position.</summary>
    public static SwarmGroupController SpawnPlayerArmy(int soldiers, params ReadOnlySpan<Vector2> positions) =>
        ScriptedArmy.Spawn(Multiplayer.Client.LocalPlayer.Actor, true, soldiers, positions);

    /// <summary>A bot army without AI, which moves only on the test's orders.</summary>
    public SwarmGroupController SpawnBotArmy(int soldiers, Vector2 position) =>
        ScriptedArmy.Spawn(++lastId, false, soldiers, position);

    /// <summary>Ends the start protection of the army's first swarm and returns that swarm.</summary>
    public static SwarmController EndProtection(SwarmGroupController army)
    {
        army.GetSwarms()[0].CurrentSubSwarmState = SwarmController.SubSwarmState.Normal;
        return army.GetSwarms()[0];
    }

    /// <summary>The components of this type on all active objects.</summary>
    public static List<T> FindAll<T>()
        where T : class =>
        [.. World.Current.Scenes.All.SelectMany(scene => scene.Roots).SelectMany(root => root.GetAllInChildren<T>())];

    /// <summary>Fixes the camera on a ground point.</summary>
    public void LookAt(Vector2 point)
    {
        CameraController.Instance.IsEnabled = false;
        CameraController.Instance.Object.Position = new Vector3(point.X, 100, point.Y - 100);
        Advance(0.12);
    }

    public void Advance(double seconds = 0.04) => game.Advance(seconds);

    public void Dispose() => game.Dispose();
}
