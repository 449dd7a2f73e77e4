namespace Marchwyn.Tests.Game.Armies;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.SwarmLogic;
using Marchwyn.UI;

/// <summary>The first island with the local player's army and whoever a test puts there.</summary>
internal sealed class Island : IDisposable
{
    private readonly GameWorld game = new();
    private int lastId = 900;

    /// <summary>Free soldiers would join whoever comes by and upset his count: only some tests want them.</summary>
    public Island(bool hasFreeSoldiers = false)
    {
        game.EnterRoom();
        LogoAnimationCanvas.Instance.GoToIdle();
        World.Current.Scenes.LoadNow("InGamePools_Scene");
        World.Current.Scenes.LoadNow("Level_02_MagicForest", isLevel: true);
        SwarmSpawnController.Instance.SpawnBots = false;
        Scenes.FindByName("FreeSoldiers")!.SetActive(hasFreeSoldiers);
        game.Advance();
    }

    /// <summary>The local player's army, one swarm at each place.</summary>
    public static SwarmGroupController Own(int soldiers, params ReadOnlySpan<Vector2> places) =>
        March.Muster(Multiplayer.Client.LocalPlayer.Actor, true, soldiers, places);

    /// <summary>An army of nobody, that only goes where the test sends it.</summary>
    public SwarmGroupController Other(int soldiers, Vector2 place) => March.Muster(++lastId, false, soldiers, place);

    /// <summary>A new army's swarm, that can be hurt from its first moment on.</summary>
    public static SwarmController Exposed(SwarmGroupController army)
    {
        army.GetSwarms()[0].CurrentSubSwarmState = SwarmController.SubSwarmState.Normal;
        return army.GetSwarms()[0];
    }

    /// <summary>Nails the camera to a place of the island.</summary>
    public void LookAt(Vector2 place)
    {
        CameraController.Instance.IsEnabled = false;
        CameraController.Instance.Object.Position = new Vector3(place.X, 100, place.Y - 100);
        Advance(0.12);
    }

    public void Advance(double seconds = 0.04) => game.Advance(seconds);

    public void Dispose() => game.Dispose();
}
