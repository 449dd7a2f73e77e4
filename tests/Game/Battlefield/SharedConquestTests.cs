namespace Marchwyn.Tests.Game.Battlefield;

using System.Numerics;
using Marchwyn.ConquerObject;
using Marchwyn.Core;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.SwarmLogic;
using Xunit;
using static Marchwyn.Tests.Game.SharedIsland;

/// <summary>Several games in one room, whose steps never fall together.</summary>
public sealed class SharedConquestTests
{
    private static readonly List<string> Conquests = [];

    [Fact]
    public async Task Everybody_sees_a_conquest_once_and_newcomers_what_has_become_of_it()
    {
        await using var server = await LiveServer.StartAsync();
        using var ann = new GameCopy();
        using var ben = new GameCopy();
        using var cleo = new GameCopy();
        GameCopy[] both = [ann, ben];
        GameCopy[] all = [ann, ben, cleo];

        Found(ann, server.Port, Prepare);
        ann.Run(static () => SwarmSpawnController.Instance.SpawnBots = false);
        Join(ben, server.Port, both, Prepare);

        // the camp is Ben's, the chest a bot's, for which Ann acts
        ben.Run(static () => March.Muster(2, true, 30, new Vector2(52, 61)));
        ann.Run(static () => March.Muster(900, false, 12, new Vector2(96, 4)));
        Until(both, () => Conquered(ann).Length > 1 && Conquered(ben).Length > 1);
        ann.Run(static () =>
            SwarmsController
                .Instance.GetSwarmGroupByID(900)!
                .GetSwarms()[0]
                .TeleportToPoint(new Vector3(96, 0, 40), 0, 0)
        );
        Until(both, () => ann.Get(Soldiers) == 35 && ben.Get(Soldiers) == 35);
        Assert.Equal(["2 MercenaryCamp 2001", "900 Treasure 2021"], Conquered(ann));
        Assert.Equal(Conquered(ann), Conquered(ben));
        Until(both, () => ann.Get(Sight) == "CoolDown 2, Open seen" && ben.Get(Sight) == ann.Get(Sight));

        Join(cleo, server.Port, all, Prepare);
        Until(all, () => cleo.Get(Sight) == ann.Get(Sight));
        Assert.Empty(Conquered(cleo));

        // while a stone is being conquered its master leaves, and another one goes on
        cleo.Run(static () => March.Muster(3, true, 5, new Vector2(-6, 62)));
        Until(all, () => ben.Get(static () => State("RuneStone1")) == "Conquering 3");
        Leave(ann);
        Until([ben, cleo], () => Conquered(ben).Length == 3 && Conquered(cleo).Length == 1);
        Assert.Equal(["3 RuneStone 2011"], Conquered(cleo));

        Leave(ben, cleo);
    }

    private static void Prepare()
    {
        var tuning = Balancing.Instance;
        tuning.ConquerTimeMercenaryCamp = tuning.ConquerTimeTreasure = tuning.ConquerTimeRuneStone = 2;
        // a chest comes up at once, and then not again
        tuning.CoolDownTreasure = Multiplayer.Client.IsMaster ? 1 : 120;
        ConquerObject.OnObjectSuccessfulConquered += static (army, type, _, id) => Conquests.Add($"{army} {type} {id}");
    }

    private static int Soldiers() => SwarmsController.Instance.GetSwarmGroupByID(2)!.GetGroupBoidCount(); // Ben has one

    private static string Sight() =>
        $"{State("Camp1")}, {State("Treasure1")}{(Scenes.FindByName("Treasure1")!.Child("Model")!.IsActive ? " seen" : " hidden")}";

    private static string State(string name)
    {
        var place = Scenes.FindByName(name)!.Need<ConquerObject>(); // the island has one
        return place.ConquerState == ConquerState.Open ? "Open" : $"{place.ConquerState} {place.GetCurrentOwnerId()}";
    }

    private static string[] Conquered(GameCopy game) => game.Get(static () => Conquests.Order().ToArray());

    private static void Until(GameCopy[] games, Func<bool> condition) => SharedIsland.Until(games, condition, 0.013);
}
