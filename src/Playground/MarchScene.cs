/*
 * Sets up an offline arena with the player's army and others that wander at random. Begin enters
 * the room, turns off the game's own bots, has ScriptedArmy spawn the armies at the scene's spawn
 * points, and then sends one randomly picked enemy at a time to a new place.
 */
namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Battlefield;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;

/// <summary>Spawns the player's army, which follows taps, and a few others that wander about.</summary>
public sealed class MarchScene : Component
{
    private const int FirstBotId = 900;

    private readonly List<SwarmGroupController> enemies = [];

    public string Arena { get; set; }

    /// <summary>The player's soldiers.</summary>
    public int Soldiers { get; set; } = 30;

    /// <summary>Null for a spawn point.</summary>
    public Vector2? StartPosition { get; set; }

    /// <summary>The soldier count of each other army.</summary>
    public List<int> EnemySoldiers { get; set; } = [];

    protected override void Started() => StartRoutine(Begin());

    private IEnumerator<Wait> Begin()
    {
        yield return StartRoutine(OfflineRoom.Enter(Arena));
        SwarmSpawnController.Instance.SpawnBots = false;

        var spawnPoints = Scenes
            .FindAllByTag(UnitCreator.SpawnPointTag)
            .ConvertAll(static point => Helpers.Vector3ToVector2(point.Position));
        // The second spawn point is read only if StartPosition is null; the arena then needs at
        // least two.
        ScriptedArmy.Spawn(Multiplayer.Client.LocalPlayer.Actor, true, Soldiers, StartPosition ?? spawnPoints[1]);
        // The index moves on by two and wraps around: with 6 points the armies get 2, 4, 0 and
        // then 2 again, so they share points once there are more than three of them.
        for (int i = 0; i < EnemySoldiers.Count; i++)
            enemies.Add(
                ScriptedArmy.Spawn(
                    FirstBotId + i,
                    false,
                    EnemySoldiers[i],
                    spawnPoints[(i * 2 + 2) % spawnPoints.Count]
                )
            );
        InputController.Instance.AllowInput(true);
        // Ends the routine at once if there are no enemies, as there would be nobody to pick.
        while (enemies.Count > 0)
        {
            yield return Wait.Seconds(RandomNumbers.Shared.Range(0.5f, 1.5f));
            enemies[RandomNumbers.Shared.Range(0, enemies.Count)]
                .MoveToPoint(
                    new Vector3(RandomNumbers.Shared.Range(-130f, 130f), 0, RandomNumbers.Shared.Range(-130f, 130f))
                );
        }
    }
}
