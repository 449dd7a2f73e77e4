/*
 * Loads islands into a TestArena and checks the rules of their layout: what lies on them stands on
 * dry, unblocked ground, armies reach and leave all places, and players start apart. The checks
 * rest on two views of the ground, the coast line through IsOnLand and the free room that
 * NavigationMap grants a circle of a given radius. Both belong to the arena that is currently
 * loaded, so a test creates its arena first and asks afterwards. The last test needs no arena, but
 * validates a copy of the content folder from which one file has been deleted.
 */
namespace Marchwyn.Tests.Game.Battlefield;

using System.Numerics;
using Marchwyn.AI;
using Marchwyn.Battlefield;
using Marchwyn.ConquerObject;
using Marchwyn.Core;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Physics;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Environment;
using Marchwyn.Network;
using Marchwyn.Pickups;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Armies;
using Marchwyn.Tutorial;
using Xunit;

public sealed class IslandTests
{
    /// <summary>
    /// Stands in for the radius of things without a circle of their own, such as bare markers, and
    /// is the size at which the shore is probed.
    /// </summary>
    private const float SmallestArmyRadius = 5;

    public static TheoryData<string> LeagueIslands => [.. Arenas.LeagueArenas];
    public static TheoryData<string> AllIslands => [.. Arenas.LeagueArenas, SceneNames.Tutorial];

    /// <summary>
    /// Looked up anew at each use, because every arena brings its own coast. Single throws unless
    /// exactly one is loaded.
    /// </summary>
    private static Coast Coast => TestArena.FindAll<Coast>().Single();

    [Theory]
    [MemberData(nameof(AllIslands))]
    public void Nothing_lies_in_the_sea_or_in_a_rock(string island)
    {
        using var arena = new TestArena(island: island);
        // The tagged spawn points are joined by the children of three roots. A root that an island
        // lacks adds nothing and raises no error.
        var things = Scenes
            .FindAllByTag(UnitCreator.SpawnPointTag)
            .Concat(GetChildren("Places"))
            .Concat(GetChildren("Coins"))
            .Concat(GetChildren("FreeSoldiers"))
            .ToList();

        // Assert.All passes on an empty list, so this keeps a renamed tag or root from making the
        // test pass without checking anything.
        Assert.NotEmpty(things);
        Assert.All(
            things,
            static thing =>
            {
                // The free room asked for is the thing's own radius plus 1.5, so a marker without
                // a circle needs 5 + 1.5 = 6.5.
                float radius = thing.Get<CircleContact>()?.Radius ?? SmallestArmyRadius;
                Assert.True(IsOnLand(thing.Position), $"{thing.Name} at {thing.Position} is in the sea");
                Assert.True(
                    NavigationMap.Current.FitsAt(thing.Position, radius + 1.5f),
                    $"{thing.Name} at {thing.Position} is blocked"
                );
            }
        );
    }

    [Theory]
    [MemberData(nameof(AllIslands))]
    public void No_army_can_stand_in_the_sea_and_no_decoration_on_the_land(string island)
    {
        using var arena = new TestArena(island: island);
        // The map is taken as symmetrical about the origin, so this one corner gives the bounds of
        // the grid on all four sides.
        var corner = EnvironmentController.Instance.TopRightEdge;

        for (float x = -corner.X; x <= corner.X; x += 2)
        for (float z = -corner.Z; z <= corner.Z; z += 2)
        {
            var point = new Vector3(x, 0, z);
            // Reads as an implication: wherever the smallest army fits, there must be land. Land
            // on which it does not fit is allowed.
            Assert.True(!NavigationMap.Current.FitsAt(point, SmallestArmyRadius) || IsOnLand(point), $"{point} is wet");
        }

        // a friend's match shows any stage's decoration around any island
        for (int stage = 0; stage <= LeagueDataController.MaxStage; stage++)
            World.Current.Scenes.LoadNow(Arenas.GetAssetScene(stage));
        // The scenes of all stages are loaded side by side by now, so this finds their decorations
        // together. The count of 10 also keeps the checks below from running over nothing.
        var decorations = Scenes.FindAllByTag("ArenaAsset");
        Assert.Equal(10, decorations.Count);
        // Decoration must not carry contact shapes, as any stage's may surround any island and
        // would block armies there.
        Assert.Empty(decorations.SelectMany(static root => root.GetAllInChildren<ContactShape>()));
        Assert.All(
            decorations.SelectMany(static root => root.Children),
            static islet => Assert.False(Coast.IsWithin(Helpers.Vector3ToVector2(islet.Position), 15), islet.Name)
        );
    }

    [Theory]
    [MemberData(nameof(LeagueIslands))]
    public void An_island_has_what_the_missions_need(string island)
    {
        // The free soldiers have to be asked for, otherwise there would be no mercenaries to
        // count.
        using var arena = new TestArena(hasFreeSoldiers: true, island);

        Assert.Equal(16, Scenes.FindAllByTag(UnitCreator.SpawnPointTag).Count);
        // Compared as one tuple, so a failure shows all four counts at once.
        Assert.Equal(
            (4, 3, 4, 4),
            (BattlefieldInfo.Instance.GetAllCamps().Count, Count<RuneStone>(), Count<Treasure>(), Count<PowerUp>())
        );
        Assert.Equal((40, 20), (Count<CollectableGold>(), Count<Mercenary>()));
        // they would join whoever stands there and waits for his friends, again and again
        Assert.All(
            Scenes.FindAllByTag(UnitCreator.SpawnPointTag),
            static point =>
                Assert.DoesNotContain(
                    TestArena.FindAll<Mercenary>(),
                    soldiers => Helpers.In2dCircle(soldiers.Object.Position, point.Position, 12)
                )
        );

        static int Count<T>()
            where T : class => TestArena.FindAll<T>().Count;
    }

    [Theory]
    [MemberData(nameof(AllIslands))]
    public void Armies_of_all_sizes_get_everywhere(string island)
    {
        using var arena = new TestArena(island: island);
        Scenes.FindByName("Places")!.SetActive(false); // camps would add soldiers

        // Each army is destroyed before the next size is spawned, so that armies of different
        // sizes never meet on their trips.
        foreach (int soldiers in (int[])[10, 120, 400])
        {
            var army = arena.SpawnBotArmy(soldiers, new Vector2(100, 10));
            // Walk reports the trips that went wrong, so an empty result is the success.
            Assert.Empty(new TripRunner(army).Walk(4));
            army.Object.Destroy();
        }
    }

    [Theory]
    [InlineData(10, -114, -92, -84, -122, -84, -112)] // out of the nook between a wood and the bay
    [InlineData(20, -116, -94, -99, -130, -80, -112)] // … in which the army is stuck
    [InlineData(10, 115, 40, 145, 40, 125, 40)] // nothing but water is in the way
    [InlineData(40, 64, 48, 120, 83, 125, 54)] // along the shore, past the nearest place, into a corner
    public void A_tap_into_the_sea_leads_to_the_beach_and_no_further(
        int soldiers,
        float x,
        float z,
        float tapX,
        float tapZ,
        float beachX,
        float beachZ
    )
    {
        using var arena = new TestArena();
        var army = arena.SpawnBotArmy(soldiers, new Vector2(x, z));
        var beach = new Vector3(beachX, 0, beachZ);

        // The target is in the water, so the army has to choose its own end point. In the third
        // case it starts at x = 115, is sent to x = 145 and must stop around x = 125; at the
        // target itself it would be 20 away from the beach and fail the limit of 12.
        army.MoveToPoint(new Vector3(tapX, 0, tapZ));
        arena.Advance(30);

        Assert.True(Vector3.Distance(beach, army.GetGroupCenter()) < 12, $"it stands at {army.GetGroupCenter()}");
    }

    [Theory]
    [MemberData(nameof(LeagueIslands))]
    public void An_army_that_lands_in_an_obstacle_gets_out(string island)
    {
        using var arena = new TestArena(island: island);
        var environment = EnvironmentController.Instance;

        foreach (int soldiers in (int[])[10, 400])
        {
            var army = arena.SpawnBotArmy(soldiers, new Vector2(100, 10));
            foreach (var obstacle in environment.GetSceneObstacles())
            {
                // The obstacle's position is clamped first, because an obstacle may lie beyond the
                // bounds within which armies are kept.
                army.GetSwarms()[0].SetPosition(environment.ClampPointToEnvironment(obstacle.Position));
                arena.Advance(0.4);

                // Only the centre of the army is tested, with a small radius of 1.5, because 400
                // soldiers may still overlap the obstacle's edge after 0.4 seconds.
                var center = army.GetGroupCenter();
                Assert.True(NavigationMap.Current.FitsAt(center, 1.5f), $"from {obstacle.Position} to {center}");
            }
            army.Object.Destroy();
        }
    }

    [Theory]
    [MemberData(nameof(LeagueIslands))]
    public void Players_who_come_back_together_stand_apart(string island)
    {
        using var arena = new TestArena(island: island);
        // A large army holds the middle of the island while the places are chosen. The places are
        // compared with each other only, not with this army.
        arena.SpawnBotArmy(350, Vector2.Zero);

        for (int players = 2; players <= 8; players++)
        {
            // All places are worked out for the same number of players, as the position depends on
            // both the index and the total.
            var places = Enumerable
                .Range(0, players)
                .Select(index => UnitCreator.Instance.EvaluateCommonSpawnPosition(index, players))
                .ToList();
            // Each place finds itself at distance 0, so a single match means that no other place
            // is nearer than 40.
            Assert.All(places, place => Assert.Single(places, other => Vector3.Distance(place, other) < 40));
        }
    }

    [Fact]
    public void The_tutorials_places_are_free_and_its_waiting_army_is_out_of_sight()
    {
        using var arena = new TestArena(island: SceneNames.Tutorial);
        Vector3[] places = [new(-100, 0, -90), new(120, 0, 100), new(-65, 0, -90), new(30, 0, 10), new(100, 0, -10)];

        // The near edge of this army, its centre's z less its radius, has to stay beyond 15 + 35 ×
        // √2, about 64.5, which takes the view's half diagonal as the limit.
        var waiting = arena.SpawnBotArmy(400, new Vector2(0, 300));
        arena.Advance(1);

        Assert.All(places, static place => Assert.True(NavigationMap.Current.FitsAt(place, 28) && IsOnLand(place)));
        // the intro's highest view is centred on z = 15, at size 35
        Assert.True(waiting.GetGroupCenter().Z - waiting.GetWholeSwarmGroupRadius() > 15 + 35 * MathF.Sqrt(2));
        Assert.Equal(Vector3.Zero, UnitCreator.Instance.EvaluateSpawnPosition(1, false));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void No_grove_hides_the_tutorials_small_opponents(int opponent)
    {
        using var arena = new TestArena(island: SceneNames.Tutorial);
        TutorialController.Instance.CurrentTutorialStep = TutorialSteps.FirstFights;
        var corner = EnvironmentController.Instance.TopRightEdge;
        var player = TestArena.SpawnPlayerArmy(40, Vector2.Zero).GetSwarms()[0];
        // The opponent is as large as the balancing lets it become in this fight, so the grove is
        // tested against its full size.
        var enemy = arena
            .SpawnBotArmy(Balancing.Instance.MaxCollectableBoids[opponent], new Vector2(60, 0))
            .GetSwarms()[0];

        for (float x = 10 - corner.X; x < corner.X; x += 3)
        for (float z = 10 - corner.Z; z < corner.Z; z += 3)
        {
            // The player is moved before the opponent's position is requested, so that the request
            // is made with him at the new grid point. One step then passes before the flag is
            // read.
            player.SetPosition(new Vector3(x, 0, z));
            enemy.SetPosition(UnitCreator.Instance.GetTutorialSpawnPosition(60, false));
            arena.Advance();
            Assert.False(enemy.IsHiddenInTrees, $"at {enemy.GetSwarmPosition()}");
        }
    }

    [Theory]
    [InlineData("arenas/Level_03_ThunderIsland.xml")]
    [InlineData("arenas/Tutorial.xml")]
    [InlineData("scenes/ArenaAssets_9.xml")]
    public void A_missing_arena_is_an_error_in_the_content(string missing)
    {
        string source = ContentLocator.Find();
        var copy = Directory.CreateTempSubdirectory();
        try
        {
            // CreateSubdirectory returns the folder if it already exists, so it can be called for
            // each file.
            foreach (string folder in (string[])["arenas", "scenes"])
            foreach (string file in Directory.GetFiles(Path.Combine(source, folder)))
                File.Copy(file, Path.Combine(copy.CreateSubdirectory(folder).FullName, Path.GetFileName(file)));
            // Declared inside the try block, so the world is disposed before the finally block
            // deletes the folder it reads from.
            using var world = new World(new WorldSettings { ContentFolder = copy.FullName, GameAssemblies = [] });
            // The complete copy must pass first. Only then does the exception below prove that the
            // deleted file is the cause.
            Arenas.Validate(world.Content);

            File.Delete(Path.Combine(copy.FullName, missing));

            // The message has to name the missing path, so that whoever edits the content knows
            // which file to restore.
            Assert.Contains(missing, Assert.Throws<ContentException>(() => Arenas.Validate(world.Content)).Message);
        }
        finally
        {
            copy.Delete(recursive: true);
        }
    }

    /// <summary>
    /// Looks at the roots of all loaded scenes, not at deeper objects, and returns an empty
    /// sequence for an unknown name.
    /// </summary>
    private static IEnumerable<SceneObject> GetChildren(string name) =>
        World
            .Current.Scenes.All.SelectMany(static scene => scene.Roots)
            .Where(root => root.Name == name)
            .SelectMany(static root => root.Children);

    /// <summary>
    /// The margin of 0 draws the line at the coast itself, while the decoration test passes 15 to
    /// keep islets well away from it.
    /// </summary>
    private static bool IsOnLand(Vector3 point) => Coast.IsWithin(Helpers.Vector3ToVector2(point), 0);
}
