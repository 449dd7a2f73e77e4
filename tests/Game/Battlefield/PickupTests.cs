/*
 * Checks what armies find on the ground: groups of free soldiers, coins and shared pickups. Most
 * tests place an army or a template at a known position, let the arena's clock run and compare who
 * received what and when it came back. Time and camera are both driven by hand, since groups
 * return after a delay and a coin is only paid while it is in view. Horn, a minimal pickup at the
 * end, records its finders.
 */
namespace Marchwyn.Tests.Game.Battlefield;

using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Physics;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Environment;
using Marchwyn.Network;
using Marchwyn.Pickups;
using Marchwyn.Profile;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Xunit;

public sealed class PickupTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so no test sees the armies or
    /// pickups of another.
    /// </summary>
    private readonly TestArena arena = new(hasFreeSoldiers: true);

    public void Dispose() => arena.Dispose();

    [Fact]
    public void Free_soldiers_join_the_first_army_once_and_others_come_after_ten_seconds()
    {
        var group = Mercenary.GetNearest(Vector3.Zero)!;
        var position = group.Object.Position;
        int found = group.GroupSize;
        // Both armies stand within one unit of each other on the group, so both touch it and only
        // the rule of the first finder decides.
        var first = arena.SpawnBotArmy(10, new Vector2(position.X, position.Z));
        var second = arena.SpawnBotArmy(10, new Vector2(position.X + 1, position.Z));

        arena.Advance(1);
        // With a group of 3 the total must be 23. If both armies were served it would be 26, and
        // the next line makes sure that the soldiers were not divided.
        Assert.Equal(20 + found, first.GetGroupBoidCount() + second.GetGroupBoidCount());
        Assert.True(first.GetGroupBoidCount() == 10 || second.GetGroupBoidCount() == 10);
        Assert.False(group.IsAnySoldierActive());
        Assert.NotSame(group, Mercenary.GetNearest(position));

        // Nobody may stand here when the soldiers return, or they would be taken again at once and
        // never be seen as active.
        first.Object.Destroy();
        second.Object.Destroy();
        // Together with the first second this makes 9.8 seconds since the armies came, so ten
        // cannot have passed since the pickup. The 0.4 seconds further down lead to 10.2.
        arena.Advance(8.8);
        Assert.False(group.IsAnySoldierActive());
        arena.Advance(0.4);
        Assert.True(group.IsAnySoldierActive());
    }

    [Theory]
    [InlineData("50 30 10 5 5", "50 30 10 5 5")]
    [InlineData("3 0 0 0 1", "75 0 0 0 25")] // weights of any sum
    [InlineData("1 1", "20 20 20 20 20")] // fewer weights than group sizes
    [InlineData("0 0 0 0 0", "100 0 0 0 0")]
    public void Group_sizes_follow_their_weights(string weights, string percentages)
    {
        int[] sizes = new int[5];
        // The weights are set before the first activation, because a group settles its size when
        // it is activated.
        var sceneObject = Templates
            .GetRequired("Mercenary")
            .Create(
                new Vector3(0, 0, 300),
                beforeActivation: sceneObject =>
                    sceneObject.GetRequired<Mercenary>().Probabilities = [.. weights.Split(' ').Select(int.Parse)]
            );
        for (int i = 0; i < 2000; i++)
        {
            // Switching the object off and on again at a new position makes it choose a new size,
            // which gives 2000 samples from one object.
            sceneObject.SetActive(false);
            sceneObject.Position = new Vector3(i, 0, 300); // the size is seeded by the position
            sceneObject.SetActive(true);
            var group = sceneObject.GetRequired<Mercenary>();
            // Sizes run from 1 to 5 and are stored at 0 to 4.
            sizes[group.GroupSize - 1]++;
            Assert.Equal(group.GroupSize, group.GroupMembers.Count(static member => member.IsActive));
        }

        // Weights 3 and 1 share a sum of 4, so they become 75 and 25 percent.
        int[] expected = [.. percentages.Split(' ').Select(int.Parse)];
        // Of 2000 samples, 20 make one percent, so 1000 groups of a size count as 50. A share may
        // miss by 4 points, but a size with no share must not occur at all.
        Assert.All(
            sizes.Zip(expected),
            static pair =>
                Assert.InRange(
                    pair.First / 20.0,
                    pair.Second == 0 ? 0 : pair.Second - 4,
                    pair.Second == 0 ? 0 : pair.Second + 4
                )
        );
    }

    [Fact]
    public void Whoever_came_late_finds_as_many_soldiers_as_the_others()
    {
        var finder = TestArena
            .SpawnPlayerArmy(10, Vector2.Zero)
            .GetSwarms()[0]
            .GetInChildren<CollectSwarmCollider>()!
            .Object.GetRequired<CircleContact>(); // each swarm has one
        // The early groups are taken and return before the late ones exist. After the second round
        // they have been renewed twice and the late ones once, so equal sizes show that a size
        // does not depend on how often a group was taken.
        var early = GroupsOutAtSea();
        TakeAll(early);
        var late = GroupsOutAtSea();
        TakeAll([.. early, .. late]);

        Assert.Equal(early.Select(static group => group.GroupSize), late.Select(static group => group.GroupSize));

        // Both calls use the same twelve positions, which matters because the position seeds the
        // size.
        static List<Mercenary> GroupsOutAtSea() =>
            [
                .. Enumerable
                    .Range(0, 12)
                    .Select(static i =>
                        Templates.Create("Mercenary", new Vector3(20 * i, 0, 300)).GetRequired<Mercenary>()
                    ),
            ];

        void TakeAll(List<Mercenary> groups)
        {
            // The contact is reported by hand, so the finder need not travel to groups far out at
            // sea.
            foreach (var group in groups)
                group.ContactEntered(finder);
            // Just over the ten seconds after which taken soldiers return.
            arena.Advance(10.1);
        }
    }

    [Fact]
    public void A_coin_pays_its_finder_once_and_only_where_he_sees_it()
    {
        var coins = new List<int>();
        CollectableGold.OnPlayerPickedUpGold += (_, amount, _, _) => coins.Add(amount);
        var coinPosition = Templates.Create("Coin", new Vector3(60, 0, 10)).Position;
        var own = TestArena.SpawnPlayerArmy(10, new Vector2(coinPosition.X, coinPosition.Z));
        int gold = CurrencyGold.Gold;
        // The army stands on the coin while the camera looks elsewhere, so the coin must stay
        // unpaid although it is touched.
        arena.LookAt(new Vector2(-60, -40));
        arena.Advance(1);
        Assert.Empty(coins);

        arena.LookAt(new Vector2(coinPosition.X, coinPosition.Z));
        arena.Advance(29);
        int value = Assert.Single(coins);
        Assert.InRange(value, 1, 5);
        Assert.Equal(gold + value, CurrencyGold.Gold);
        // The coin returns and pays the same value a second time. The first 29 seconds in view
        // allowed only one payment.
        arena.Advance(31);
        Assert.Equal([value, value], coins);
        Assert.True(own.IsAlive());
    }

    [Fact]
    public void A_shared_pickup_goes_to_one_swarm()
    {
        // Created inactive, so that view, contact and pickup are complete before any of them
        // starts.
        var sceneObject = new SceneObject("Horn", active: false);
        sceneObject.Add<NetworkView>().ViewId = 2900;
        sceneObject.Add<CircleContact>().With = Layers.Of("Swarm");
        var horn = sceneObject.Add<Horn>();
        sceneObject.SetActive(true);

        var first = arena.SpawnBotArmy(10, Vector2.Zero);
        arena.SpawnBotArmy(10, new Vector2(1, 0));
        arena.Advance(1);

        // The second army also stands at the horn, yet only the first army's swarm may be listed.
        Assert.Equal(first.GetSwarms(), horn.Finders);
    }

    [Fact]
    public void Coins_are_scattered_over_an_island_without_any()
    {
        var scatter = new SceneObject("Coins").Add<GoldController>();
        scatter.CoinTemplate = Templates.GetRequired("Coin");
        scatter.SpawnCoins();
        arena.Advance(2);

        // Coins that are switched off count too, as the camera has not been moved over them.
        var coins = scatter.Object.GetAllInChildren<CollectableGold>(includeInactive: true);
        Assert.Equal(25, coins.Count);
        // The last of the 25 coins has 5005 rather than 1025, so the IDs are not simply
        // consecutive.
        Assert.Equal([1001, 1002, 5005], [coins[0].ID, coins[1].ID, coins[^1].ID]);
        Assert.All(coins, static coin => Assert.InRange(coin.Object.Position.X, -80, 100));
    }

    [Fact]
    public void Nothing_to_find_stands_in_an_obstacle_or_in_something_else()
    {
        arena.Advance(0.2);
        var groups = Scenes.FindByName("FreeSoldiers")!.GetAllInChildren<Mercenary>();
        Assert.Equal(20, groups.Count);
        var places = Scenes.FindByName("Places")!; // camps, stones, chests and shrines
        // Every group is compared with every landmark and must be more than 12 away from its
        // centre.
        Assert.All(
            places.Children,
            landmark =>
                Assert.All(
                    groups,
                    group =>
                        Assert.True(
                            Vector3.Distance(group.Object.Position, landmark.Position) > 12,
                            $"the soldiers at {group.Object.Position} stand in {landmark}"
                        )
                )
        );
        // The camera visits the middle and then 5 × 6 points across the island, since coins depend
        // on being seen. Afterwards all 40 must be found without asking for inactive ones.
        arena.LookAt(Vector2.Zero);
        for (int x = -110; x <= 110; x += 55)
        for (int z = -100; z <= 100; z += 40)
            arena.LookAt(new Vector2(x, z));
        Assert.Equal(40, Scenes.FindByName("Coins")!.GetAllInChildren<CollectableGold>().Count);
    }

    private sealed class Horn : PickupBase
    {
        public List<SwarmController> Finders { get; } = [];

        /// <summary>
        /// Asked before a pickup is granted, so the first finder in the list shuts out all later
        /// ones.
        /// </summary>
        protected override bool CanBePickedUpBy(SwarmController swarmController) => Finders.Count == 0;

        protected override void OnPickup(SwarmController swarmController) => Finders.Add(swarmController);
    }
}
