/*
 * Runs a golden goat mission between two or three real clients on a live server and checks that
 * they agree on the state of three armies. Before each test, Ann's game creates the room, Ben's
 * joins, the armies are spawned and Ben's army is made the goat. A test then acts inside single
 * games and waits until the text that Look builds is the same expected one in each of them. That
 * text has one word per army in the order of their ids, so "60 goat 50" means Ann with 60
 * soldiers, Ben as the goat and the bot with 50. The list of games holds those still in the match,
 * and the waiting helpers ask only these.
 */
namespace Marchwyn.Tests.Game.Missions;

using System.Numerics;
using Marchwyn.ConquerObject;
using Marchwyn.Core;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.Playground;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Xunit;
using static Marchwyn.Tests.Game.Missions.MissionActions;
using static Marchwyn.Tests.Game.SharedArena;

/// <summary>The golden goat between real clients. All of them see each army become it, and become itself again.</summary>
public sealed class GoatTests : IAsyncLifetime
{
    /// <summary>
    /// Ann creates the room and Ben is the first to join it, which gives them ids 1 and 2. The
    /// bot's id is far from both, so it sorts last in Look.
    /// </summary>
    private const int Ann = 1;
    private const int Ben = 2;
    private const int Bot = 5000;

    private readonly IsolatedGame ann = new();
    private readonly IsolatedGame ben = new();
    private readonly List<IsolatedGame> games = [];
    private LiveServer server;

    public async ValueTask InitializeAsync()
    {
        server = await StartServerAsync();
        games.Add(ann);
        CreateRoom(ann, server.Port);
        ann.Run(Prepare);
        Admit(ben);
        ann.Run(static () => Spawn(Ann, 60, new Vector2(-10, 0)));
        ben.Run(static () => Spawn(Ben, 60, new Vector2(44, 0)));
        ann.Run(static () => Spawn(Bot, 50, new Vector2(-10, -70)));
        // Kills and passes act on whole armies, so no test may begin before each game knows all
        // three, each with its pool of three swarms.
        UntilAll(static () => Armies.Length == 3 && Armies.All(static army => army.GetSwarmPool().Count == 3));
        // sent as the armies' state, so that no older state can take the cards away again
        ann.Run(static () =>
            Array.ForEach(
                Armies,
                static army =>
                {
                    army.RefreshSkillsForOtherPlayer(1010, 1040);
                    army.RequestOnGroupUpdateForNewPlayer(Ben);
                }
            )
        );
        ann.Run(static () => Controller.SendOnLiveMissionStarted(LiveMissionType.GoldenGoat));
        Pass(Ben);
        UntilAllSee("60 goat 50");
    }

    public async ValueTask DisposeAsync()
    {
        Leave([.. games]);
        // A test may have taken Ann out of the list after she left. The union brings her game back
        // for disposal, and adds nothing when she is still listed.
        foreach (var game in games.Union([ann]))
            game.Dispose();
        await server.DisposeAsync();
    }

    [Fact]
    public void A_beaten_goat_comes_back_as_an_army_with_its_hero()
    {
        // Ben is the goat here, so his death hands it to the bot. He comes back as a plain army of
        // 10, not with the 60 he had before.
        ann.Run(static () => Kill(Find(Ben), Bot));
        UntilAllSee("60 dead goat");
        ben.Run(static () => Find(Ben).Respawn(false, false));
        UntilAllSee("60 10 goat");

        // nobody else can carry it
        ann.Run(static () => Array.ForEach([Ann, Ben, Bot], static id => Kill(Find(id), Bot)));
        // The goat's carrier falls last, with no living army left to take it. It therefore stays
        // with the bot, which returns as the goat, while Ben returns with 10 soldiers.
        UntilAllSee("dead dead dead");
        ann.Run(static () => Find(Bot).Respawn(true, false));
        ben.Run(static () => Find(Ben).Respawn(false, false));
        UntilAllSee("dead 10 goat");
        Pass(Ben);
        // Once rid of the goat, the bot must look like a whole army again. The text "10" is given
        // only if its hero, beasts and radius are right too.
        UntilAllSee("dead goat 10");
    }

    [Fact]
    public void A_goat_that_is_passed_on_or_whose_time_is_up_is_the_same_army_as_before()
    {
        // Three passes in a row without a wait between them: the bot and Ben are goats only for a
        // moment, and must end with their 50 and 60 soldiers.
        Pass(Bot, Ben, Ann);
        UntilAllSee("goat 60 50");
        ann.Run(static () => Controller.FinishLiveMission(Ann));
        UntilAllSee("60 60 50");

        ann.Run(static () => Controller.SendOnLiveMissionStarted(LiveMissionType.GoldenGoat));
        Pass(Ann);
        UntilAllSee("goat 60 50");
        // the hero is with the last of two swarms
        foreach (var game in games)
            game.Run(static () => Split(Find(Ben), 2));
        ann.Run(static () => Find(Ben).DeactivateSwarm(Find(Ben).GetSwarms()[0], false, 0, false));
        // The pattern demands exactly two swarms, the first visible and without the hero. Only
        // then does the next pass test an army whose hero is in the second swarm.
        Until(
            [.. games],
            () => ben.Get(static () => Find(Ben).GetSwarms() is [{ HasHero: false, IsVisible: true }, _])
        );
        Pass(Ben);
        UntilAllSee("60 goat 50");
        Pass(Bot);
        // The swarm that was removed took 15 of the 60 soldiers with it, so Ben gets back 45,
        // joined in one swarm.
        UntilAllSee("60 45 goat");
        // the goat attracts soldiers who wait for its army
        foreach (var game in games)
            game.Run(static () => Find(Ben).CurrentPowerUpManager.PowerUpType1 = PowerUp.PowerUpType.BoidMagnet);
        Pass(Ben);
        UntilAllSee("60 goat 50");
        ben.Run(static () => Find(Ben).SendUsePowerUp());
        UntilAll(static () => !Find(Ben).CurrentPowerUpManager.HasPowerUp());
        // Ben still reads as "goat" because his new soldiers are hidden while he carries it. They
        // show after the next pass, when 45 has become 70.
        UntilAllSee("60 goat 50");
        Pass(Ann);
        UntilAllSee("goat 70 50");
    }

    [Fact]
    public void A_joiner_sees_the_goat_and_a_goat_who_leaves_the_match_passes_it_on()
    {
        Pass(Ann);
        // Admit adds the newcomer to the list, so the next wait asks three games.
        Admit(new IsolatedGame());
        UntilAllSee("goat 60 50");

        Leave(ann);
        games.Remove(ann);

        // Ann's army goes with her, which leaves two words. Either of the two remaining armies may
        // be the next goat, so both outcomes are accepted.
        UntilAll(static () => Look() is "goat 50" or "60 goat");
        ben.Run(static () => Controller.FinishLiveMission(Ben));
        UntilAllSee("60 50");
    }

    private static SwarmGroupController Find(int id) => SwarmsController.Instance.GetSwarmGroupByID(id)!;

    private static void Spawn(int id, int soldiers, Vector2 position) =>
        ScriptedArmy.AddPooledSwarms(ScriptedArmy.Spawn(id, id != Bot, soldiers, position));

    /// <summary>Nobody else takes part, and no army grows.</summary>
    private static void Prepare()
    {
        SwarmSpawnController.Instance.SpawnBots = false;
        Scenes.FindByName("FreeSoldiers")!.SetActive(false);
        foreach (var camp in TestArena.FindAll<MercenaryCamp>())
            camp.Object.SetActive(false);
    }

    /// <summary>
    /// Each round splits the first swarm again, so two rounds make three swarms out of one.
    /// </summary>
    private static void Split(SwarmGroupController army, int times)
    {
        for (int i = 0; i < times; i++)
            army.GetSwarms()[0].HandleSwarmSplit(0, 1, false, 10, 1.5f);
        // those that burst don't merge
        army.GetSwarms().ForEach(static swarm => swarm.ChangeState(SwarmController.SwarmState.Split));
    }

    private static string Look() =>
        string.Join(' ', Armies.OrderBy(static army => army.GetGroupID()).Select(static army => Look(army)));

    /// <summary>
    /// The soldiers of an army that is shown as it should be: with hero, dragon and catapult, all in the right size.
    /// </summary>
    private static string Look(SwarmGroupController army)
    {
        // Only an army with exactly one swarm can be described further. With several it reads
        // "split", and with none alive "dead".
        if (army.GetSwarms() is not [var swarm])
            return army.IsAlive() ? "split" : "dead";
        // The visible figures that are not soldiers: two for a normal army, the dragon and the
        // catapult, and one for the goat.
        int soldiers = swarm.GetBoids().Count,
            beasts = swarm.GetAmountOfAllVisibleBoids() - soldiers;
        bool hasHero = army.GetHero() is { Object.IsActive: true };
        var look = (soldiers, beasts, hasHero, swarm.SwarmUI.IsActive, swarm.SwarmCenter.GetSwarmRadius());
        var radii = Balancing.Instance.SwarmRadius;
        // The number of soldiers shown may differ from the number the swarm counts, so the
        // expected figure is worked out from the count.
        int all = swarm.GetVisibleBoidCountOfGivenBoidCount(swarm.BoidCount);
        // A goat shows no soldiers, one beast, no hero and the smallest radius. A normal army
        // shows its soldiers, two beasts, and a hero only while it is visible. Anything else
        // prints the count with the raw values, which equals no expected word and so explains a
        // failed wait.
        return look == (0, 1, false, swarm.IsVisible, radii[0]) && army.IsGoldenGoat ? "goat"
            : look == (all, 2, swarm.IsVisible, swarm.IsVisible, radii[swarm.GetSwarmStrength()]) ? $"{swarm.BoidCount}"
            : $"{swarm.BoidCount} {look}";
    }

    private void Pass(params int[] ids) =>
        ann.Run(static ids => Array.ForEach(ids, Controller.SendAnounceNewGoldenGoatPlayer), ids);

    private void Admit(IsolatedGame game)
    {
        games.Add(game);
        Join(game, server.Port, [.. games]);
        game.Run(Prepare);
    }

    /// <summary>
    /// When the wait fails, its exception is replaced by what each game sees, one line per game, so
    /// that the odd one out can be spotted.
    /// </summary>
    private void UntilAllSee(string look)
    {
        try
        {
            Until([.. games], () => games.TrueForAll(game => game.Get(Look) == look));
        }
        catch (Exception)
        {
            Assert.Fail(string.Join('\n', games.Select(static game => game.Get(Look))));
        }
    }

    private void UntilAll(Func<bool> condition) =>
        Until([.. games], () => games.TrueForAll(game => game.Get(condition)));
}
