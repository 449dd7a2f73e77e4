/*
 * Sets up a walk on an arena in an offline room, with the player's army and wandering others.
 * Begin enters the room, turns off the game's own bots, places the armies at the scene's spawn
 * points and then keeps sending the others to random places. Muster does the spawning, and as a
 * public static method it also serves callers that have no March component; it needs a room to be
 * joined already.
 */
namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;

/// <summary>The island with the player's army, which goes where he taps, and a few others that wander about.</summary>
public sealed class March : Component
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

        var places = Scenes
            .FindAllByTag("SpawnPoint")
            .ConvertAll(static place => Helpers.Vector3ToVector2(place.Position));
        // Without a StartPosition the arena must have at least two spawn points.
        Muster(Multiplayer.Client.LocalPlayer.Actor, true, Soldiers, StartPosition ?? places[1]);
        // Takes every second point and wraps around: of 8 points the armies get 2, 4, 6, 0 and
        // then 2 again. With an even number of points this never hits index 1, the player's
        // default.
        for (int i = 0; i < EnemySoldiers.Count; i++)
            enemies.Add(Muster(FirstBotId + i, false, EnemySoldiers[i], places[(i * 2 + 2) % places.Count]));
        InputController.Instance.AllowInput(true);
        // One army gets an order per round, so with four of them each waits about four seconds on
        // average. Without enemies the routine ends here.
        while (enemies.Count > 0)
        {
            yield return Wait.Seconds(RandomNumbers.Shared.Range(0.5f, 1.5f));
            enemies[RandomNumbers.Shared.Range(0, enemies.Count)]
                .MoveToPoint(
                    new Vector3(RandomNumbers.Shared.Range(-130f, 130f), 0, RandomNumbers.Shared.Range(-130f, 130f))
                );
        }
    }

    /// <summary>Spawns an army on all clients: the local player's, or a room-owned one without AI.</summary>
    public static SwarmGroupController Muster(int id, bool isOwn, int soldiers, params ReadOnlySpan<Vector2> places)
    {
        // BoidCount is the size of one swarm, not of the army, and the division drops the
        // remainder: 30 soldiers at 4 places make 7 each, 28 in all. At least one place is
        // required, or it divides by zero.
        var values = new UnitValues
        {
            OwnerID = id,
            PlayerType = (byte)(isOwn ? 1 : 2),
            BoidCount = (ushort)(soldiers / places.Length),
            HeroID = 100,
            IsActive = true,
            AiDifficulty = AI.AiStrength.None,
        };
        var army = Create("SwarmGroup", isOwn, values);
        foreach (var place in places)
        {
            // The same values serve for each swarm, because Create turns them into bytes before
            // the next change.
            values.SpawnPosition = place;
            Create("Swarm", isOwn, values);
        }
        return army.GetRequired<SwarmGroupController>();
    }

    private static SceneObject Create(string template, bool isOwn, UnitValues values)
    {
        byte[] payload = values.WriteBytes();
        return (
            isOwn
                ? Multiplayer.Create(template, Vector3.Zero, Quaternion.Identity, payload)
                : Multiplayer.CreateForRoom(template, Vector3.Zero, Quaternion.Identity, payload)
        )!; // only asked in a room
    }
}
