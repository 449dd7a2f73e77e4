/*
 * Plays the skill cards (shields, volleys, fireballs, splits, speed boosts and swords) through on
 * a single client and checks soldiers, skill states and effects. A case spawns armies around Home,
 * hands out a card with Equip, fires it with Use or with a target through UseActiveSkill, and lets
 * time pass with arena.Advance before it reads the outcome. xUnit builds a new instance for each
 * case, so the arena is made anew and Dispose ends it. Expected numbers come from the card record
 * that Equip returns and from Balancing, so they follow changes to those values.
 */
namespace Marchwyn.Tests.Game.Skills;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Battlefield;
using Marchwyn.Core;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Marchwyn.Tests.Game.Life;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.ActiveSkills.ActiveSkills;

public sealed class CardSkillTests : IDisposable
{
    /// <summary>
    /// Size of the armies from SpawnPlayer and SpawnEnemy. Expected counts are written as this
    /// number plus or minus a card's damage.
    /// </summary>
    private const int Soldiers = 100;

    /// <summary>
    /// Ground position of the player's army, with the world's Z held in Y. SpawnEnemy adds its
    /// offsets to this point, so an enemy at (60, 0) stands at x = 50.
    /// </summary>
    private static readonly Vector2 Home = new(-10, 0);

    private readonly TestArena arena = new();

    public void Dispose() => arena.Dispose();

    [Fact]
    public void Only_the_players_own_skills_report_their_cooldown()
    {
        // The handler below records states without asking whose skill they belong to, so a report
        // from the bot would show as extra entries in the list.
        var (own, bot) = (SpawnPlayer(), SpawnEnemy(80, 0));
        var states = new List<ActiveSkillState>();
        ActiveSkill.OnSkillStateChanged += (_, state, _) => states.Add(state);
        var card = Equip(own, Shield_Tier1);
        Equip(bot, Shield_Tier1);

        Assert.True(Use(own, card) && Use(bot, card));
        // The two steps straddle the end of the cooldown: the refused use comes 0.2 seconds before
        // it, and the 0.4 seconds that follow end 0.2 seconds after it.
        arena.Advance(card.CoolDown - 0.2);
        Assert.False(Use(own, card));
        arena.Advance(0.4);

        // One entry each for equipping, using and becoming ready again. The refused use in between
        // must add none.
        Assert.Equal([ActiveSkillState.CanUse, ActiveSkillState.CoolDown, ActiveSkillState.CanUse], states);
    }

    [Fact]
    public void A_respawn_makes_only_the_players_own_skills_ready()
    {
        var (own, bot) = (SpawnPlayer(), SpawnEnemy(80, 0));
        var card = Equip(own, Shield_Tier1);
        Equip(bot, Shield_Tier1);
        Assert.True(Use(own, card) && Use(bot, card));

        TimeController.Instance.IsGameRunning = true;
        LogoAnimationCanvas.Instance.FinishCountdown(true);

        // No time has been advanced since both cards were used, so the player's card can be ready
        // only because of the countdown's end and not because its cooldown ran out.
        Assert.Equal((true, false), (own.CanUseSkill(card.SkillType), bot.CanUseSkill(card.SkillType)));
    }

    [Fact]
    public void A_volley_hits_whoever_is_in_its_zone_when_it_lands()
    {
        var own = SpawnPlayer();
        // The volley lands at (34, 0). These armies stand at (30, -17), (52, 0) and (30, 17),
        // which is about 17.5, 18 and 17.5 away from it.
        var (stays, leaves, invincible) = (SpawnEnemy(40, -17), SpawnEnemy(62, 0), SpawnEnemy(40, 17));
        var card = Equip(own, RangeAttack_Tier2);
        // Has to come after SpawnEnemy, which ends an army's protection.
        invincible.GetSwarms()[0].SetInvincible(10);

        own.UseActiveSkill(card.SkillType, new Vector3(Home.X + 44, 0, Home.Y));
        arena.Advance(1);
        // The army leaves one second after the shot, while the volley is still under way. A zone
        // that chose its victims at the start would wrongly count it.
        leaves.GetSwarms()[0].SetPosition(new Vector3(0, 0, 80));
        Assert.Equal(Soldiers, stays.GetGroupBoidCount());
        // Together with the first second this makes the delay plus 0.1, just after the landing.
        arena.Advance(Balancing.Instance.RangeAttackDelay - 0.9);

        // What the one struck army loses is added to the shooter. The order is that of the array
        // below: own, stays, leaves, invincible.
        Assert.Equal(
            [Soldiers + card.Damage, Soldiers - card.Damage, Soldiers, Soldiers],
            new[] { own, stays, leaves, invincible }.Select(army => army.GetGroupBoidCount())
        );
        arena.Advance(2);
        // Inactive objects are searched as well, so a zone that was merely switched off would be
        // found.
        Assert.Null(Scenes.Find<AttackZone>(includeInactive: true));
        Assert.Null(Scenes.Find<ArrowVolley>(includeInactive: true));
    }

    [Theory]
    [InlineData(0.1, true)] // the shooter's timer was a little ahead
    [InlineData(1.5, false)] // the shooter has left
    public void A_zone_that_is_destroyed_when_its_hit_is_due_still_hits(double secondsEarly, bool hits)
    {
        var (own, enemy) = (SpawnPlayer(), SpawnEnemy(60, 0));
        var card = Equip(own, RangeAttack_Tier1);
        own.UseActiveSkill(card.SkillType, enemy.GetGroupCenter());
        arena.Advance(Balancing.Instance.RangeAttackDelay - secondsEarly);

        Multiplayer.Destroy(Scenes.Find<RangeAttackTargetZone>()!.Object);
        // Two seconds are longer than the 1.5 that remain at most, so a hit that is still to come
        // would show in the count.
        arena.Advance(2);

        Assert.Equal(Soldiers - (hits ? card.Damage : 0), enemy.GetGroupBoidCount());
    }

    [Fact]
    public void Epic_cards_fire_three_times_and_what_misses_ends_at_the_border()
    {
        var own = SpawnPlayer();
        // No enemy is spawned here, so all shots miss and have to end by themselves.
        own.UseActiveSkill(Equip(own, RangeAttack_Tier4).SkillType, new Vector3(0, 0, 80));
        Use(own, Equip(own, Dragon_Tier4));
        Use(own, Equip(own, Split_Tier4));

        // Listed in the order of the names, because the names found are sorted too. Seven zones
        // are expected: three from the fireball card, one from the split and three from the
        // volley.
        string[] expected =
        [
            .. Enumerable.Repeat(UnitCreator.EpicDragonAttackTargetZonePref, 3),
            UnitCreator.EpicSplitEnergyBulletPref,
            .. Enumerable.Repeat(UnitCreator.RangeAttackTargetZonePref, 3),
        ];
        Assert.Equal(expected, TestArena.FindAll<AttackZone>().Select(zone => zone.Name).Order());
        arena.Advance(8);
        Assert.Null(Scenes.Find<AttackZone>(includeInactive: true));
    }

    /// <summary>
    /// Ten soldiers are the fewest that make two swarms of five, so nine are refused and the card
    /// stays usable. The halves of ten are too small to split again, which shows as NotUsable
    /// instead of CoolDown.
    /// </summary>
    [Theory]
    [InlineData(9, false, ActiveSkillState.CanUse)]
    [InlineData(10, true, ActiveSkillState.NotUsable)] // two swarms of five
    [InlineData(100, true, ActiveSkillState.CoolDown)]
    [InlineData(400, true, ActiveSkillState.CoolDown)]
    public void A_bot_splits_when_it_is_big_enough(int soldiers, bool splits, ActiveSkillState state)
    {
        var bot = arena.SpawnBotArmy(soldiers, new Vector2(-60, 0));
        ScriptedArmy.AddPooledSwarms(bot);
        var card = Equip(bot, Split_Tier1);
        arena.Advance(0.4);

        Assert.Equal(splits, Use(bot, card));
        Assert.Equal(state, bot.ActiveSkillSplit.SkillState);
        arena.Advance(card.Duration + 1);
        // A split moves soldiers between swarms and must not change their sum.
        Assert.Equal((splits ? 2 : 1, soldiers), (bot.GetSwarmCount(), bot.GetGroupBoidCount()));

        // In the case of ten, a first swarm of 20 is big enough again, and the state has to follow
        // from the new count at once, without any time passing.
        bot.GetSwarms()[0].BoidCount = 20;
        Assert.NotEqual(ActiveSkillState.NotUsable, bot.ActiveSkillSplit.SkillState);
    }

    [Fact]
    public void A_bot_that_swaps_its_split_away_and_back_waits_until_its_halves_have_merged()
    {
        var bot = arena.SpawnBotArmy(10, new Vector2(-60, 0));
        ScriptedArmy.AddPooledSwarms(bot);
        var card = Equip(bot, Split_Tier1);
        Assert.True(Use(bot, card));

        bot.RefreshSkillsForOtherPlayer((int)Speed_Tier1, 0);
        Assert.Equal(ActiveSkillState.Disable, bot.ActiveSkillSplit.SkillState);
        // The card comes back while both halves are still five strong, so their size and not the
        // cooldown decides the state.
        Equip(bot, Split_Tier1);
        Assert.Equal(ActiveSkillState.NotUsable, bot.ActiveSkillSplit.SkillState);
        // The split card is away while the first swarm grows, so the growth itself cannot refresh
        // its state. Equipping it again has to work the state out afresh.
        bot.RefreshSkillsForOtherPlayer((int)Speed_Tier1, 0);
        bot.GetSwarms()[0].BoidCount = 20;
        // No time has passed since the use until here. The cooldown therefore runs down while the
        // card is away, and 0.2 seconds of it are left when the card returns.
        arena.Advance(card.CoolDown - 0.2);
        Equip(bot, Split_Tier1);

        Assert.Equal(ActiveSkillState.CoolDown, bot.ActiveSkillSplit.SkillState);
        arena.Advance(0.4);
        Assert.Equal(ActiveSkillState.CanUse, bot.ActiveSkillSplit.SkillState);
    }

    [Fact]
    public void Each_swarm_shows_its_own_shields_and_a_shield_takes_a_whole_hit()
    {
        // The second position gives the army a second swarm, 40 to the right, which SpawnPlayer
        // would not do.
        var own = TestArena.SpawnPlayerArmy(Soldiers, Home, Home + new Vector2(40, 0));
        arena.Advance(3);
        Use(own, Equip(own, Shield_Tier3));

        // Id 999 belongs to no army spawned here. The hit of 40 must cost the first swarm one of
        // its three shields and no soldiers, while the second swarm keeps all three.
        own.SendHitByAttack(own.GetSwarms()[0].GetSwarmId(), 999, 40, SwarmController.HitByType.Dragon);

        Assert.Equal(Soldiers, own.GetGroupBoidCount());
        Assert.Equal(
            [2, 3],
            own.GetSwarms().Select(swarm => swarm.Object.GetAllInChildren<ShieldSkillFx>().Count(fx => fx.IsActive))
        );
    }

    [Fact]
    public void A_fireball_wins_its_soldiers_even_when_a_shield_takes_the_hit()
    {
        var (own, enemy) = (SpawnPlayer(), SpawnEnemy(60, 0));
        // With a single shield the one hit must leave none, which proves that it landed although
        // the enemy keeps its 100 soldiers.
        enemy.GetSwarms()[0].ActivateShield(1);
        var card = Equip(own, Dragon_Tier1);

        Use(own, card);
        arena.Advance(2);

        Assert.Equal((Soldiers + card.Damage, Soldiers), (own.GetGroupBoidCount(), enemy.GetGroupBoidCount()));
        Assert.False(enemy.GetSwarms()[0].IsAnyShieldActive());
    }

    [Theory]
    [InlineData(RangeAttack_Tier1)]
    [InlineData(Dragon_Tier1)]
    public void A_shot_sets_a_bomb_off_for_the_shooter(ActiveSkills id)
    {
        var blasts = new List<int>();
        BombImpactZone.OnBombExploded += (ownerId, _) => blasts.Add(ownerId);
        var (own, bomb) = (SpawnPlayer(), new Vector3(Home.X + 50, 0, Home.Y));
        // The dropper stands 70 away from the line of fire. The bomb lies 50 ahead of the player,
        // at (40, 0).
        SpawnEnemy(0, -70).StartDropBomb(bomb);
        // The bomb has to be armed before the shot reaches it.
        arena.Advance(Balancing.Instance.PowerUpBombTimeTillArmed);

        own.UseActiveSkill(Equip(own, id).SkillType, bomb);
        arena.Advance(Balancing.Instance.RangeAttackDelay + 0.2);

        // One entry proves a single blast, and its owner must be the shooter rather than the army
        // that dropped the bomb.
        Assert.Equal([own.GetGroupID()], blasts);
    }

    [Fact]
    public void Calls_that_arrive_after_the_army_became_the_golden_goat_leave_it_the_goat()
    {
        var own = SpawnPlayer();
        Equip(own, RangeAttack_Tier1);
        // Set after the card was equipped, so that the calls below meet an army that still has the
        // skill but has become the goat.
        own.IsGoldenGoat = true;

        own.UseActiveSkill(ActiveSkillType.RangeAttack, null);
        own.ActiveSkillRangeAttack.SendFireRangeAttack();
        foreach (var hero in new[] { Hero.HeroIds.Vikings_Teleporter, Hero.HeroIds.Vikings_TerrorGoat })
        {
            ScriptedArmy.ChangeHero(own, hero, 1);
            arena.Advance();
            // The use itself is accepted, so the swarm's state at the end shows that it was not
            // overwritten, and not merely that the call was refused.
            Assert.True(own.UseHeroSkill(null));
        }

        Assert.True(own.IsGoldenGoat);
        Assert.Equal(SwarmController.SwarmState.GoldenGoat, own.GetSwarms()[0].CurrentSwarmState);
    }

    [Fact]
    public void An_epic_shield_is_spent_on_stunning_an_enemy_that_it_touches()
    {
        var own = SpawnPlayer();
        // Both armies are equally large, so twice the radius makes them touch. The 4 on top leaves
        // a small gap that the shields have to bridge.
        var enemy = SpawnEnemy(2 * own.GetWholeSwarmGroupRadius() + 4, 0);
        var stunned = RecordStuns();
        arena.Advance(3);

        Use(own, Equip(own, Shield_Tier4));
        arena.Advance(0.2);

        Assert.Equal([enemy], stunned);
        // One of the three shields has been spent on the stun, and the other two stay.
        Assert.Equal([true, true, false], own.GetSwarms()[0].ShieldStates);
    }

    [Fact]
    public void Epic_shields_keep_their_rays_when_the_card_is_gone_and_pass_them_on_to_a_new_half()
    {
        var own = SpawnPlayer();
        arena.Advance(3);
        Use(own, Equip(own, Shield_Tier4));

        // Replaces the epic shield card while its shields are up, and brings the split card in the
        // same call.
        own.RefreshSkillsForOtherPlayer((int)Shield_Tier1, (int)Split_Tier1);
        // Takes one of three shields, so two rays are left before the split. Each half must then
        // show two: they are neither shared out nor renewed to three.
        own.SendHitByAttack(own.GetSwarms()[0].GetSwarmId(), 999, 40, SwarmController.HitByType.Dragon);
        Use(own, own.ActiveSkillSplit.GetActiveSkillData());
        arena.Advance(0.2);

        Assert.Equal(
            [2, 2],
            own.GetSwarms().Select(swarm => swarm.Object.GetAllInChildren<EpicShieldEnergyRayCollider>().Count)
        );
    }

    [Fact]
    public void The_dome_over_epic_shields_keeps_its_colour_when_their_card_is_gone()
    {
        var own = SpawnPlayer();
        var dome = own.GetSwarms()[0].GetInChildren<ProtectionDome>()!; // in the template
        World.Current.TextureBaker = new Onlooker();
        arena.LookAt(Home);
        Use(own, Equip(own, Shield_Tier4));

        // Two zero ids leave the army without cards while its shields are still up.
        own.RefreshSkillsForOtherPlayer(0, 0);
        arena.Advance(0.2);

        Assert.Equal((true, false), (IsDrawn(dome.EpicShieldColor), IsDrawn(dome.ShieldColor)));

        // Draws the whole world into a fresh list and looks for a vertex of exactly this colour.
        // The list holds premultiplied colours, so the wanted one has to be converted before it is
        // compared.
        static bool IsDrawn(Color color)
        {
            var list = new DrawList();
            World.Current.Draw(list);
            return list.Vertices.ToArray().Any(vertex => vertex.Color == color.Premultiplied());
        }
    }

    [Fact]
    public void The_golden_goat_loses_also_shields_whose_card_is_gone()
    {
        var own = SpawnPlayer();
        arena.Advance(3);
        Use(own, Equip(own, Shield_Tier2));
        own.RefreshSkillsForOtherPlayer((int)Speed_Tier1, (int)Split_Tier1);
        // Makes sure that the shields have outlived their card. Otherwise the last check would
        // pass without the goat having removed anything.
        Assert.True(own.GetSwarms()[0].IsAnyShieldActive());

        own.IsGoldenGoat = true;

        Assert.False(own.GetSwarms()[0].IsAnyShieldActive());
    }

    [Fact]
    public void The_end_of_an_old_speed_boost_does_not_cut_a_new_one_short()
    {
        var own = SpawnPlayer();
        var card = Equip(own, Speed_Tier1);
        Use(own, card);
        // One second of the first boost is left when the second starts, as a boost lasts as long
        // as the cooldown.
        arena.Advance(card.CoolDown - 1);
        own.ActiveSkillSpeed.StopCoolDown();

        Use(own, card);
        // The first boost would have ended long before this moment, while the second has 0.2
        // seconds to go. A Damage of 50, for instance, would mean a speed of 1.5.
        arena.Advance(card.CoolDown - 0.2);
        Assert.Equal((1 + card.Damage / 100f, true), (own.SwarmSpeed, own.HasHeroicWorkAttitude));
        arena.Advance(0.4);
        Assert.Equal((1, false), (own.SwarmSpeed, own.HasHeroicWorkAttitude));
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.4)]
    public void A_sword_that_is_swapped_away_during_its_strike_still_hits_and_wears(double secondsAfterUse)
    {
        var collection = SkillCardController.Instance;
        var sword = collection.GetSkillDataById((int)Sword_Tier1);
        // Both cards must be in the inventory for the quick swap below. The refill sets the health
        // that the wear is measured against.
        foreach (int id in (int[])[(int)Sword_Tier1, (int)Dragon_Tier1])
            collection.AddSkillCardToInventory(id, 1, refillHealth: true);
        collection.AddSkillToSelection(sword);
        var own = SpawnPlayer();
        var enemy = SpawnEnemy(2 * own.GetWholeSwarmGroupRadius() + 8, 0);
        Equip(own, Sword_Tier1);
        arena.Advance(1);

        Use(own, sword);
        arena.Advance(secondsAfterUse);
        own.QuickEquipActiveSkill((int)Dragon_Tier1, ActiveSkillType.Sword);
        arena.Advance(1);

        // The swap has already reached the selection, so the strike and the wear checked below
        // happen for a card that is no longer selected.
        Assert.Equal([(int)Dragon_Tier1, 0], collection.GetCurrentSelectedSkillIds());
        Assert.Equal(Soldiers - sword.Damage, enemy.GetGroupBoidCount());
        Assert.Equal(sword.MaxHealth - sword.UsageCost, sword.Health);
        Assert.False(own.GetSwarms()[0].ActiveSkillSwordAttackCollider.SwordAttackFx.SwordTrailObject.IsSelfActive);
    }

    /// <summary>
    /// The words name the armies that must be hit. They follow the order of the array below,
    /// because that is how the result is joined.
    /// </summary>
    [Theory]
    [InlineData(Sword_Tier1, "ahead")]
    [InlineData(Sword_Tier3, "ahead beside")]
    [InlineData(Sword_Tier4, "ahead behind beside")]
    public void A_better_sword_swings_wider(ActiveSkills id, string struck)
    {
        var own = SpawnPlayer();
        // The three armies are equally far away, so the angle of the swing alone decides who is
        // hit. The player faces right, which makes positive X ahead.
        float gap = 2 * own.GetWholeSwarmGroupRadius() + 8;
        (string Place, SwarmGroupController Army)[] enemies =
        [
            ("ahead", SpawnEnemy(gap, 0)),
            ("behind", SpawnEnemy(-gap, 0)),
            ("beside", SpawnEnemy(0, gap)),
        ];
        var card = Equip(own, id);
        arena.Advance(1);

        Use(own, card);
        arena.Advance(1);

        // Counts an army only if it lost exactly the card's damage, so one that was hit twice
        // would be missing from the result.
        var losers = enemies.Where(enemy => enemy.Army.GetGroupBoidCount() == Soldiers - card.Damage);
        Assert.Equal(struck, string.Join(' ', losers.Select(enemy => enemy.Place)));
    }

    /// <summary>
    /// Gives the army the card directly, without inventory or selection, and returns its record,
    /// from which the tests read cooldown, duration and damage.
    /// </summary>
    private static ActiveSkillData Equip(SwarmGroupController army, ActiveSkills id)
    {
        var card = SkillCardController.Instance.GetSkillDataById((int)id);
        army.InitSkill(card);
        return card;
    }

    /// <summary>
    /// Uses the card without a target. The result tells whether the use was accepted, which several
    /// tests check.
    /// </summary>
    private static bool Use(SwarmGroupController army, ActiveSkillData card) =>
        army.UseActiveSkill(card.SkillType, null);

    /// <summary>
    /// The returned list fills up later, as the events come, so this must be called before the
    /// action that stuns. The events that end a slowdown are ignored.
    /// </summary>
    private static List<SwarmGroupController?> RecordStuns()
    {
        var armies = new List<SwarmGroupController?>();
        SwarmController.OnSlowDown += (swarm, isSlow) => armies.AddRange(isSlow ? [swarm.ParentGroup] : []);
        return armies;
    }

    /// <summary>The player's army, facing right.</summary>
    private static SwarmGroupController SpawnPlayer()
    {
        var army = TestArena.SpawnPlayerArmy(Soldiers, Home);
        ScriptedArmy.AddPooledSwarms(army);
        var swarm = TestArena.EndProtection(army);
        swarm.SwarmDirection = Vector3.UnitX;
        swarm.SetRotation();
        return army;
    }

    /// <summary>An unprotected army that stays at this offset from the player's.</summary>
    private SwarmGroupController SpawnEnemy(float x, float z)
    {
        var army = arena.SpawnBotArmy(Soldiers, Home + new Vector2(x, z));
        // A newly spawned army is protected and would take no damage.
        TestArena.EndProtection(army);
        return army;
    }
}
