namespace Marchwyn.Tests.Game.Armies;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Pickups;
using Marchwyn.Playground;
using Marchwyn.SwarmLogic;
using Xunit;
using static Marchwyn.Tests.Game.SharedArena;

/// <summary>Whole games in one room: what one player sees, all see.</summary>
public sealed class SharedMarchTests
{
    [Fact]
    public async Task Everybody_sees_the_same_armies_whoever_joins_late_too()
    {
        await using var server = await StartServerAsync();
        using var ann = new IsolatedGame();
        using var ben = new IsolatedGame();
        using var cleo = new IsolatedGame();
        IsolatedGame[] all = [ann, ben, cleo];

        CreateRoom(ann, server.Port);
        ann.Run(static () => SwarmSpawnController.Instance.SpawnBots = false);
        ann.Run(static () => Scenes.FindByName("FreeSoldiers")!.SetActive(false)); // they would join passing armies
        ann.Run(static () => ScriptedArmy.Spawn(1, true, 30, new Vector2(-20, -20)));
        ann.Run(static () => ScriptedArmy.Spawn(900, false, 100, new Vector2(60, 40)));
        Join(ben, server.Port, [ann, ben]);
        ben.Run(static () => ScriptedArmy.Spawn(2, true, 12, new Vector2(40, -60)));
        Until([ann, ben], () => DescribeArmies(ann) == DescribeArmies(ben));

        // a tap of one player, and a new count that the master decides
        ann.Run(static () => SwarmGroupController.Instance.MoveToSwarmCenter(new Vector3(-8, 0, -38)));
        ben.Run(static () => SwarmGroupController.Instance.MoveToPoint(new Vector3(40, 0, 200)));
        ann.Run(static () =>
        {
            var bots = SwarmsController.Instance.GetSwarmGroupByID(900)!;
            bots.GetSwarms()[0].RemoveBoids(70);
            bots.UpdateGroup(NetworkSwarmGroup.RequestType.Fight, true);
        });
        Until(
            [ann, ben],
            () =>
                DescribeArmies(ann).Contains("1: 30 at -8, -38 True", StringComparison.Ordinal)
                && DescribeArmies(ann) == DescribeArmies(ben)
        );
        Assert.Contains("900: 30 at 60, 40", DescribeArmies(ben), StringComparison.Ordinal);

        Join(cleo, server.Port, all);
        Until(all, () => DescribeArmies(cleo) == DescribeArmies(ann) && DescribeArmies(cleo) == DescribeArmies(ben));
        Assert.Equal(
            "1 2 900",
            cleo.Get(static () =>
                string.Join(
                    ' ',
                    SwarmsController.Instance.GetAllSwarmGroups().Select(static army => army.GetGroupID()).Order()
                )
            )
        );

        Leave(all);
    }

    [Fact]
    public async Task Free_soldiers_stand_alike_for_all_and_are_counted_by_the_master()
    {
        await using var server = await StartServerAsync();
        using var ann = new IsolatedGame();
        using var ben = new IsolatedGame();
        IsolatedGame[] both = [ann, ben];
        CreateRoom(ann, server.Port);
        ann.Run(static () => SwarmSpawnController.Instance.SpawnBots = false);
        // as if some had been collected since the start
        ann.Run(static () =>
        {
            var groups = Scenes.FindByName("FreeSoldiers")!.GetAllInChildren<Mercenary>();
            for (int i = 0; i < groups.Count; i++)
                groups[i].SetSize((byte)(i % 6));
        });
        Join(ben, server.Port, both);
        Until(both, () => FreeSoldiers(ann) == FreeSoldiers(ben));

        // ben isn't the master: ann's client confirms the soldiers that he collects
        int found = ben.Get(static () => Mercenary.GetNearest(Vector3.Zero)!.GroupSize);
        ben.Run(static () =>
            ScriptedArmy.Spawn(
                2,
                true,
                12,
                Helpers.Vector3ToVector2(Mercenary.GetNearest(Vector3.Zero)!.Object.Position)
            )
        );
        Until(
            both,
            () => both.All(game => DescribeArmies(game).StartsWith($"2: {12 + found} ", StringComparison.Ordinal))
        );
        Assert.Equal(FreeSoldiers(ann), FreeSoldiers(ben));

        Leave(both);
    }

    private static string FreeSoldiers(IsolatedGame game) =>
        game.Get(static () =>
            string.Join(
                ' ',
                Scenes
                    .FindByName("FreeSoldiers")!
                    .GetAllInChildren<Mercenary>()
                    .Select(static group => group.IsAnySoldierActive() ? group.GroupSize : 0)
            )
        );
}
