/*
 * Plays skill and power-up buttons through keys and pointer presses and checks which buttons show,
 * what a use costs and how missions change the set. Most tests begin with Enter, which equips two
 * cards and perhaps a hero through Spawn, waits for the HUD and sets up the buttons. They then act
 * through PressKey or Hold and compare Layout, a string of the visible buttons with their keys.
 * Player, cards, missions and panels are singletons, while the TestArena made for the test case
 * advances time and is disposed at its end.
 */
namespace Marchwyn.Tests.Game.Hud;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Battlefield;
using Marchwyn.ConquerObject;
using Marchwyn.Core;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.UI;
using Marchwyn.LiveMission;
using Marchwyn.Profile;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.ActiveSkills.ActiveSkillType;

public sealed class SkillButtonTests : IDisposable
{
    private readonly TestArena arena = new();

    private static SkillCardController Cards => SkillCardController.Instance;
    private static SwarmGroupController Army => SwarmGroupController.Instance;
    /// <summary>
    /// Looked up anew on each use, so it yields a controller only after the HUD's scene is there;
    /// Enter lets time pass before reading it.
    /// </summary>
    private static UISkillButtonController Controller => Scenes.Find<UISkillButtonController>()!;

    /// <summary>
    /// Inactive buttons are left out, because GetAllInChildren returns them only on request. This
    /// is why Layout reflects what the player can see.
    /// </summary>
    private static List<UISkillButton> ShownButtons => Controller.Object.GetAllInChildren<UISkillButton>();

    /// <summary>The shown buttons with their keys, as "w:Sword e:Split".</summary>
    internal static string Layout =>
        string.Join(
            ' ',
            ShownButtons.OrderBy(b => "wer".IndexOf(b.KeyCode![0])).Select(b => $"{b.KeyCode}:{b.SkillButtonType}")
        );

    public void Dispose() => arena.Dispose();

    [Fact]
    public void A_key_uses_the_card_which_cools_down_wears_and_earns_experience_once()
    {
        Enter(Sword, Schild, Hero.HeroIds.Vikings_Bjoern);
        Assert.Equal("w:Sword e:Schild r:ProtectiveShield", Layout);
        var (view, card) = (Button(Schild).View, Cards.GetActiveSkillData(Schild));
        int xp = Level.CurrentXp;

        // The first press uses the card. The second press and the tap two seconds later fall into
        // the cooldown and must be refused, so experience rises by 10 once and the card loses a
        // single UsageCost.
        PressKey("e");
        arena.Advance(2);
        PressKey("e");
        Hold(view.Object, 0.04);
        arena.Advance(2);

        Assert.Equal(xp + 10, Level.CurrentXp);
        Assert.Equal(card.MaxHealth - card.UsageCost, card.Health);
        Assert.Equal(card.GetCurrentHealthProgress(), view.SkillHealthBarImage!.Fill);
        // About four seconds have gone by since the use. With a cooldown of 20 the timer reads
        // "16" and the overlay is filled to about 0.79; the extra 0.2 and the tolerance cover the
        // steps that the inputs take.
        Assert.Equal($"{card.CoolDown - 4}", view.CoolDownTimerText.Value);
        Assert.Equal(1 - 4.2f / card.CoolDown, view.FillImage.Fill, 0.02);
        arena.Advance(card.CoolDown);
        Assert.Equal(ActiveSkillState.CanUse, Button(Schild).CurrentActiveSkillState);
        Assert.False(view.FillImage.Object.IsActive || view.CoolDownTimerText.Object.IsActive);
    }

    [Fact]
    public void Every_card_has_a_button()
    {
        Enter(Sword, Schild);

        // Buttons of cards that are not equipped are inactive, so they have to be asked for
        // explicitly. A card type added to SkillList without a button in the HUD fails here.
        var buttons = Controller.Object.GetAllInChildren<UISkillButton>(includeInactive: true);

        Assert.Empty(SkillCardController.SkillList.Except(buttons.Select(static button => button.SkillButtonType)));
    }

    [Fact]
    public void A_refused_use_earns_nothing()
    {
        Enter(Split, Sword);
        // The minimum is raised above the army's size, so splitting is refused however often it is
        // tried. Five quick taps make sure that repeated refusals do not add up to experience
        // either.
        Balancing.Instance.MinSizeForSplit = 100;
        int xp = Level.CurrentXp;

        for (int i = 0; i < 5; i++)
            Hold(Button(Split).View.Object, 0.04);
        arena.Advance(3);

        Assert.Equal((1, xp), (Army.GetSwarmCount(), Level.CurrentXp));
    }

    /// <summary>
    /// The step from tap to hold lies between 0.56 and 0.7 seconds. The last row is as short as a
    /// tap, but its release 300 pixels away means neither use nor panel.
    /// </summary>
    [Theory]
    [InlineData(0.12, 0, true, false)]
    [InlineData(0.56, 0, true, false)]
    [InlineData(0.7, 0, false, true)]
    [InlineData(0.12, 300, false, false)]
    public void A_tap_uses_the_card_a_hold_offers_the_others_and_a_drag_calls_it_off(
        double seconds,
        float dragged,
        bool isUsed,
        bool isPanelOpen
    )
    {
        Enter(Schild, Sword);

        Hold(Button(Schild).View.Object, seconds, dragged);

        // A use is recognised by its cooldown: once the card has been played, CanUseSkill turns
        // false.
        Assert.Equal(
            (isUsed, isPanelOpen),
            (!Army.CanUseSkill(Schild), GUIController.Instance.IsSkillQuickEquipActive())
        );
    }

    [Fact]
    public void A_held_card_is_swapped_for_an_owned_one_of_another_kind()
    {
        Enter(Schild, Sword);
        // The dragon is owned but not equipped, which makes it a valid replacement.
        var dragon = Own(Dragon);
        Hold(Button(Schild).View.Object, 0.7);
        arena.Advance(0.5);
        var entries = GUIController.Instance.Object.GetAllInChildren<UIQuickEquipSkillCard>();
        // The panel lists cards by their data, whether owned or not, leaving out those above four
        // stars or without a positive ID.
        Assert.Equal(Cards.GetAllSkillDatas().Count(card => card.Stars <= 4 && card.ID > 0), entries.Count);

        // Sword already sits in the other slot, so choosing it must change nothing and leave the
        // panel open for another choice.
        Hold(entries.Single(entry => entry.GetActiveSkillData() == Cards.GetActiveSkillData(Sword)).Object, 0.04);
        Assert.True(GUIController.Instance.IsSkillQuickEquipActive());
        Hold(entries.Single(entry => entry.GetActiveSkillData() == dragon).Object, 0.04);
        arena.Advance(0.2);

        Assert.False(GUIController.Instance.IsSkillQuickEquipActive());
        Assert.Equal("w:Dragon e:Sword", Layout);
        // The dragon takes over the slot and key of the replaced card, but in the army's own list
        // it comes last. Code that relies on that list's order would see Sword first.
        Assert.Equal([Sword, Dragon], Army.GetActiveSkills().Select(skill => skill.GetActiveSkillData().SkillType));
    }

    [Fact]
    public void A_broken_card_dissolves_and_its_slot_opens_the_collection()
    {
        Enter(Sword, Schild);
        // With one health left and a single copy, the next use breaks the card for good.
        var card = Cards.GetActiveSkillData(Schild);
        (card.Health, card.Amount) = (1, 1);
        // The position is read before the press, because the button is gone afterwards and the
        // dissolve effect must appear where it was.
        var position = Button(Schild).View.Object.Position;

        PressKey("e");

        Assert.Equal("w:Sword", Layout);
        Assert.True(
            Vector3.Distance(position, Controller.GetInChildren<DissolveSkillButton>()!.Object.Position) < 0.1f
        );
        Hold(Controller.RightEmptySlot, 0.04);
        Assert.True(GUIController.Instance.IsSkillQuickEquipActive());
    }

    /// <summary>
    /// The rows cover aiming that starts from a card key and from the hero key. In either case the
    /// button in use turns into the cancel button, and a tap on it ends the aiming and restores the
    /// full layout.
    /// </summary>
    [Theory]
    [InlineData(Hero.HeroIds.Vikings_Nurgrim, "w", RangeAttack)]
    [InlineData(Hero.HeroIds.Vikings_Mjoelnar, "r", LightningStrike)]
    [InlineData(Hero.HeroIds.Vikings_Teleporter, "r", Teleporter)]
    public void While_aiming_only_the_cancel_button_shows(Hero.HeroIds hero, string key, ActiveSkillType skill)
    {
        Enter(RangeAttack, Sword, hero);
        string all = Layout;

        PressKey(key);
        Assert.Equal($"{key}:{skill}", Layout);
        Assert.True(Button(skill).View.CancelImage.Object.IsActive);
        Hold(Button(skill).View.Object, 0.04);

        Assert.Equal(all, Layout);
        Assert.False(Button(skill).View.CancelImage.Object.IsActive);
    }

    [Fact]
    public void The_aim_shows_where_a_volley_would_hit_the_own_army()
    {
        Enter(RangeAttack, Sword, Hero.HeroIds.Vikings_Nurgrim);
        PressKey("w");
        var marker = Scenes.Find<AimMarker>()!;
        var army = SwarmGroupController.Instance.GetGroupCenter();

        // Select is lazy, so Aim runs while Assert.Equal walks the sequence: first over the army's
        // centre, then 30 units beside it. The marker must change to its warning colour and back.
        Assert.Equal([marker.OwnArmyColor, marker.Color], new[] { army, army + 30 * Vector3.UnitX }.Select(Aim));

        Color Aim(Vector3 point)
        {
            // The pointer is moved in screen pixels, and time must pass before the reticle takes
            // on the colour for the new spot.
            World.Current.Input.MovePointer(Camera.Main!.ToScreen(point));
            arena.Advance();
            return marker.Reticle.Color;
        }
    }

    /// <summary>
    /// Range attack joins the layout even if it was not equipped, and an equipped split keeps its
    /// place; other cards and the hero's button go. The key is not fixed: range attack lands on w
    /// or e depending on the pair.
    /// </summary>
    [Theory]
    [InlineData(Sword, Speed, "w:RangeAttack")]
    [InlineData(Speed, Dragon, "e:RangeAttack")]
    [InlineData(Schild, Split, "w:RangeAttack e:Split")]
    [InlineData(Split, RangeAttack, "w:Split e:RangeAttack")]
    public void The_arrow_festival_leaves_range_attack_and_split(
        ActiveSkillType left,
        ActiveSkillType right,
        string layout
    )
    {
        Enter(left, right, Hero.HeroIds.Vikings_Nurgrim);
        string all = Layout;

        LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.ArrowFestival);
        arena.Advance();
        // The festival lends range attack with three stars. After the switch to another mission
        // the old layout is back, and the right card shows one star again, which in the last row
        // is range attack itself.
        Assert.Equal((layout, 3), (Layout, GetStars(RangeAttack)));
        LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.KillerKing);
        arena.Advance();

        Assert.Equal(all, Layout);
        Assert.Equal(1, GetStars(right));
    }

    [Theory]
    [InlineData(Hero.HeroIds.Vikings_Mjoelnar, "r:LightningStrike")]
    [InlineData(Hero.HeroIds.Vikings_Teleporter, "r:Teleporter")]
    public void Whoever_aims_when_the_arrow_festival_starts_keeps_the_cancel_button(Hero.HeroIds hero, string layout)
    {
        Enter(Sword, Schild, hero);
        PressKey("r");

        LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.ArrowFestival);
        arena.Advance();
        Assert.Equal(layout, Layout);
        // Hiding the panels and continuing rebuilds the HUD in mid-aim. The cancel button must
        // survive that, or the player could no longer call the aiming off; the festival's own
        // layout waits until he does.
        GUIController.Instance.DisablePanels(false);
        GUIController.Instance.ActionContinueGame();
        Assert.Equal((layout, true), (Layout, ShownButtons.Single().View.CancelImage.Object.IsActive));
        PressKey("r");

        Assert.Equal("w:RangeAttack", Layout);
    }

    [Fact]
    public void Whoever_aims_when_a_mine_marathon_starts_gets_its_bomb_button_afterwards()
    {
        Enter(RangeAttack, Sword);
        var bombButton = GuiGame.Instance.LiveMissionBombButtonObject!; // in the template
        PressKey("w");

        LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.MineMarathon);
        arena.Advance();
        // While the player aims, the mission has started but its bomb button is held back, so that
        // cancel remains the sole choice. It appears as soon as the second press ends the aiming.
        Assert.Equal(("w:RangeAttack", false), (Layout, bombButton.IsActive));
        PressKey("w");

        Assert.Equal(("w:RangeAttack e:Sword", true), (Layout, bombButton.IsActive));
    }

    /// <summary>
    /// In the first row range attack is only on loan, so the end of the festival also ends the
    /// aiming and the full layout returns by itself. In the second the player owns the card, keeps
    /// aiming and has to cancel by key.
    /// </summary>
    [Theory]
    [InlineData(Sword, Schild, "w", "w:Sword e:Schild")] // the festival takes its card back
    [InlineData(Sword, RangeAttack, "e", "e:RangeAttack")]
    public void Whoever_aims_when_the_arrow_festival_ends_keeps_only_his_own_card(
        ActiveSkillType left,
        ActiveSkillType right,
        string key,
        string layout
    )
    {
        Enter(left, right);
        string all = Layout;
        LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.ArrowFestival);
        arena.Advance();
        PressKey(key);

        LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.None);
        arena.Advance();
        Assert.Equal(layout, Layout);
        // A layout that differs from the full one means that the aiming goes on, so one more press
        // is needed to end it.
        if (layout != all)
            PressKey(key);

        Assert.Equal(all, Layout);
    }

    [Fact]
    public void A_mission_that_starts_under_the_leave_dialog_gets_its_buttons_without_a_reset()
    {
        Enter(Schild, Speed);
        PressKey("w");
        // Schild was used just before, and the mission starts while the panels are hidden.
        // Continuing has to catch up with the mission's buttons without clearing that cooldown, or
        // opening the dialog would be a way to recharge cards.
        GUIController.Instance.DisablePanels(false);
        LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.ArrowFestival);

        GUIController.Instance.ActionContinueGame();

        Assert.Equal("w:RangeAttack", Layout);
        Assert.False(Army.CanUseSkill(Schild));
    }

    [Fact]
    public void In_last_man_standing_only_a_living_army_has_buttons()
    {
        Enter(Schild, Speed);
        // Two other armies keep the mission from being decided when the player's army dies.
        arena.SpawnBotArmy(10, new Vector2(90, 90));
        arena.SpawnBotArmy(10, new Vector2(-90, 90));
        LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.LastManStanding);
        // the countdown of a respawn that began before the mission
        LogoAnimationCanvas.Instance.FinishCountdown(true);
        arena.Advance(1);
        Assert.Equal("w:Schild e:Speed", Layout);

        Army.DeactivateRespawnedSwarm();
        arena.Advance(0.2);
        Assert.Equal("", Layout);
        // Opening and leaving the dialog builds the HUD again, and this must not hand buttons back
        // to a dead player.
        GUIController.Instance.ShowLeaveGame();
        GUIController.Instance.ActionContinueGame();

        Assert.Equal("", Layout);
    }

    [Fact]
    public void The_hero_key_starts_the_goat_and_later_blows_it_up()
    {
        Enter(Schild, Speed, Hero.HeroIds.Vikings_TerrorGoat);
        string all = Layout;
        // The cast is needed because the second button, which sets off the explosion, exists only
        // on the goat's own button class.
        var explosion = ((UIHeroSkillTerrorGoatButton)Button(ActiveSkillType.TerrorGoat)).ButtonTerrorGoatExplosion;
        int explosions = 0;
        TerrorGoatBomb.OnTerrorGoatBombExplosionStarted += (_, _) => explosions++;

        PressKey("r");
        arena.Advance(0.4);
        // This press comes 0.4 seconds after the start and must be ignored, as the count of 0
        // shows. The third, 0.8 seconds later, sets off the one explosion, and the button then
        // goes into cooldown.
        PressKey("r");
        arena.Advance(0.8);
        Assert.Equal(("r:TerrorGoat", true, 0), (Layout, explosion.Object.IsActive, explosions));
        PressKey("r");
        arena.Advance(3);

        Assert.Equal((all, false, 1), (Layout, explosion.Object.IsActive, explosions));
        Assert.Equal(ActiveSkillState.CoolDown, Button(ActiveSkillType.TerrorGoat).CurrentActiveSkillState);

        // the army's state still is the goat's
        CollectPowerUp(PowerUp.PowerUpType.Bomb);
        Assert.True(Scenes.Find<GuiPowerUp>()!.PowerUpButton.Object.IsActive);
    }

    /// <summary>
    /// Bombs are used by key and stars by tap, so both ways are tried with and without the lock. A
    /// locked power-up must be kept, with its button still visible.
    /// </summary>
    [Theory]
    [InlineData(LiveMissionType.KillerKing, PowerUp.PowerUpType.Bomb, true, true)]
    [InlineData(LiveMissionType.KillerKing, PowerUp.PowerUpType.PowerStar, false, true)]
    [InlineData(LiveMissionType.ArrowFestival, PowerUp.PowerUpType.Bomb, true, false)]
    [InlineData(LiveMissionType.ArrowFestival, PowerUp.PowerUpType.PowerStar, false, false)]
    public void The_held_power_up_is_used_unless_the_mission_locks_it(
        LiveMissionType mission,
        PowerUp.PowerUpType type,
        bool byKey,
        bool isUsed
    )
    {
        Enter(Sword, Speed);
        arena.SpawnBotArmy(10, new Vector2(90, 90));
        LiveMissionController.Instance.TriggerLiveMission(mission);
        CollectPowerUp(type);
        var button = Scenes.Find<GuiPowerUp>()!.PowerUpButton.Object;
        Assert.True(button.IsActive);

        if (byKey)
            PressKey("q");
        else
            Hold(button, 0.04);

        Assert.Equal((!isUsed, !isUsed), (Army.CurrentPowerUpManager.HasPowerUp(), button.IsActive));
    }

    /// <summary>
    /// Single makes this lookup a check as well: it throws if the button is not shown or is shown
    /// twice.
    /// </summary>
    internal static UISkillButton Button(ActiveSkillType type) => ShownButtons.Single(b => b.SkillButtonType == type);

    /// <summary>The stars of the card that the button shows.</summary>
    private static int GetStars(ActiveSkillType type) => Button(type).View.FrameImage.Sprite!.Name[^1] - '0';

    /// <summary>
    /// This puts the card into the inventory but not into a slot; that takes AddSkillToSelection,
    /// as in Spawn. The returned object is the shared card data, so a change to its health or
    /// amount affects the game.
    /// </summary>
    internal static ActiveSkillData Own(ActiveSkillType type)
    {
        var card = Cards.GetActiveSkillData(type);
        Cards.AddSkillCardToInventory(card.ID, 3, true);
        return card;
    }

    /// <summary>Equips the player, and creates his army and the HUD.</summary>
    internal static void Spawn(ActiveSkillType left, ActiveSkillType right, Hero.HeroIds hero)
    {
        // Old cards go first, so the two added next fill the slots. Their order sets the keys:
        // left gets w and right gets e.
        Cards.RemoveAllSkillCards();
        Cards.AddSkillToSelection(Own(left));
        Cards.AddSkillToSelection(Own(right));
        // This also runs for HeroIds.None, so the lookup has to return a record for it too.
        var record = Player.Instance.CurrentNation.GetHeroByID(hero);
        record.UnlockHero(false, true);
        record.SetActiveHeroSkillDataId(Cards.GetHeroSkillDataByHeroId(hero, 2).ID);
        Player.Instance.CurrentNation.SetCurrentHeroById(hero);
        // The battle screen is opened and the army created before the HUD is requested, since the
        // buttons show that army's skills.
        MainUIController.Instance.OpenScreen(GameScreen.Battle);
        UnitCreator.Instance.CreatePlayer();
        GUIController.Instance.ShowGameUI(true, true);
    }

    private void Enter(ActiveSkillType left, ActiveSkillType right, Hero.HeroIds hero = Hero.HeroIds.None)
    {
        Spawn(left, right, hero);
        arena.Advance(3);
        // Three seconds give the HUD time to load, as Controller finds nothing before that. The
        // buttons are then set up once more for no mission, so that tests start from the same
        // state.
        Controller.InitSkillButtons(true, LiveMissionType.None, true);
        arena.Advance(1);
    }

    private void CollectPowerUp(PowerUp.PowerUpType type)
    {
        // The event is raised directly with the own army's group ID, as if a power-up had been
        // picked up, which spares the test from placing one. The half second lets the button
        // appear.
        Wiring.Raise<PowerUpManager>(
            typeof(PowerUp),
            nameof(PowerUp.OnPowerUpCollected),
            Army.GetGroupID(),
            type,
            Vector3.Zero,
            false
        );
        arena.Advance(0.5);
    }

    private void PressKey(string key)
    {
        World.Current.Input.PressKey(key);
        // Time passes while the key is down, so the press is noticed. The release is seen the next
        // time the arena advances, which matters when a check follows at once.
        arena.Advance();
        World.Current.Input.ReleaseKey(key);
    }

    /// <summary>
    /// A press of 0.04 seconds serves as a tap, a longer one as a hold. A drag is only a release
    /// point further up the screen by that many pixels, without movement in between.
    /// </summary>
    private void Hold(SceneObject widget, double seconds, float dragged = 0)
    {
        // The point is fixed before the press, so the release hits the same spot even if the
        // widget moves or disappears meanwhile.
        var point = Widgets.ToScreen(widget.Position);
        World.Current.Input.PressPointer(point);
        arena.Advance(seconds);
        World.Current.Input.ReleasePointer(point - new Vector2(0, dragged));
        arena.Advance();
    }
}
