/*
 * Checks on one client how long hero skills, bombs and power-ups last, whom they hit and how they
 * end. Each test gets its own arena and a player's army of 150 at (-10, 0), since xUnit creates a
 * new instance every time. A typical test changes the army's hero with ScriptedArmy.ChangeHero or
 * calls StartGoat, triggers the skill, and steps the clock with arena.Advance. The waits are
 * chosen to fall just before or just after the moment at which something must change.
 */
namespace Marchwyn.Tests.Game.Skills;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.AI;
using Marchwyn.Battlefield;
using Marchwyn.ConquerObject;
using Marchwyn.Core;
using Marchwyn.Engine.Particles;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Playground;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Xunit;
using static Marchwyn.ConquerObject.PowerUp;

/// <summary>The rules of heroes' skills, bombs and held power-ups that one client can show.</summary>
public sealed class HeroSkillTests : IDisposable
{
    private const int Soldiers = 150;

    /// <summary>
    /// Must stay above the army: initialisers run in the order of the fields, and the army is
    /// spawned into this arena.
    /// </summary>
    private readonly TestArena arena = new();
    private readonly SwarmGroupController army = TestArena.SpawnPlayerArmy(Soldiers, new Vector2(-10, 0));

    public void Dispose() => arena.Dispose();

    [Theory]
    [InlineData(Hero.HeroIds.Vikings_Nurgrim, 2)] // he charges
    [InlineData(Hero.HeroIds.Vikings_Bjoern, 5)] // he is invincible
    [InlineData(Hero.HeroIds.Vikings_Voodoo, 10)] // his cloud hurts once a second
    public void A_heros_skill_ends_in_time(Hero.HeroIds hero, int seconds)
    {
        ScriptedArmy.ChangeHero(army, hero, 1);
        var user = TestArena.EndProtection(army);
        arena.Advance(3); // until the effects are pooled
        Assert.True(army.UseHeroSkill(null));
        // Read before the user moves away, so that the victim can be placed in this first cloud.
        // Heroes without a cloud leave the zero vector, and the victim then stands at the origin.
        var cloud = Scenes.Find<PoisonCloudZone>()?.Object.Position ?? Vector3.Zero;
        user.SetPosition(new Vector3(-10, 0, -80)); // where he drops his next clouds
        var victim = arena.SpawnBotArmy(Soldiers, Helpers.Vector3ToVector2(cloud)).GetSwarms()[0];

        float start = Time.Now;
        float end = start;
        // Watches for 25 seconds, well beyond the longest skill, so one that goes on too long or
        // starts again is noticed.
        while (Time.Now < start + 25)
        {
            // Each sign belongs to one of the heroes: the Split state to the charge, invincibility
            // or its shield effect to the second, and the victim's losses to the cloud.
            bool works =
                user.CurrentSwarmState == SwarmController.SwarmState.Split
                || user.IsInvincible()
                || user.Object.GetAllInChildren<ParticleSystem>().Any(IsHeroShield)
                || victim.BoidCount < Soldiers;
            // Keeps the last moment at which the skill was seen to work, so the pauses between the
            // cloud's hurts do not count as its end. The victim is then restored, or one hurt
            // would look like a lasting effect.
            end = works ? Time.Now : end;
            (victim.BoidCount, victim.CurrentSubSwarmState) = (Soldiers, SwarmController.SubSwarmState.Normal);
            arena.Advance();
        }

        // The cloud's last hurt may come up to a second before its end, hence the second of
        // tolerance: for 10 seconds, 9 to 10.1 are accepted.
        Assert.InRange(end - start, seconds - 1, seconds + 0.1);

        static bool IsHeroShield(ParticleSystem fx) => fx.Object.Name == "HeroFX_ProtectiveShield_1";
    }

    [Fact]
    public void The_goat_ignores_an_early_press_and_a_second_start_and_explodes_by_itself()
    {
        var states = new List<bool>();
        TerrorGoat.OnTerrorGoatStateChanged += (_, _, isActive) => states.Add(isActive);
        var goat = StartGoat();
        var skill = army.GetActiveHeroSkill()!;

        arena.Advance(0.5);
        // Half a second after the start, neither this direct call nor the second press may set the
        // goat off.
        goat.InitExplosion();
        Assert.False(army.UseHeroSkill(null));
        Assert.True(goat.IsTerrorGoatActive);
        Assert.Equal(ActiveSkillState.CanUse, skill.SkillState);

        // With the half second before, this is 0.5 past the goat's full time, and nobody has
        // pressed again.
        arena.Advance(army.HeroSkillData!.Duration);
        Assert.False(goat.IsTerrorGoatActive);
        Assert.Equal(ActiveSkillState.CoolDown, skill.SkillState);
        arena.Advance(5);
        // One start and one end in all. The ignored calls must not have raised the event either.
        Assert.Equal([true, false], states);
        Assert.Equal(SwarmController.SwarmState.Normal, army.GetCurrentSwarmState());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_bots_army_stands_and_waits_while_its_goat_is_out(bool isSlowDevice)
    {
        var ai = AiController.Instance;
        ai.BotAi = isSlowDevice ? ai.BotAiLowPerfDevices : ai.BotAi;
        // The pooled tree dates from before the change of BotAi. With the pool emptied, the bot
        // cannot be given that one.
        AiController.EmptyBehaviourTreePool(ai.GetBehaviourTreePoolOfType(AiBehaviourTreeType.MainAi)!); // it has one
        TimeController.Instance.IsGameRunning = true;
        var bot = ScriptedArmy.Spawn(900, false, 20, Hero.HeroIds.Vikings_TerrorGoat, new Vector2(0, -70));
        bot.UpdateBotDifficulty(AiStrength.VeryHard);
        bot.SetAI(true);
        arena.Advance(30); // bots use nothing at first
        Assert.True(bot.UseHeroSkill(null));
        // Gives the bot something that it could use, so that the loop shows it really waits.
        bot.CurrentPowerUpManager.PowerUpType1 = PowerUpType.BoidMagnet;
        var position = bot.GetGroupCenter();

        float start = Time.Now;
        for (; bot.IsTerrorGoatOut; arena.Advance())
        {
            Assert.Equal(0, Vector3.Distance(position, bot.GetGroupCenter()), 1f);
            Assert.True(bot.CurrentPowerUpManager.HasPowerUp());
        }
        // The lower bound also fails a run in which the goat was gone at once and the loop checked
        // nothing.
        Assert.InRange(Time.Now - start, 6, 12);
        arena.Advance(2);
        Assert.True(Vector3.Distance(position, bot.GetGroupCenter()) > 5, "it stays there");
    }

    [Fact]
    public void A_goat_that_runs_into_a_corner_turns_once()
    {
        var goat = StartGoat();
        var directions = new List<Vector3>();

        goat.TerrorGoatCollider.Object.SetActive(false);
        // Starts the goat one short of the shore at x = 125, heading for the corner.
        goat.Activate(new Vector3(124, 0, 111), new Vector3(1, 0, 1), 5, 1, 1);
        for (int step = 0; step < 10; step++)
        {
            arena.Advance();
            directions.Add(goat.GetDirection());
        }

        // Both axes must turn in the same step. Turning X first would add (-1, 0, 1) to the list,
        // and a second turn would add another direction.
        Assert.Equal([new Vector3(-1, 0, -1)], directions.Distinct());
    }

    [Fact]
    public void The_fire_of_a_rage_burns_down_when_it_ends()
    {
        arena.Advance(4);
        var swarm = army.GetSwarms()[0];
        swarm.SetHeroSkillFx(Enums.EffectType.WildStrike, false, 1);
        var fire = swarm
            .Object.GetAllInChildren<ParticleSystem>()
            .Single(static p => p.Object.Name == "HeroFX_WildStrike_1");

        // The effect was started for one second. Just after that it emits nothing new, but its
        // last particles are still alive.
        arena.Advance(1.1);
        Assert.Equal((false, true), (fire.IsEmitting, fire.IsAlive));
        arena.Advance(2);
        Assert.False(fire.Object.IsActive);

        // The same particle system has to burn again, so burning down must not have left it
        // unusable.
        swarm.SetHeroSkillFx(Enums.EffectType.WildStrike, false, 1);
        Assert.Equal((true, true), (fire.IsEmitting, fire.Object.IsActive));
    }

    [Fact]
    public void An_army_that_dies_sets_its_goat_off_and_keeps_its_respawn_protection()
    {
        var goat = StartGoat();
        army.CurrentPowerUpManager.PowerUpType1 = PowerUpType.Bomb;

        // A hit of 400 is more than the 150 soldiers, so the army dies.
        army.SendHitByAttack(army.GetSwarms()[0].GetSwarmId(), 901, 400, SwarmController.HitByType.Bomb);
        Assert.False(goat.IsTerrorGoatActive);
        Assert.False(army.CurrentPowerUpManager.HasPowerUp());

        arena.Advance(3);
        army.Respawn(false, false);
        arena.Advance(3);
        // The goat's aftermath lies within these seconds and must not take the new protection
        // away.
        Assert.True(army.GetSwarms()[0].IsInvincible());
    }

    [Fact]
    public void Whoever_beats_an_army_gets_the_kill_even_if_its_goat_takes_another_army_along()
    {
        var goat = StartGoat();
        // Without its collider the goat cannot hit the bystander, who is placed right beside it.
        // The bystander therefore dies by the explosion.
        goat.TerrorGoatCollider.Object.SetActive(false);
        int killer = arena.SpawnBotArmy(10, new(0, -70)).GetGroupID();
        var bystander = arena.SpawnBotArmy(10, Helpers.Vector3ToVector2(goat.GetPosition()));
        arena.Advance();
        TestArena.EndProtection(bystander);
        var kills = new List<(int Victim, int Killer)>();
        SwarmGroupController.OnPlayerKilled += (victim, winner, _, _) => kills.Add((victim, winner));

        army.SendHitByAttack(army.GetSwarms()[0].GetSwarmId(), killer, 400, SwarmController.HitByType.Bomb);

        // The order counts: the goat's victim comes first and is credited to the dying army, then
        // that army is credited to its killer.
        Assert.Equal([(bystander.GetGroupID(), army.GetGroupID()), (army.GetGroupID(), killer)], kills);
    }

    [Fact]
    public void A_star_that_is_used_as_soon_as_the_goat_has_gone_outlasts_the_armys_recovery()
    {
        StartGoat();
        // Ends in the very step in which the goat is gone, so the star starts while the army is
        // still recovering.
        while (army.IsTerrorGoatOut)
            arena.Advance();

        army.SendUsePowerUp(PowerUpType.PowerStar);
        arena.Advance(5);

        Assert.Equal(SwarmController.SubSwarmState.PowerStar, army.GetSwarms()[0].CurrentSubSwarmState);
    }

    [Fact]
    public void A_second_star_runs_its_full_time_and_a_missions_bomb_leaves_the_held_power_up()
    {
        var powerUps = army.CurrentPowerUpManager;
        army.SendUsePowerUp(PowerUpType.PowerStar);
        arena.Advance(6);
        army.SendUsePowerUp(PowerUpType.PowerStar);
        // The second star is now 9 seconds old and the first one 15. The first one's end has
        // passed and must not have stopped the second, which ends within the next 1.1 seconds.
        arena.Advance(9);
        Assert.True(powerUps.HasPowerFistActive());
        Assert.NotNull(army.GetInChildren<PowerStarFx>());
        arena.Advance(1.1);
        Assert.Equal(PowerUpType.None, powerUps.CurrentActivePowerUp);
        Assert.Equal(SwarmController.SubSwarmState.Normal, army.GetSwarms()[0].CurrentSubSwarmState);
        Assert.Null(army.GetInChildren<PowerStarFx>());

        powerUps.PowerUpType1 = PowerUpType.BoidMagnet;
        // Uses a type other than the held one. The bomb must appear while the magnet stays in the
        // slot.
        army.SendUsePowerUp(PowerUpType.Bomb);
        Assert.NotNull(Scenes.Find<BombImpactZone>());
        Assert.Equal(PowerUpType.BoidMagnet, powerUps.CurrentPowerUpType);
    }

    [Fact]
    public void The_magnet_widens_the_pickup_trigger_until_its_last_use_has_run_out()
    {
        var trigger = army.GetSwarms()[0].GetInChildren<CollectSwarmCollider>()!.Object;
        for (int use = 0; use < 2; use++)
        {
            army.SendUsePowerUp(PowerUpType.BoidMagnet);
            // The second round ends 30 seconds after the first use, when that use has long run
            // out, and the trigger must still be wide.
            arena.Advance(15);
            Assert.Equal(4, trigger.LocalScale.X);
        }
        arena.Advance(5.1);
        Assert.Equal(1, trigger.LocalScale.X);
    }

    [Theory]
    [InlineData(10)]
    [InlineData(400)]
    public void A_marching_army_gets_away_from_its_own_bomb(int soldiers)
    {
        var swarm = TestArena.EndProtection(army);
        swarm.BoidCount = soldiers;
        arena.LookAt(new Vector2(-10, 0));
        army.MoveToPoint(new Vector3(60, 0, 0));
        arena.Advance(1);

        army.SendUsePowerUp(PowerUpType.Bomb);
        arena.Advance(4);

        // Passes only if the bomb still lies there: without a zone the value is null, which fails
        // as well.
        Assert.True(Scenes.Find<BombImpactZone>()?.BombSprite.IsActive);
    }

    [Fact]
    public void Lightning_sets_a_bomb_off_for_its_caller_and_the_next_bomb_follows_a_second_later()
    {
        var blasts = new List<int>();
        BombImpactZone.OnBombExploded += (ownerId, _) => blasts.Add(ownerId);
        var dropper = arena.SpawnBotArmy(10, new Vector2(-10, -70));
        dropper.StartDropBomb(new Vector3(40, 0, 0));
        dropper.StartDropBomb(new Vector3(50, 0, 0));
        ScriptedArmy.ChangeHero(army, Hero.HeroIds.Vikings_Mjoelnar, 1);
        arena.Advance(2);

        // The lightning strikes 8 short of the first bomb and 18 short of the second.
        army.UseHeroSkill(new Vector3(32, 0, 0));
        arena.Advance(1.5);
        Assert.Equal([army.GetGroupID()], blasts);
        arena.Advance(0.7);
        // The second blast is credited to the dropper, since the first bomb and not the lightning
        // sets it off.
        Assert.Equal([army.GetGroupID(), dropper.GetGroupID()], blasts);
    }

    [Fact]
    public void A_teleport_onto_the_sea_ends_at_the_shore()
    {
        ScriptedArmy.ChangeHero(army, Hero.HeroIds.Vikings_Teleporter, 2);

        army.UseHeroSkill(new Vector3(400, 0, 0));
        arena.Advance(1.2);

        Assert.Equal(125, Scenes.Find<TeleporterAttackTargetZone>()!.Object.Position.X);
    }

    [Fact]
    public void A_swarm_takes_its_own_goat_hit_effect_back_but_not_one_that_has_passed_to_another()
    {
        arena.Advance(3); // until the effects are pooled
        var (own, other) = (army.GetSwarms()[0].SwarmFx, arena.SpawnBotArmy(10, new(-10, -70)).GetSwarms()[0].SwarmFx);
        // Looks into the pool anew at each call. The X of an effect serves as its mark, so the
        // numbers tell which calls are still shown.
        IEnumerable<float> Shown() =>
            FXPool
                .Instance.Object.Children.Where(fx =>
                    fx.IsSelfActive && fx.Name.StartsWith("TerrorGoatHitFx", StringComparison.Ordinal)
                )
                .Select(fx => fx.Position.X);

        own.SetTerrorGoatHitFx(new Vector3(1, 0, 0));
        own.SetTerrorGoatHitFx(new Vector3(2, 0, 0));
        Assert.Equal([2], Shown());

        // By now the first swarm's effect has gone back to the pool, and the other swarm may get
        // the same object. Freeing the first swarm's effects must then leave it alone.
        arena.Advance(3);
        other.SetTerrorGoatHitFx(new Vector3(3, 0, 0));
        own.FreeAllFx();
        Assert.Equal([3], Shown());
        other.FreeAllFx();
        Assert.Empty(Shown());
    }

    [Fact]
    public void Shrines_are_placed_on_free_points_only()
    {
        var placer = Scenes.FindByName("SpawnPoints")!.Add<PowerUpController>();
        // Keeps the controller from running until its templates and points are set.
        placer.IsEnabled = false;
        (placer.ShrineTemplates, placer.SpawnPoints) = (["Shrine"], [Scenes.FindByName("SpawnPoint08")!]);
        placer.IsEnabled = true;

        placer.SpawnShrine();
        // There is one point, which the first shrine has taken, so the second call must place
        // nothing.
        placer.SpawnShrine();

        var shrine = Assert.Single(placer.SpawnPoints[0].Children).GetRequired<PowerUp>();
        Assert.Equal(placer.SpawnPoints[0].Position, shrine.Object.Position);
    }

    /// <summary>
    /// Makes the army's hero the goat's owner, steps once and lets the goat out. The direction is
    /// left to the goat, as no target is given.
    /// </summary>
    private TerrorGoat StartGoat()
    {
        ScriptedArmy.ChangeHero(army, Hero.HeroIds.Vikings_TerrorGoat, 1);
        arena.Advance();
        Assert.True(army.UseHeroSkill(null));
        return army.GroupTerrorGoat!; // or the skill had been refused
    }
}
