namespace Marchwyn.Tests.Game;

using System.Numerics;
using Marchwyn.Battlefield;
using Marchwyn.Core;
using Marchwyn.Engine;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;

/// <summary>The island, with the armies that a test puts there.</summary>
internal sealed class Battleground : IDisposable
{
    private readonly GameWorld game = new();

    public Battleground()
    {
        World.Current.Scenes.LoadNow("InGamePools_Scene");
        game.EnterRoom();
        World.Current.Scenes.LoadNow("Level_02_MagicForest", isLevel: true);
        SwarmSpawnController.Instance.SpawnBots = false;
        game.Advance(1);
        GameState.Instance.CurrentPlayMode = GameState.PlayMode.Battle;
        TimeController.Instance.IsGameRunning = true;
    }

    public void Advance(double seconds = 0.04) => game.Advance(seconds);

    /// <summary>A standing army: the local player's with his own number, else a bot's that doesn't think.</summary>
    public SwarmController Muster(int id, int soldiers, Vector2 place)
    {
        bool isPlayer = id == Multiplayer.Client.LocalPlayer.Actor;
        byte[] values = new UnitValues
        {
            OwnerID = id, PlayerType = (byte)(isPlayer ? 1 : 2), BoidCount = (ushort)soldiers, SpawnPosition = place,
            IsActive = true, HeroID = 100, AiDifficulty = AI.AiStrength.None,
        }.WriteBytes();
        var create = isPlayer ? Multiplayer.Create : (Func<string, Vector3, Quaternion, object?[], SceneObject?>)Multiplayer.CreateForRoom;
        create("SwarmGroup", Vector3.Zero, Quaternion.Identity, [values]);
        var swarm = create("Swarm", Vector3.Zero, Quaternion.Identity, [values])!.Need<SwarmController>(); // the test is in a room
        swarm.CurrentSubSwarmState = SwarmController.SubSwarmState.Normal; // else nobody could hurt it for a while
        return swarm;
    }

    public void Dispose() => game.Dispose();
}
