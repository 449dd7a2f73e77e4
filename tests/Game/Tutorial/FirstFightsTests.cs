/*
 * Plays the fights from the intro match up to the menus and checks army sizes, hits, cooldowns and
 * the balancing values that the tutorial changes. A test brings its player to a dialog or a state,
 * reads or disturbs the game there, and then lets the story run on to a later dialog to show that
 * it does not get stuck. The game is reached through shared statics such as Army, Enemies and
 * OpenDialog, so the values needed for a comparison are read before the story moves on.
 */
namespace Marchwyn.Tests.Game.Tutorial;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.SwarmLogic;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.Tests.Game.Tutorial.NewPlayer;
using static Marchwyn.Tutorial.TutorialDialogs;
using HitByType = Marchwyn.SwarmLogic.SwarmController.HitByType;

public sealed class FirstFightsTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test case, rows of a theory included, so no case
    /// continues the game of another.
    /// </summary>
    private readonly NewPlayer player = new();

    /// <summary>
    /// Fails unless exactly one enemy army exists, so it can be read only while Hunir stands alone.
    /// </summary>
    private static int HunirsSoldiers => Assert.Single(Enemies).GetGroupBoidCount();

    public void Dispose() => player.Dispose();

    [Fact]
    public void A_fleeing_enemy_stays_slow_after_a_card_of_his_has_ended()
    {
        player.PlayUntilDialog(DefeatFirstEnemy);
        var prey = Assert.Single(Enemies);

        // Sets the speed that the end of a card would leave behind. One short step later the
        // tutorial must have forced it back to 0.6.
        prey.SwarmSpeed = 1;
        player.Advance(0.1);

        Assert.Equal(0.6f, prey.SwarmSpeed);
    }

    [Theory]
    [InlineData(0.016)]
    [InlineData(0.1)]
    public void In_the_intro_each_hero_falls_to_the_next_before_the_logo_comes(double frameSeconds)
    {
        // Exists is asked first, so that the enemies are not counted before there is a controller.
        player.PlayUntil(static () => SwarmsController.Instance.Exists() && Enemies.Count == 4);
        Assert.Equal([40, 40, 700, 10], Enemies.Select(static army => army.GetGroupBoidCount()));
        List<(Hero.HeroIds, HitByType)> deaths = [];
        // The hero is looked up while the event is raised, so the group must still be known to the
        // controller at that moment.
        SwarmGroupController.OnPlayerKilled += (id, _, _, hit) =>
            deaths.Add((SwarmsController.Instance.GetSwarmGroupByID(id)!.HeroId, hit));

        // Frames are driven directly, so that their length is the one of the theory: 13 seconds
        // are 813 frames of 0.016 or about 130 of 0.1, and both must give the same deaths.
        for (double seconds = 0; seconds < 13; seconds += frameSeconds)
            World.Current.Frame(frameSeconds);

        // The whole list is compared, so a further death within this time fails just as a wrong
        // order or a wrong weapon does.
        Assert.Equal(
            [
                (Hero.HeroIds.Vikings_Mjoelnar, HitByType.Dragon),
                (Hero.HeroIds.Vikings_Nurgrim, HitByType.Teleporter),
                (Hero.HeroIds.Vikings_Teleporter, HitByType.Bomb),
            ],
            deaths
        );
    }

    [Fact]
    public void The_intro_goes_on_when_its_armies_are_gone()
    {
        player.PlayUntil(static () => SwarmsController.Instance.Exists() && Enemies.Count == 4);
        player.Advance(1);

        Tutorial.KillBots();
        player.PlayUntilDialog(AskName);

        Assert.Empty(player.Complaints);
    }

    [Fact]
    public void Minimising_while_the_intro_loads_only_delays_it()
    {
        // Each frame is preceded by a pause and a return. The limit of 1000 frames ends the loop
        // if the intro never finishes, and the check below then reports the step it hung in.
        for (int frame = 0; frame < 1000 && Step == TutorialSteps.IntroMatch; frame++)
        {
            World.Current.Pause(true);
            World.Current.Pause(false);
            player.Advance();
        }

        Assert.Equal((TutorialSteps.AfterIntro, GameScreen.Battle), (Step, Menus.MenuWorld.Screen));
    }

    [Theory]
    [InlineData(-1, -1)]
    [InlineData(1, 1)]
    public void Dragon_and_sword_hit_without_steering_wherever_the_army_stands(int cornerX, int cornerZ)
    {
        player.PlayUntilDialog(StrongEnemy);
        // The two rows give opposite corners, (-120, 0, -100) and (120, 0, 100).
        Army.MoveToSwarmCenter(new Vector3(120 * cornerX, 0, 100 * cornerZ));
        player.Advance(35);
        player.PlayUntilDialog(ChooseDragon);
        int atFirst = HunirsSoldiers;

        player.PlayUntilDialog(DragonHit);
        int afterDragon = HunirsSoldiers;
        player.PlayUntilDialog(DefeatHunir);

        // The dragon must cost Hunir at least one soldier and leave at least one. With 82 at
        // first, 1 to 81 would pass. The sword is held to the same rule, counted from what the
        // dragon left.
        Assert.InRange(afterDragon, 1, atFirst - 1);
        Assert.InRange(HunirsSoldiers, 1, afterDragon - 1);
        // Both hits together must leave him smaller than the player, who then has to win the last
        // fight.
        Assert.True(HunirsSoldiers < Army.GetGroupBoidCount());
        player.PlayUntilDialog(Victory);
    }

    [Fact]
    public void Each_enemy_is_larger_than_the_one_before_and_only_Hunir_than_the_player()
    {
        var sizes = new List<int>();
        foreach (int dialog in (int[])[DefeatFirstEnemy, DefeatSecondEnemy, HunirTaunts])
        {
            player.PlayUntilDialog(dialog);
            var enemy = Assert.Single(Enemies);
            // stray soldiers go on joining while he talks
            if (dialog == HunirTaunts)
                Army.GetSwarms()[0].AddBoids(100, LeaderboardController.PointIncreaseSource.Mercenary);
            sizes.Add(enemy.GetGroupBoidCount());
            // The first two enemies may at most equal the player's strength, while Hunir must
            // exceed it even after the 100 soldiers added above.
            Assert.Equal(dialog == HunirTaunts, enemy.GetGroupStrength() > Army.GetGroupStrength());
        }
        Assert.Equal([10, 20, 82], sizes);
        player.PlayUntilDialog(Victory);
    }

    [Fact]
    public void Started_again_the_tutorial_proposes_the_name_that_was_chosen()
    {
        player.PlayUntil(static () => Scenes.Find<GuiPlayerName>() is not null);
        Assert.Equal("MarchHero", Scenes.Find<GuiPlayerName>()!.PlaceHolderText.Value); // it is open
        player.PlayUntilDialog(CollectSoldiers);

        player.Restart();
        player.PlayUntil(static () => Scenes.Find<GuiPlayerName>() is not null);

        // After the restart the name typed in the first run replaces the default, compared without
        // regard to case.
        Assert.Equal(Name, Scenes.Find<GuiPlayerName>()!.PlaceHolderText.Value, ignoreCase: true);
    }

    [Fact]
    public void The_strong_army_bears_the_name_of_its_speaker()
    {
        player.PlayUntilDialog(HunirTaunts);

        string name = Assert.Single(Enemies).Object.GetRequired<SwarmGroupAIController>().BotPlayer;
        Assert.Contains(Menus.MenuWorld.Read(ZurazUIDialog.Instance.Object), text => text.StartsWith(name));
    }

    [Fact]
    public void Holding_the_dragon_like_its_empty_slot_lets_it_loose_too()
    {
        player.PlayUntil(static () => Shown<UISkillDragonButton>().Any(static button => button.View.Object.IsActive));
        player.Advance(1);

        // The callback lets a second pass in the middle of the tap, which turns it into a hold.
        Menus.MenuWorld.Tap(Shown<UISkillDragonButton>().Single().View.Object, () => player.Advance(1));
        player.Advance(2);

        Assert.Equal(DragonHit, OpenDialog);
    }

    [Fact]
    public void A_swing_that_misses_costs_no_cooldown()
    {
        player.PlayUntilDialog(StrikeWithSword);
        // whoever has just been hit is invincible
        Enemies[0].GetSwarms()[0].StartFight(lostFight: true, playAudio: false, SwarmController.FightType.Direct);
        int swings = 0;
        ActiveSkillSword.OnSwordUsageStart += _ => swings++;
        double start = Time.ExactNow;

        player.PlayUntilDialog(DefeatHunir);

        // More than one swing proves that the first did not hit. The time limit then shows that
        // the next swing did not have to wait for a long cooldown.
        Assert.True(swings > 1);
        Assert.InRange(Time.ExactNow - start, 3, 10);
    }

    [Fact]
    public void Somebody_who_clicks_everywhere_dawdles_and_minimises_still_reaches_the_menus()
    {
        // A fixed seed keeps the stray clicks the same in each run.
        var random = new RandomNumbers(7);
        // Waits for a dialog beyond those already recorded: if four have opened by the end of a
        // round, the next round waits for the fifth.
        for (int seen = 1; Step < TutorialSteps.ChestTutorial; seen = player.Dialogs.Count + 1)
        {
            player.PlayUntil(() => player.Dialogs.Count >= seen);
            player.PlayUntil(static () => OpenDialog is null);
            // The menus may be reached while waiting for the dialog to close, and the stray clicks
            // are meant for the fights only.
            if (Step >= TutorialSteps.ChestTutorial)
                break;
            player.Fidget(random);
            World.Current.Pause(true);
            World.Current.Pause(false);
            player.Advance(30);
        }

        player.PlayUntilDialog(OpenChest);
        Assert.Empty(player.Complaints);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_way_out_restores_the_tuning_and_leaves_two_of_each_card(bool isSkipped)
    {
        // Starts from false, so that the true read during the tutorial is known to be the
        // tutorial's doing and has to be taken back.
        Balancing.Instance.HideIndicatorOfSmallerPlayers = false;
        var before = ReadTuning();
        player.PlayUntilDialog(isSkipped ? DragonHit : Victory);
        // The soldier limit depends on how far the story has come, 80 at DragonHit and 119 at
        // Victory, while the indicator distance is four times its former value at both.
        Assert.Equal((isSkipped ? 80 : 119, 4 * before.Item2, true), ReadTuning());

        if (isSkipped)
            Tutorial.SkipTutorial();
        else
            player.PlayUntilDialog(OpenChest);

        Assert.Equal(before, ReadTuning());
        // Skipping and playing to the end must give the same cards, so a change to one way out
        // needs the same change in the other.
        Assert.Equal([(1040, 2), (1050, 2)], Cards);

        static (int, float, bool) ReadTuning() =>
            (
                Balancing.Instance.MaxBoidAmount,
                Balancing.Instance.MaxIndiciatorDisplayDistance,
                Balancing.Instance.HideIndicatorOfSmallerPlayers
            );
    }
}
