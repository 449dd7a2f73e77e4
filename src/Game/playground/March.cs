/*
 * Sets up a match in an offline room and keeps it moving. Begin loads the scenes, opens the room,
 * musters the player's army and the others, and then allows input. After that it sends a random
 * one of the others to a random point every 0.5 to 1.5 seconds.
 */
namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine;
using Marchwyn.Network;
using Marchwyn.Rooms;
using Marchwyn.SwarmLogic;

/// <summary>The island with the player's army, which goes where he taps, and a few others that wander about.</summary>
public sealed class March : Component
{
    private const int FirstBotId = 900;

    private readonly List<SwarmGroupController> others = [];

    public string Arena { get; set; }

    /// <summary>The player's soldiers.</summary>
    public int Soldiers { get; set; } = 30;

    /// <summary>Those of the others.</summary>
    public List<int> Others { get; set; } = [];

    protected override void Started() => StartRoutine(Begin());

    private IEnumerator<Wait> Begin()
    {
        World.Current.Scenes.LoadNow("Start");
        World.Current.Scenes.LoadNow("InGamePools_Scene");
        World.Current.Scenes.LoadNow(Arena);
        Multiplayer.Client.PlayOffline(true);
        Multiplayer.Client.CreateRoom("March", new RoomOptions());
        // Muster needs the room, and the local player's actor number is read just after this.
        yield return Wait.Until(static () => Multiplayer.Client.IsInRoom);

        var places = Scenes.FindAllByTag("SpawnPoint").ConvertAll(static place => Helpers.Vector3ToVector2(place.Position));
        // The player takes the second spawn point, so the arena needs at least two.
        Muster(Multiplayer.Client.LocalPlayer.Actor, 1, Soldiers, places[1]);
        // The others take every second place from index 2 on and wrap round: with 8 places, 2, 4,
        // 6, 0. Their ids count up from 900.
        for (int i = 0; i < Others.Count; i++)
            others.Add(Muster(FirstBotId + i, 2, Others[i], places[(i * 2 + 2) % places.Count]));
        InputController.Instance.AllowInput(true);
        // With no others the routine ends here.
        while (others.Count > 0)
        {
            yield return Wait.Seconds(RandomNumbers.Shared.Range(0.5f, 1.5f));
            others[RandomNumbers.Shared.Range(0, others.Count)].MoveToPoint(
                new Vector3(RandomNumbers.Shared.Range(-130f, 130f), 0, RandomNumbers.Shared.Range(-130f, 130f)));
        }
    }

    /// <summary>
    /// Creates a group and its swarm from the same payload, and returns the group's controller. The
    /// count must lie within 0 to 65535 to survive the cast to ushort.
    /// </summary>
    private static SwarmGroupController Muster(int id, byte playerType, int soldiers, Vector2 place)
    {
        var values = new UnitValues
        {
            OwnerID = id, PlayerType = playerType, BoidCount = (ushort)soldiers, SpawnPosition = place, IsActive = true, HeroID = 100,
            AiDifficulty = AI.AiStrength.None,
        };
        byte[] payload = values.WriteBytes();
        var create = playerType == 1 ? Multiplayer.Create : (Func<string, Vector3, Quaternion, object?[], SceneObject?>)Multiplayer.CreateForRoom;
        var army = create("SwarmGroup", Vector3.Zero, Quaternion.Identity, [payload])!; // the player is in a room
        create("Swarm", Vector3.Zero, Quaternion.Identity, [payload]);
        return army.Need<SwarmGroupController>();
    }
}
