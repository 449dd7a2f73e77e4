/*
 * Simulates how armies conquer camps and shrines on the battlefield. A test builds a TestArena,
 * puts armies on or near the object, lets simulated seconds pass with Advance, and reads the
 * state, the owner and the number of soldiers. Times are checked shortly before and after the
 * expected moment, as the simulation runs in steps. Further tests cover what the player sees of a
 * conquest and how tuned power-up weights are completed.
 */
namespace Marchwyn.Tests.Game.Battlefield;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.AI;
using Marchwyn.ConquerObject;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Environment;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Marchwyn.Tutorial;
using Xunit;

public sealed class ConquestTests
{
    /// <summary>
    /// Points on the ground: the Y of these vectors is the world's Z. Away is 41 units from the
    /// camp, far enough to count as having left.
    /// </summary>
    private static readonly Vector2 Camp = new(52, 61);
    private static readonly Vector2 Away = new(52, 20);

    [Fact]
    public void A_camp_gives_its_soldiers_once_and_opens_again()
    {
        using var battle = new TestArena();
        var camp = Scenes.FindByName("Camp1")!.GetRequired<MercenaryCamp>(); // the island has one
        var army = TestArena.SpawnPlayerArmy(30, Camp);

        // The conquest takes about 10 seconds: unfinished at 8.9, done at 10.1, when the army has
        // grown by 5.
        battle.Advance(8.9);
        Assert.Equal((ConquerState.Conquering, 30), (camp.ConquerState, army.GetGroupBoidCount()));
        battle.Advance(1.2);
        Assert.Equal((ConquerState.CoolDown, 35), (camp.ConquerState, army.GetGroupBoidCount()));
        Assert.InRange(camp.GetTimeLeftInCooldown(), 58, 60);

        // an army that stays through the cool-down has to enter again
        battle.Advance(61);
        Assert.Equal(ConquerState.Open, camp.ConquerState);
        Teleport(army, Away);
        // Gives the camp a moment to notice that the army is gone. Without a step in between, the
        // return would not count as entering again.
        battle.Advance(0.2);
        Teleport(army, Camp);
        battle.Advance(10.2);
        Assert.Equal(40, army.GetGroupBoidCount());
    }

    [Theory]
    [InlineData(ActiveSkills.Speed_Tier4, 5)]
    [InlineData(ActiveSkills.Speed_Tier3, 10)]
    public void An_epic_boost_conquers_faster_also_when_its_card_has_broken(ActiveSkills card, double seconds)
    {
        using var battle = new TestArena();
        var camp = Scenes.FindByName("Camp1")!.GetRequired<MercenaryCamp>(); // the island has one
        var army = battle.SpawnBotArmy(30, Away);
        army.RefreshSkillsForOtherPlayer((int)card, 0);
        Assert.True(army.UseActiveSkill(ActiveSkillType.Speed, null));
        // Changes the card after the boost was started: Tier4 is taken away, Tier3 is replaced by
        // Tier4. The running boost must decide, so the times stay 5 and 10 seconds.
        army.RefreshSkillsForOtherPlayer((int)(card == ActiveSkills.Speed_Tier3 ? ActiveSkills.Speed_Tier4 : 0), 0);

        Teleport(army, Camp);
        // For 5 seconds this checks at 3.9 and 5.1, for 10 seconds at 8.9 and 10.1.
        battle.Advance(seconds - 1.1);
        Assert.Equal(ConquerState.Conquering, camp.ConquerState);
        battle.Advance(1.2);
        Assert.Equal(ConquerState.CoolDown, camp.ConquerState);
    }

    [Fact]
    public void In_the_tutorial_a_camp_stays_closed_and_promises_no_time()
    {
        using var battle = new TestArena();
        var camp = Scenes.FindByName("Camp1")!.GetRequired<MercenaryCamp>();
        TutorialController.Instance.CurrentTutorialStep = TutorialSteps.FirstFights;
        // Switching the camp off and on makes it start again under the tutorial step, which was
        // set after the arena had been built.
        camp.Object.SetActive(false);
        camp.Object.SetActive(true);
        TestArena.SpawnPlayerArmy(30, Camp);

        // Longer than the 60 seconds of a normal cool-down and the 10 of a conquest together, so a
        // camp that opened would show it.
        battle.Advance(80);

        Assert.Equal(ConquerState.CoolDown, camp.ConquerState);
        Assert.Equal("", camp.UiConquerObject.TextCoolDownTimer.Value);
    }

    [Fact]
    public void Camps_that_are_placed_at_points_work_and_are_known_to_the_bots()
    {
        using var battle = new TestArena(island: "Level_03_ThunderIsland");
        var placer = Scenes.Find<MercenaryCampController>()!; // this island has one
        // Enabling the placer a second time must not add a second set of camps: there are still as
        // many as spawn points, with the IDs 2001 to 2004.
        placer.IsEnabled = false;
        placer.IsEnabled = true;
        var camps = BattlefieldInfo.Instance.GetAllCamps();
        Assert.Equal(placer.SpawnPoints, camps.Select(static camp => camp.Object.Position));
        Assert.Equal([2001, 2002, 2003, 2004], BattlefieldInfo.Instance.GetMercenaryCampNetworkViewIDs());

        var army = TestArena.SpawnPlayerArmy(30, new Vector2(placer.SpawnPoints[0].X, placer.SpawnPoints[0].Z));
        battle.Advance(10.1);
        Assert.Equal((ConquerState.CoolDown, 35), (camps[0].ConquerState, army.GetGroupBoidCount()));
    }

    [Fact]
    public void The_larger_swarm_takes_the_camp_and_whoever_leaves_has_lost_his_time()
    {
        using var battle = new TestArena();
        var camp = Scenes.FindByName("Camp1")!.GetRequired<MercenaryCamp>(); // the island has one
        var small = battle.SpawnBotArmy(15, Camp + new Vector2(-10, 0));
        battle.Advance(5);
        var equal = battle.SpawnBotArmy(15, Camp + new Vector2(10, 0));
        battle.Advance(1);
        // 15 against 15 is no majority, so the first army keeps the camp.
        Assert.Equal(small.GetGroupID(), camp.GetCurrentOwnerId());

        var large = battle.SpawnBotArmy(18, Camp + new Vector2(0, 12));
        battle.Advance(5);
        // 18 soldiers outnumber 15 and take over, but their time starts at zero: after 5 seconds
        // the camp is not yet theirs.
        Assert.Equal((ConquerState.Conquering, large.GetGroupID()), (camp.ConquerState, camp.GetCurrentOwnerId()));

        Teleport(large, Away);
        battle.Advance(8);
        // The small army owns the camp again and has to start over. Had its first 6 seconds been
        // kept, these 8 would have finished the conquest.
        Assert.Equal((ConquerState.Conquering, small.GetGroupID()), (camp.ConquerState, camp.GetCurrentOwnerId()));
        Teleport(small, Away);
        Teleport(equal, Away);
        battle.Advance(4);
        // An owner of 0 means that nobody holds the camp.
        Assert.Equal((ConquerState.Open, 0), (camp.ConquerState, camp.GetCurrentOwnerId()));
        // Unchanged numbers prove that no camp soldiers were handed out and that the armies did
        // not fight.
        Assert.Equal([15, 15, 18], new[] { small, equal, large }.Select(static army => army.GetGroupBoidCount()));
    }

    [Fact]
    public void A_conquest_is_celebrated_when_it_happens_and_not_whenever_the_camp_is_seen_again()
    {
        using var battle = new TestArena();
        var camp = Scenes.FindByName("Camp1")!.GetRequired<MercenaryCamp>(); // the island has one
        battle.LookAt(Camp);
        TestArena.SpawnPlayerArmy(30, Camp);
        battle.Advance(10.1);
        Assert.True(camp.OpenFx!.IsActive);

        battle.LookAt(new Vector2(-100, -60));
        battle.LookAt(Camp);

        // The camp must really be in view again, or the missing effect in the next line would
        // prove nothing.
        Assert.True(camp.IsVisible);
        Assert.False(camp.OpenFx.IsActive);
    }

    [Theory]
    [InlineData("RuneStone1", 12)]
    [InlineData("RuneStone1", 30)]
    [InlineData("Camp1", 30)]
    [InlineData("Camp1", 80)]
    public void No_label_covers_how_far_a_conquest_is(string name, int soldiers)
    {
        using var battle = new TestArena();
        var sceneObject = Scenes.FindByName(name)!; // the island has one
        var position = new Vector2(sceneObject.Position.X, sceneObject.Position.Z);
        var army = TestArena.SpawnPlayerArmy(soldiers, position);
        battle.LookAt(position);
        battle.Advance(2);

        var offset =
            sceneObject.GetInChildren<UIConquerObject>()!.Object.Position - army.GetSwarms()[0].SwarmUI.Position;
        // Height and depth are added, and X is left out, so labels that are merely side by side
        // don't pass. An offset of Y 5 and Z 2 gives 4.95 and passes; Y 4 and Z 2 gives 4.24 and
        // fails.
        Assert.True(MathF.Abs(offset.Y + offset.Z) * 0.7071f > 4.5f, $"they are {offset} apart");
    }

    /// <summary>
    /// The result lists the weights of types 0 to 3 and adds up to 100. What is missing goes to the
    /// last type with a weight: 10 and 20 leave 70, so type 2 gets 90. If there is too much, the
    /// last one is lowered, but 80, 40 and 30 are 50 over and 30 can't give that, so the weights
    /// are shared out evenly. Type 0 stays at 0 even when it is tuned to 100.
    /// </summary>
    [Theory]
    [InlineData("", "0 33 33 34")]
    [InlineData("1:60 2:30 3:10", "0 60 30 10")]
    [InlineData("1:80 2:40 3:30", "0 33 33 34")] // more than the last weight can absorb
    [InlineData("1:10 2:20 3:0", "0 10 90 0")]
    [InlineData("0:100 1:0 2:0 3:0", "0 33 33 34")]
    public void Whatever_the_tuning_says_a_shrine_can_draw(string tuned, string expected)
    {
        var weights = tuned
            .Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(static part => part.Split(':'))
            .Select(static part => new PowerUp.PowerUpWeights(
                (PowerUp.PowerUpType)int.Parse(part[0]),
                int.Parse(part[1])
            ));

        Assert.Equal(expected, string.Join(' ', PowerUp.NormalizeWeights(weights, "the test")));
    }

    [Fact]
    public void A_shrine_gives_its_conqueror_a_power_up_and_is_gone_for_a_while()
    {
        using var battle = new TestArena();
        var given = new List<(int Army, PowerUp.PowerUpType Type)>();
        PowerUp.OnPowerUpCollected += (army, type, _, _) => given.Add((army, type));
        // The view's ID is set before activation, so the shrine's components find it when they
        // start.
        var shrine = Templates
            .GetRequired("Shrine")
            .Create(
                new Vector3(44, 0, 1),
                Quaternion.Identity,
                beforeActivation: static copy => copy.GetRequired<Marchwyn.Network.NetworkView>().ViewId = 2999
            );
        var army = TestArena.SpawnPlayerArmy(12, new Vector2(44, 1));

        battle.Advance(8);
        // Single also makes sure that the army was given one power-up and not one per step.
        Assert.Equal(army.GetGroupID(), Assert.Single(given).Army);
        Assert.NotEqual(PowerUp.PowerUpType.None, given[0].Type);
        Assert.False(shrine.Child("Light")!.IsActive);
        // The shrine's light tells whether it can be taken; 26 seconds after the start it is back.
        battle.Advance(18);
        Assert.True(shrine.Child("Light")!.IsActive);
    }

    /// <summary>
    /// Moves the army's first swarm only, which is enough here, and turns the ground point into a
    /// world position at height 0.
    /// </summary>
    private static void Teleport(SwarmGroupController army, Vector2 position) =>
        army.GetSwarms()[0].TeleportToPoint(new Vector3(position.X, 0, position.Y), 0.01f, 0.01f);
}
