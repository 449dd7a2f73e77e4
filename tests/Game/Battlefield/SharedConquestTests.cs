/*
 * Runs several isolated games against one local server and checks that they agree on who conquered
 * what. Each game gets Prepare when it creates or joins the room, which shortens the conquest
 * times and records conquests as text. Until then advances the given games together until a
 * condition holds, as messages need time to travel. States are compared as short strings from
 * DescribeState, because objects cannot be shared between games. Games must be passed to Until for
 * as long as they take part.
 */
namespace Marchwyn.Tests.Game.Battlefield;

using System.Numerics;
using Marchwyn.ConquerObject;
using Marchwyn.Core;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.Rooms.Protocol;
using Marchwyn.SwarmLogic;
using Xunit;
using static Marchwyn.Tests.Game.SharedArena;

/// <summary>Several games in one room, whose fixed steps are out of phase.</summary>
public sealed class SharedConquestTests
{
    /// <summary>
    /// Each isolated game has its own copy of this list, which is why Cleo's can be empty while
    /// Ann's holds two entries. Read it through GetConquests, inside the right game.
    /// </summary>
    private static readonly List<string> Conquests = [];

    [Fact]
    public async Task Everybody_sees_a_conquest_once_and_newcomers_what_has_become_of_it()
    {
        await using var server = await StartServerAsync();
        using var ann = new IsolatedGame();
        using var ben = new IsolatedGame();
        using var cleo = new IsolatedGame();
        IsolatedGame[] both = [ann, ben];
        IsolatedGame[] all = [ann, ben, cleo];

        CreateRoom(ann, server.Port, Prepare);
        // Without other bots nobody else can conquer anything or change the number of soldiers.
        ann.Run(static () => SwarmSpawnController.Instance.SpawnBots = false);
        Join(ben, server.Port, both, Prepare);

        // Ben conquers the camp, and a bot that Ann's client controls conquers the chest
        ben.Run(static () => ScriptedArmy.Spawn(2, true, 30, new Vector2(52, 61)));
        ann.Run(static () => ScriptedArmy.Spawn(900, false, 12, new Vector2(96, 4)));
        Until(both, () => GetConquests(ann).Length > 1 && GetConquests(ben).Length > 1);
        // The bot is moved off the chest's place, so that it does not conquer the chest again once
        // it reappears.
        ann.Run(static () =>
            SwarmsController
                .Instance.GetSwarmGroupByID(900)!
                .GetSwarms()[0]
                .TeleportToPoint(new Vector3(96, 0, 40), 0, 0)
        );
        // Ben's 30 soldiers and the 5 from the camp, which both clients must count alike.
        Until(both, () => ann.Get(CountSoldiers) == 35 && ben.Get(CountSoldiers) == 35);
        Assert.Equal(["2 MercenaryCamp 2001", "900 Treasure 2021"], GetConquests(ann));
        Assert.Equal(GetConquests(ann), GetConquests(ben));
        // The camp rests in Ben's hands while the treasure is back. Only the master's cooldown is
        // 1 second, so its return at Ben's shows that the master's word counts there.
        Until(
            both,
            () =>
                ann.Get(DescribeObjects) == "CoolDown 2, Open seen"
                && ben.Get(DescribeObjects) == ann.Get(DescribeObjects)
        );

        Join(cleo, server.Port, all, Prepare);
        Until(all, () => cleo.Get(DescribeObjects) == ann.Get(DescribeObjects));
        // A newcomer receives the present state but must not be told of past conquests as if they
        // had just happened.
        Assert.Empty(GetConquests(cleo));

        // while a stone is being conquered its master leaves, and another one goes on
        cleo.Run(static () => ScriptedArmy.Spawn(3, true, 5, new Vector2(-6, 62)));
        // Ann may only leave once Ben knows of the conquest in progress, as the next master has to
        // carry it on.
        Until(all, () => ben.Get(static () => DescribeState("RuneStone1")) == "Conquering 3");
        Leave(ann);
        // Ben has seen all three conquests, Cleo only the one that ended after she joined.
        Until([ben, cleo], () => GetConquests(ben).Length == 3 && GetConquests(cleo).Length == 1);
        Assert.Equal(["3 RuneStone 2011"], GetConquests(cleo));

        Leave(ben, cleo);
    }

    [Fact]
    public async Task What_a_former_master_still_tells_of_a_camp_counts_for_nobody()
    {
        await using var server = await StartServerAsync();
        using var ann = new IsolatedGame();
        using var ben = new IsolatedGame();
        using var cleo = new IsolatedGame();
        IsolatedGame[] all = [ann, ben, cleo];
        CreateRoom(ann, server.Port, Prepare);
        ann.Run(static () => SwarmSpawnController.Instance.SpawnBots = false);
        Join(ben, server.Port, [ann, ben], Prepare);
        Join(cleo, server.Port, all, Prepare);

        // as after her line was bad
        ann.Run(static () =>
        {
            var client = Multiplayer.Client;
            client.AppointMaster(client.Room.Players[1]);
            Scenes
                .FindByName("Camp1")!
                .GetRequired<NetworkView>()
                .Call("ReceiveStateUpdate", CallTarget.Others, (byte)ConquerState.Conquering, client.Time, 1);
            // Sent after the stale update and used as a marker: once Cleo sees the name, the
            // update before it has had its chance to take effect.
            client.SetNickname("Done");
        });

        Until(all, () => cleo.Get(static () => Multiplayer.Client.Room.Players[0].Nickname) == "Done");
        // The camp is compared between the two others, since Ann's own view of it is not what
        // counts.
        Assert.Equal(ben.Get(static () => DescribeState("Camp1")), cleo.Get(static () => DescribeState("Camp1")));
        Leave(ann, ben, cleo);
    }

    private static void Prepare()
    {
        var tuning = Balancing.Instance;
        tuning.ConquerTimeMercenaryCamp = tuning.ConquerTimeTreasure = tuning.ConquerTimeRuneStone = 2;
        // a treasure appears at once, and only once
        tuning.CoolDownTreasure = Multiplayer.Client.IsMaster ? 1 : 120;
        // Yields entries such as "2 MercenaryCamp 2001", made of army, type and view ID.
        ConquerObject.OnObjectSuccessfulConquered += static (army, type, _, id) => Conquests.Add($"{army} {type} {id}");
    }

    // Ben has one
    private static int CountSoldiers() => SwarmsController.Instance.GetSwarmGroupByID(2)!.GetGroupBoidCount();

    private static string DescribeObjects() =>
        $"{DescribeState("Camp1")}, {DescribeState("Treasure1")}"
        + (Scenes.FindByName("Treasure1")!.Child("Model")!.IsActive ? " seen" : " hidden");

    private static string DescribeState(string name)
    {
        var conquerObject = Scenes.FindByName(name)!.GetRequired<ConquerObject>(); // the island has one
        // An open object is described without its owner, so a leftover owner ID cannot make two
        // games differ.
        return conquerObject.ConquerState == ConquerState.Open
            ? "Open"
            : $"{conquerObject.ConquerState} {conquerObject.GetCurrentOwnerId()}";
    }

    /// <summary>
    /// Sorted, because conquests that happen close together may be recorded in a different order in
    /// each game.
    /// </summary>
    private static string[] GetConquests(IsolatedGame game) => game.Get(static () => Conquests.Order().ToArray());

    private static void Until(IsolatedGame[] games, Func<bool> condition) => SharedArena.Until(games, condition, 0.013);
}
