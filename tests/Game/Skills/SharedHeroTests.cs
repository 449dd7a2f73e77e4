/*
 * Plays hero skills, bombs and power-ups between several isolated games that share a room on a
 * live server. InitializeAsync starts the server, lets Ann open the room, admits Ben and spawns
 * their armies; tests may add a third game with Admit. Each game has its own copy of the static
 * fields, so a static lambda given to Run or Get reads the state of the game it runs in. Stage
 * names the user in every game and resets both armies, then the owner's game acts, and UntilAll
 * waits until all games show the same result.
 */
namespace Marchwyn.Tests.Game.Skills;

using System.Numerics;
using System.Reflection;
using Marchwyn.ActiveSkills;
using Marchwyn.Battlefield;
using Marchwyn.ConquerObject;
using Marchwyn.Core;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Particles;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.Rooms.Protocol;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Xunit;
using static Marchwyn.ConquerObject.PowerUp;
using static Marchwyn.Tests.Game.SharedArena;

/// <summary>Heroes and power-ups between real clients: Ann, the master, and Ben use them on each other.</summary>
public sealed class SharedHeroTests : IAsyncLifetime
{
    /// <summary>
    /// Stage restores both armies to this size, and Loss is measured from it.
    /// </summary>
    private const int Soldiers = 150;
    /// <summary>
    /// The players' numbers in the room are also the ids of their armies. The room numbers those
    /// who join in order, so a third game is player 3.
    /// </summary>
    private const int Ann = 1;
    private const int Ben = 2;
    /// <summary>
    /// Far above the players' numbers. Bot + 1 and Bot + 2 are used for further bots.
    /// </summary>
    private const int Bot = 5000;
    /// <summary>
    /// Long enough for an effect not to run out while the games exchange messages, yet short enough
    /// for a test to wait for its end.
    /// </summary>
    private const int LongSeconds = 60;

    /// <summary>Outlasts a third game's start, however busy the machine is.</summary>
    private const int Forever = 500;

    /// <summary>
    /// The user stands at Home and the other army at Ahead, 54 to the right. The two places aside
    /// are the same points moved by 70, out of the way.
    /// </summary>
    private static readonly Vector3 Home = new(-10, 0, 0);
    private static readonly Vector3 Ahead = new(44, 0, 0);
    private static readonly Vector3 Aside = new(-10, 0, -70);
    private static readonly Vector3 AheadAside = new(44, 0, -70);

    /// <summary>Out of its reach; from further away the other game, which hears of it later, would not accept it.</summary>
    private static readonly Vector3 NearBomb = new(-10, 0, -45);
    /// <summary>
    /// Filled by the handlers that Prepare adds. Like the counters below, it exists once in each
    /// game, so the games can be compared.
    /// </summary>
    private static readonly List<string> Warnings = [];
    private static int userId;
    private static int explosions;
    private static int shouts;

    private readonly IsolatedGame ann = new();
    private readonly IsolatedGame ben = new();
    /// <summary>
    /// The games that are in the room now. RunAll and UntilAll go through this list, so a game that
    /// leaves has to be removed from it.
    /// </summary>
    private readonly List<IsolatedGame> games = [];
    private LiveServer server;

    private static SwarmGroupController User => FindArmy(userId)!;
    /// <summary>
    /// The two ids add up to 3, so subtracting the user's leaves the other's: 3 - 1 = 2.
    /// </summary>
    private static SwarmGroupController Victim => FindArmy(Ann + Ben - userId)!;
    /// <summary>
    /// The data of the user's current hero in the game that asks. Tests read expected damage from
    /// it and also change its duration, which has to be done in every game.
    /// </summary>
    private static ActiveSkillData Record => User.HeroSkillData!;
    /// <summary>
    /// Soldiers missing from the other army. It is negative if that army has grown.
    /// </summary>
    private static int Loss => Soldiers - Victim.GetGroupBoidCount();

    public async ValueTask InitializeAsync()
    {
        server = await StartServerAsync();
        games.Add(ann);
        CreateRoom(ann, server.Port);
        // Comes before anyone else joins, so that the armies in the room are those the tests
        // spawn.
        ann.Run(static () => SwarmSpawnController.Instance.SpawnBots = false);
        Admit(ben);
        // Admit does this for games that join. Ann opened the room herself and needs the call of
        // her own.
        ann.Run(Prepare);
        ann.Run(static () => ScriptedArmy.Spawn(Ann, true, Soldiers, new Vector2(-10, 0)));
        ben.Run(static () => ScriptedArmy.Spawn(Ben, true, Soldiers, new Vector2(44, 0)));
        // Each game must know both armies, not just its own.
        UntilAll(static () => FindArmy(Ann)?.IsAlive() == true && FindArmy(Ben)?.IsAlive() == true);
    }

    public async ValueTask DisposeAsync()
    {
        Leave([.. games]);
        // Some tests let Ann leave and take her out of the list. The union brings her back for
        // disposal, without listing her twice if she is still there.
        foreach (var game in games.Union([ann]))
            game.Dispose();
        await server.DisposeAsync();
    }

    [Theory]
    [InlineData(Ann)]
    [InlineData(Ben)]
    public void Every_hero_in_every_version_does_the_same_on_both_clients(int user)
    {
        var owner = user == Ann ? ann : ben;
        foreach (var hero in Enum.GetValues<Hero.HeroIds>().Where(id => id != Hero.HeroIds.None))
        {
            for (int stars = 1; stars <= 3; stars++)
            {
                Stage(user, hero, stars);
                // Reset after staging, so that the count covers this one use.
                RunAll(static () => shouts = 0);
                UseHero(owner, hero);
                // The refused second press must not shout either, since the check below expects
                // exactly one.
                Assert.False(owner.Get(static () => User.UseHeroSkill(null)), $"{hero} is ready again at once");
                // only its owner's client starts the poison cloud
                Assert.All(
                    games.Where(game => game == owner || hero != Hero.HeroIds.Vikings_Voodoo),
                    game => Assert.Equal((hero, 1), (hero, game.Get(static () => shouts)))
                );
            }
        }
        // The owner's honest messages must pass the other clients' checks, so no game may have
        // logged a warning in the whole run.
        Assert.All(games, game => Assert.Empty(game.Get(static () => Warnings.ToArray())));
    }

    [Theory]
    [InlineData(Ann, Hero.HeroIds.None)] // with the volley
    [InlineData(Ben, Hero.HeroIds.None)]
    [InlineData(Ann, Hero.HeroIds.Vikings_Mjoelnar)]
    [InlineData(Ben, Hero.HeroIds.Vikings_Mjoelnar)]
    [InlineData(Ben, Hero.HeroIds.Vikings_Teleporter)]
    public void Whoever_dies_while_he_aims_aims_no_more_on_any_client(int user, Hero.HeroIds hero)
    {
        var owner = user == Ann ? ann : ben;
        // None stands for the volley card here. The army still needs some hero, so it gets one who
        // does not aim.
        Stage(user, hero == Hero.HeroIds.None ? Hero.HeroIds.Vikings_Nurgrim : hero, 1);
        RunAll(static () => User.RefreshSkillsForOtherPlayer((int)ActiveSkills.RangeAttack_Tier1, 0));
        if (hero == Hero.HeroIds.None)
            owner.Run(static () => Assert.True(User.UseActiveSkill(ActiveSkillType.RangeAttack, null)));
        else
            owner.Run(static () => Assert.True(User.UseHeroSkill(null)));
        UntilAll(static () => CountAiming() == 1);

        // Ann is the master, so she deals the blow whoever the user is. The hit of 400 kills an
        // army of 150.
        ann.Run(static () =>
            User.SendHitByAttack(
                User.GetSwarms()[0].GetSwarmId(),
                Victim.GetGroupID(),
                400,
                SwarmController.HitByType.Bomb
            )
        );
        UntilAll(static () => !User.IsAlive() && CountAiming() == 0);

        owner.Run(static () =>
        {
            // While aiming, such a tap on the ground would fire. Afterwards it must leave no zone
            // behind.
            User.MoveToPoint(Ahead);
            Assert.Null(Scenes.Find<AttackZone>(includeInactive: true));
        });
    }

    [Theory]
    [InlineData(Ann)]
    [InlineData(Ben)]
    public void Every_power_up_does_the_same_on_both_clients(int user)
    {
        var owner = user == Ann ? ann : ben;

        UsePowerUp(owner, user, PowerUpType.BoidMagnet);
        UntilAll(static () => User.GetGroupBoidCount() == Soldiers + Balancing.Instance.PowerUpBoidMagnetBoidCount);

        UsePowerUp(owner, user, PowerUpType.PowerStar);
        UntilAll(static () =>
            User.CurrentPowerUpManager.HasPowerFistActive()
            && User.GetSwarms()[0].CurrentSubSwarmState == SwarmController.SubSwarmState.PowerStar
        );

        // Taken just before the bomb, so that points from earlier steps do not matter.
        long points = owner.Get(GetOwnScore);
        UsePowerUp(owner, user, PowerUpType.Bomb);
        UntilAll(static () => Scenes.Find<BombImpactZone>()?.IsArmed() == true);
        // Both games place the victim on the armed bomb. Placed there by one alone, it would stand
        // elsewhere for the other.
        RunAll(static () => Put(Victim, Scenes.Find<BombImpactZone>()!.Object.Position));
        UntilAll(static () => Loss == 100 && explosions == 1 && Scenes.Find<BombImpactZone>(true) is null);
        Assert.Equal(points + 10, owner.Get(GetOwnScore)); // a point for ten soldiers
    }

    [Fact]
    public void A_joiner_who_becomes_the_master_honours_a_held_power_up_and_finishes_a_bots_goat()
    {
        Stage(Ben, Hero.HeroIds.Vikings_Nurgrim, 1);
        // Ben gets the star but does not use it, so the later joiner has to learn of it from what
        // she is told on arrival.
        GivePowerUp(ben, PowerUpType.PowerStar);
        ann.Run(static () => ScriptedArmy.Spawn(Bot, false, 20, Hero.HeroIds.Vikings_TerrorGoat, new Vector2(0, -70)));
        UntilAll(static () => FindArmy(Bot)?.GroupTerrorGoat is not null);

        var cleo = new IsolatedGame();
        Admit(cleo);
        // Stage ran before this game existed, so its own copy of the id has to be set by hand. The
        // properties User and Victim depend on it.
        cleo.Run(static () => userId = Ben);
        UntilAll(static () =>
            FindArmy(Ben)?.CurrentPowerUpManager.CurrentPowerUpType == PowerUpType.PowerStar
            && FindArmy(Bot) is { GroupTerrorGoat: not null } bot
            && bot.IsAlive()
        );
        ann.Run(static () => Assert.True(FindArmy(Bot)!.UseHeroSkill(null)));
        ann.Run(static () => Multiplayer.Client.AppointMaster(Multiplayer.Client.Room.Find(3)!));
        // Every game must have seen the goat start before Ann, who started it, leaves the room.
        UntilAll(static () => FindArmy(Bot)!.GroupTerrorGoat!.IsTerrorGoatActive);
        Until([.. games], () => cleo.Get(GameClients.IsMaster));
        // The new master has to be in office first. Once removed from the list, Ann is no longer
        // asked by UntilAll.
        Leave(ann);
        games.Remove(ann);

        // Ben's use is now judged by a master who was not in the room when he picked the star up.
        ben.Run(static () => User.SendUsePowerUp());
        UntilAll(static () => User.CurrentPowerUpManager.HasPowerFistActive());
        UntilAll(static () =>
            explosions == 1 && FindArmy(Bot)!.GetCurrentSwarmState() == SwarmController.SwarmState.Normal
        );
    }

    [Fact]
    public void A_joiner_sees_what_is_running_and_sees_it_end()
    {
        ann.Run(static () => ScriptedArmy.Spawn(Bot, false, 20, Hero.HeroIds.Vikings_Bjoern, new Vector2(60, 70)));
        // The duration is read by each game for itself, so each must be changed before anything is
        // used.
        RunAll(static () =>
            Balancing.Instance.PowerUpStarDuration = Balancing.Instance.PowerUpBoidMagnetDuration = Forever
        );
        UsePowerUp(ben, Ben, PowerUpType.BoidMagnet);
        UsePowerUp(ben, Ben, PowerUpType.PowerStar);
        RunAll(static () =>
        {
            // A boost lasts as long as its card's cooldown, hence the change there. For the bot it
            // is the hero's duration that counts.
            Card(ActiveSkills.Speed_Tier4).CoolDown = FindArmy(Bot)!.HeroSkillData!.Duration = Forever;
            User.RefreshSkillsForOtherPlayer((int)ActiveSkills.Speed_Tier4, (int)ActiveSkills.Shield_Tier4);
        });
        ann.Run(static () => Assert.True(FindArmy(Bot)!.UseHeroSkill(null)));
        ben.Run(static () => User.GetActiveSkills().ForEach(skill => Assert.True(skill.UseSkill(null))));
        UntilAll(static () => User.GetSwarms()[0].IsAnyShieldActive());
        // The cards disappear while their effects go on. The joiner therefore cannot work the
        // effects out from the cards the army holds.
        ben.Run(static () =>
            User.GetActiveSkills().ForEach(static skill => User.SendSkillCardBroken(skill.GetActiveSkillData()))
        );
        UntilAll(static () => User.GetActiveSkills().Count == 0);

        var cleo = new IsolatedGame();
        Admit(cleo);
        cleo.Run(static () => userId = Ben);

        // Asked of all three games: the joiner must catch up, and the two others must not have
        // lost anything meanwhile.
        UntilAll(static () =>
            Shows(Bot, "HeroFX_ProtectiveShield_1")
            && Shows(Ben, "SpeedFx")
            && Shows(Ben, "ActiveSkillShield")
            && User.GetSwarms()[0].HasEpicShields
            && Shows(Ben, "PowerStarFx")
            && Shows(Ben, "BoidMagnetFx")
            && User.SwarmSpeed == 1 + Card(ActiveSkills.Speed_Tier4).Damage / 100f
            && User.ActiveSkillSpeed.HasEpicBoost
            && User.GetInChildren<PowerUpBoidMagnet>()!.ColliderGo.LocalScale.X > 1
        );
        // The joiner did not see the boost start, but must still take part in its end.
        ben.Run(static () => User.ActiveSkillSpeed.SendDeActivateSpeed());
        UntilAll(static () => User.SwarmSpeed == 1 && !Shows(Ben, "SpeedFx"));
    }

    [Fact]
    public void A_joiner_sees_the_goat_that_is_out_and_its_explosion()
    {
        ann.Run(static () => ScriptedArmy.Spawn(Bot, false, 20, Hero.HeroIds.Vikings_TerrorGoat, new Vector2(0, -70)));
        UntilAll(static () => FindArmy(Bot)?.GroupTerrorGoat is not null);
        // Must come before the goat starts, or it could explode before the third game has arrived.
        RunAll(LetGoatsRunForever);
        ann.Run(static () => Assert.True(FindArmy(Bot)!.UseHeroSkill(null)));

        // The longer time is handed over as preparation for joining, so the newcomer also reckons
        // with it when she hears of the goat.
        Admit(new IsolatedGame(), LetGoatsRunForever);

        UntilAll(static () => FindArmy(Bot)?.GroupTerrorGoat is { IsTerrorGoatActive: true, CanExplode: true });
        ann.Run(static () => FindArmy(Bot)!.GroupTerrorGoat!.InitExplosion());
        UntilAll(static () =>
            explosions == 1 && FindArmy(Bot)!.GetCurrentSwarmState() == SwarmController.SwarmState.Normal
        );
    }

    [Fact]
    public void A_joiner_does_not_take_the_end_of_an_aiming_for_its_start()
    {
        ann.Run(static () =>
        {
            ScriptedArmy.Spawn(Bot, false, 20, Hero.HeroIds.Vikings_Mjoelnar, new Vector2(0, -70));
            ScriptedArmy.Spawn(Bot + 1, false, 20, Hero.HeroIds.Vikings_Teleporter, new Vector2(60, 70));
        });
        RunAll(static () => FindArmy(Ben)!.RefreshSkillsForOtherPlayer((int)ActiveSkills.RangeAttack_Tier1, 0));
        UntilAll(static () => FindArmy(Bot)?.IsAlive() == true && FindArmy(Bot + 1)?.IsAlive() == true);
        // The first press starts the aiming of all three armies, and the second one after the
        // arrival ends it.
        PressAimedSkills();
        UntilAll(static () => CountAiming() == 3);

        Admit(new IsolatedGame());
        UntilAll(static () => FindArmy(Ben)?.IsAlive() == true && FindArmy(Bot + 1)?.IsAlive() == true);
        PressAimedSkills();
        // whoever sees this army has heard of all that was sent before
        ann.Run(static () => ScriptedArmy.Spawn(Bot + 2, false, 20, new Vector2(-60, 70)));
        UntilAll(static () => FindArmy(Bot + 2)?.IsAlive() == true);

        // A client that took the second press for a start would now show armies that aim.
        Assert.All(games, static game => Assert.Equal(0, game.Get(CountAiming)));

        void PressAimedSkills()
        {
            ben.Run(static () => Assert.True(FindArmy(Ben)!.UseActiveSkill(ActiveSkillType.RangeAttack, null)));
            // The single ampersand presses both skills even if the first is refused.
            ann.Run(static () =>
                Assert.True(FindArmy(Bot)!.UseHeroSkill(null) & FindArmy(Bot + 1)!.UseHeroSkill(null))
            );
        }
    }

    [Fact]
    public void A_bots_volley_and_boost_end_as_they_should_when_the_master_leaves_meanwhile()
    {
        // Makes Ben the victim, so Loss in the last check counts his soldiers.
        Stage(Ann, Hero.HeroIds.Vikings_Nurgrim, 1);
        ann.Run(static () => ScriptedArmy.Spawn(Bot, false, 20, new Vector2(0, -70)));
        UntilAll(static () => FindArmy(Bot)?.IsAlive() == true);
        // A minute gives Ann time to leave while the volley is in the air and the boost is
        // running.
        RunAll(static () =>
            Balancing.Instance.RangeAttackDelay = Card(ActiveSkills.Speed_Tier1).CoolDown = LongSeconds
        );
        ann.Run(static () =>
        {
            // sent as the bot's state, so that no older state can take the cards away again
            var bot = FindArmy(Bot)!;
            bot.RefreshSkillsForOtherPlayer((int)ActiveSkills.RangeAttack_Tier1, (int)ActiveSkills.Speed_Tier1);
            bot.RequestOnGroupUpdateForNewPlayer(Ben);
        });
        // Ben's army stands at the target. The speed card simply gets the same point.
        ann.Run(static () => FindArmy(Bot)!.GetActiveSkills().ForEach(skill => Assert.True(skill.UseSkill(Ahead))));
        UntilAll(static () => FindArmy(Bot)!.SwarmSpeed > 1 && Scenes.Find<RangeAttackTargetZone>() is not null);

        Leave(ann);
        games.Remove(ann);

        // What Ann began has to come to its end in Ben's game, who is the one left.
        UntilAll(static () => FindArmy(Bot)!.SwarmSpeed == 1 && Scenes.Find<AttackZone>(true) is null);
        ben.Run(static () =>
        {
            int damage = Card(ActiveSkills.RangeAttack_Tier1).Damage;
            // The bot had 20 soldiers and gains what Ben loses, so the hit must have counted
            // exactly once.
            Assert.Equal((damage, 20 + damage), (Loss, FindArmy(Bot)!.GetGroupBoidCount()));
        });
    }

    [Fact]
    public void A_new_master_does_not_set_a_bomb_off_again()
    {
        UsePowerUp(ben, Ben, PowerUpType.Bomb);
        UntilAll(static () => Scenes.Find<BombImpactZone>()?.IsArmed() == true);
        // Both games ask for the blast, yet each may see one explosion.
        RunAll(static () => Scenes.Find<BombImpactZone>()!.TriggerRemotely(Ann));
        UntilAll(static () => explosions == 1);

        ann.Run(static () => Multiplayer.Client.AppointMaster(Multiplayer.Client.Room.Find(Ben)!));
        Until([.. games], () => ben.Get(GameClients.IsMaster));
        // The bomb may already be gone from Ben's game, hence the null check. If it is still
        // there, it must ignore the new trigger.
        ben.Run(static () => Scenes.Find<BombImpactZone>()?.TriggerRemotely(Ben));

        UntilAll(static () => Scenes.Find<BombImpactZone>(true) is null);
        Assert.All(games, game => Assert.Equal(1, game.Get(static () => explosions)));
    }

    [Fact]
    public void A_joiner_has_the_same_few_bombs_of_a_player_who_did_not_wait()
    {
        ben.Run(static () =>
        {
            for (int i = 0; i < 10; i++)
                FindArmy(Ben)!.StartDropBomb(new Vector3(10 + (5 * i), 0, 40));
        });
        // Ann refuses eight of the ten with a warning each, which leaves two.
        Until([.. games], () => ann.Get(static () => Warnings.Count) == 8);

        var cleo = new IsolatedGame();
        Admit(cleo);

        Assert.Equal(2, ann.Get(FindBombs).Length);
        Assert.Equal(ann.Get(FindBombs), cleo.Get(FindBombs));

        // View ids are the same in all games, so equal lists mean the same bombs in the same
        // order.
        static int[] FindBombs() =>
            [.. TestArena.FindAll<BombImpactZone>().Select(static bomb => bomb.Get<NetworkView>()!.ViewId)];
    }

    [Fact]
    public void What_a_guest_may_not_send_for_a_hero_or_a_bomb_is_logged_and_dropped()
    {
        Stage(Ann, Hero.HeroIds.Vikings_TerrorGoat, 1);
        // The second call decides who is who below: User is Ben, the sender, and Victim is Ann,
        // whose goat was set up first.
        Stage(Ben, Hero.HeroIds.Vikings_Mjoelnar, 1);

        int sent = ben.Get(static () =>
        {
            var (own, foreign, creator) = (User.Get<NetworkView>()!, Victim.Get<NetworkView>()!, UnitCreator.Instance);
            const Enums.EffectType Lightning = Enums.EffectType.LightningStrike;
            creator.CreateBombImpactZone(NearBomb, 1, 1, 2, Ben); // an honest one
            var bomb = Scenes.Find<BombImpactZone>()!.Get<NetworkView>()!;
            // Each entry is one message that the master must refuse: for another's army, out of
            // turn, with values beyond the rules, or in another's name. They are wrapped so that
            // they can be counted before the honest bomb is the only thing left. New entries raise
            // the expected number of warnings by themselves.
            Action[] messages =
            [
                () => foreign.Call("RequestStartActivateTerrorGoat", CallTarget.Others, Home, Vector3.UnitX),
                () => foreign.Call("RequestSendOnTerrorGoatExplode", CallTarget.Others, Vector2.Zero, (byte)1),
                () => own.Call("RequestUseHeroSkill", CallTarget.Others),
                () => own.Call("RequestFireHeroRangeAttack", CallTarget.Others, (byte)7, true),
                () => own.Call("RequestPowerUpState", CallTarget.Others, PowerUpType.Bomb, 100f),
                () => bomb.Call("RequestShowDestroyBombFx", CallTarget.Others),
                () => creator.CreateHeroRangeAttackTargetZone(Ahead, 400, 5, 1, Lightning, false, Ben),
                () => creator.CreateHeroRangeAttackTargetZone(Ahead, 5, 200, 1, Lightning, false, Ben),
                () => creator.CreateHeroRangeAttackTargetZone(Ahead, 5, 5, 0, Lightning, false, Ben),
                () => creator.CreateTeleporterAttackTargetZone(Ahead, 5, 5, 0.5f, Ben),
                () => creator.CreatePoisonCloudZone(Ahead, 5, 5, 5, 2.5f, Ben),
                () => creator.CreateBombImpactZone(Ahead, 400, 1, 2, Ben),
                () => creator.CreateBombImpactZone(Ahead, 1, 1, 2, Ann),
                () => creator.CreateTerrorGoat(Ben),
            ];
            // Kept out of the list because it must be ignored without a warning. If it logged one,
            // the count would no longer match.
            own.Call("RequestHeldPowerUpType", CallTarget.Others, PowerUpType.PowerStar);
            Array.ForEach(messages, send => send());
            return messages.Length;
        });

        Until([.. games], () => ann.Get(static () => Warnings.Count) == sent);
        ann.Run(static () =>
        {
            // Of all the zones asked for, Ann may have just the honest bomb.
            Assert.IsType<BombImpactZone>(Assert.Single(TestArena.FindAll<AttackZone>()));
            Assert.False(User.CurrentPowerUpManager.HasPowerUp());
            Assert.False(Victim.GroupTerrorGoat!.IsTerrorGoatActive);
        });
    }

    private static SwarmGroupController? FindArmy(int id) => SwarmsController.Instance.GetSwarmGroupByID(id);

    private static ActiveSkillData Card(ActiveSkills id) => SkillCardController.Instance.GetSkillDataById((int)id);

    /// <summary>
    /// Takes every army that is not in its normal state, so the number is right only while no army
    /// is charging or recovering.
    /// </summary>
    private static int CountAiming() =>
        SwarmsController
            .Instance.GetAllSwarmGroups()
            .Count(static army => army.GetCurrentSwarmState() != SwarmController.SwarmState.Normal);

    /// <summary>
    /// Tells whether a particle system of the army lies under an object with this name. An army
    /// unknown to the game gives null, which counts as false.
    /// </summary>
    private static bool Shows(int armyId, string effect) =>
        FindArmy(armyId)
            ?.Object.GetAllInChildren<ParticleSystem>()
            .Any(particles => HasAncestor(particles.Object, effect)) == true;

    /// <summary>
    /// Begins with the object itself and climbs until a name starts with the given text or there is
    /// no parent left.
    /// </summary>
    private static bool HasAncestor(SceneObject? part, string name) =>
        part is not null && (part.Name.StartsWith(name, StringComparison.Ordinal) || HasAncestor(part.Parent, name));

    /// <summary>
    /// Changes the record in the game that calls it, so each game has to do it. Optional is what a
    /// goat's touch costs, as LetGoatLoose shows, and zero makes it harmless.
    /// </summary>
    private static void LetGoatsRunForever()
    {
        var record = SkillCardController.Instance.GetHeroSkillDataByHeroId(Hero.HeroIds.Vikings_TerrorGoat, 1);
        (record.Duration, record.Optional) = (Forever, 0);
    }

    /// <summary>
    /// Adds up the local player's rows, which gives zero while there is none.
    /// </summary>
    private static long GetOwnScore() =>
        LeaderboardController
            .Instance.GetCurrentLeaderboard()
            .Where(row => row.Key.IsLocal)
            .Sum(row => row.Value.Score);

    /// <summary>
    /// Clears the field of things that would change the number of soldiers, and attaches the
    /// counters. Must run once per game, as a second run would count every event twice.
    /// </summary>
    private static void Prepare()
    {
        Scenes.FindByName("FreeSoldiers")!.SetActive(false);
        foreach (var conquerable in TestArena.FindAll<ConquerObject>())
            conquerable.Object.SetActive(false);
        // the games run faster than their messages: what a test waits for must not pass meanwhile
        Balancing.Instance.TimeSwarmsStaysInvincibleIfHit = LongSeconds;
        DebugController.Verbose = true;
        Log.Written += static (level, text) => Warnings.AddRange(level >= LogLevel.Warning ? [text] : []);
        // Shares its counter with the goat's explosion below, so a test that waits for one blast
        // must not cause both kinds.
        BombImpactZone.OnBombExploded += static (_, _) => explosions++;
        SwarmGroupController.OnHeroSkillUsed += static (_, _) => shouts++;
        TerrorGoatBomb.OnTerrorGoatBombExplosionStarted += static (_, _) => explosions++;
    }

    /// <summary>Stands the army there, unprotected and facing right.</summary>
    private static void Put(SwarmGroupController army, Vector3 position)
    {
        var swarm = TestArena.EndProtection(army);
        // Ends a charge and marks the target as reached, or the swarm would walk on from its new
        // place.
        swarm.StopSpeedUp();
        swarm.SwarmAtTarget = true;
        swarm.SwarmDirection = Vector3.UnitX;
        swarm.SetPosition(position with { Y = 0 });
        // Moves the visible object at once, as distances such as that in IsAt are measured from
        // it.
        swarm.Object.Position = swarm.GetSwarmPosition();
    }

    /// <summary>Keeps the army there; true once the last position from its owner is there as well.</summary>
    private static bool Hold(SwarmGroupController army, Vector3 position)
    {
        // Acts at every call, so it must be polled until it is true. An owner needs no
        // confirmation, as no remote position can overrule his own.
        Put(army, position);
        return army.IsOwner() || Vector3.Distance(army.GetSwarms()[0].GetCorrectedSwarmPosition(), position) < 1;
    }

    private static bool IsAt(SwarmGroupController army, Vector3 position) =>
        Vector3.Distance(army.GetSwarms()[0].Object.Position, position) < 1;

    /// <summary>
    /// The new game is listed first so that Join can keep all of them running. The given action
    /// goes to Join, while the counters are attached after it has returned.
    /// </summary>
    private void Admit(IsolatedGame game, Action? prepare = null)
    {
        games.Add(game);
        Join(game, server.Port, [.. games], prepare, hasEffects: true);
        game.Run(Prepare);
    }

    /// <summary>Gives the user the hero, and puts the other player's army ahead of him.</summary>
    private void Stage(int user, Hero.HeroIds hero, int stars)
    {
        foreach (var game in games)
            game.Run(
                static values =>
                {
                    // Handed over as an array because a static lambda cannot capture the
                    // parameters.
                    userId = values[0];
                    ScriptedArmy.ChangeHero(User, (Hero.HeroIds)values[1], values[2]);
                    User.SkillUses.Clear();
                },
                new[] { user, (int)hero, stars }
            );
        // a late position would set one army beside the other, which pushes it away: whoever was seen elsewhere first
        // has no older position on its way
        UntilAll(static () => Hold(Victim, AheadAside) & Hold(User, Aside));
        UntilAll(static () => Hold(Victim, Ahead) & Hold(User, Home));
        // Done by the master, from whom the other games receive the counts.
        ann.Run(static () => User.GetSwarms()[0].BoidCount = Victim.GetSwarms()[0].BoidCount = Soldiers);
        UntilAll(static () =>
            User.GetGroupBoidCount() == Soldiers
            && Loss == 0
            && IsAt(User, Home)
            && IsAt(Victim, Ahead)
            && User.GetActiveHeroSkill()!.CanUseSkill()
        );
    }

    private void UseHero(IsolatedGame owner, Hero.HeroIds hero)
    {
        // A long duration keeps the effects alive until all games have seen them. The charge is
        // left alone, since its natural end is what is checked.
        if (hero != Hero.HeroIds.Vikings_Nurgrim)
            RunAll(static () => Record.Duration = LongSeconds);
        switch (hero)
        {
            case Hero.HeroIds.Vikings_Nurgrim:
                // Clears the path, so that the charge is not stopped by the other army.
                UntilAll(static () => Hold(Victim, Aside));
                owner.Run(static () => User.UseHeroSkill(null));
                // from a standstill, and farther than a walk of the same time
                Until([.. games], () => owner.Get(static () => User.GetSwarms()[0].CurrentSwarmState == default));
                Assert.InRange(owner.Get(static () => User.GetGroupCenter().X - Home.X), 40, 90);
                owner.Run(static () => User.MoveToSwarmCenter(User.GetGroupCenter()));
                UntilAll(static () => User.IsSwarmAtTarget() && User.GetGroupCenter().X - Home.X > 40);
                break;
            case Hero.HeroIds.Vikings_Mjoelnar:
                // For an aiming army the tap on the ground is the shot. The victim stands at that
                // point, and its loss is the user's gain.
                Aim(owner, static () => User.MoveToPoint(Ahead));
                UntilAll(static () => Loss == Record.Damage && User.GetGroupBoidCount() == Soldiers + Record.Damage);
                break;
            case Hero.HeroIds.Vikings_Bjoern:
                owner.Run(static () => User.UseHeroSkill(null));
                UntilAll(static () => User.GetSwarms()[0].IsInvincibleWithProtectiveShield);
                // Ten away means contact, which is how the shield hurts.
                RunAll(static () => Put(Victim, Home + new Vector3(10, 0, 0)));
                UntilAll(static () => Loss == Record.Damage);
                break;
            case Hero.HeroIds.Vikings_Voodoo:
                Poison(owner);
                break;
            case Hero.HeroIds.Vikings_Teleporter:
                // Lands at x = 7, which is 37 short of the victim, and still has to hurt it.
                Aim(owner, static () => User.UseHeroSkill(Ahead - new Vector3(37, 0, 0)));
                UntilAll(static () =>
                    IsAt(User, Ahead - new Vector3(37, 0, 0))
                    && User.GetCurrentSwarmState() == SwarmController.SwarmState.Normal
                    && Loss == Record.Damage
                );
                break;
            // Whatever hero has no case of his own comes here, which for now is the one with the
            // goat. A new hero needs his own case.
            default:
                LetGoatLoose(owner);
                break;
        }
        // Switched-off zones count too, so that nothing of this use reaches into the next one.
        UntilAll(static () => Scenes.Find<AttackZone>(includeInactive: true) is null);
    }

    private void Aim(IsolatedGame owner, Action tap)
    {
        owner.Run(static () => User.UseHeroSkill(null));
        // The tap must wait until every game knows of the aiming.
        UntilAll(static () => User.GetCurrentSwarmState() != SwarmController.SwarmState.Normal);
        owner.Run(tap);
    }

    private void Poison(IsolatedGame owner)
    {
        owner.Run(static () => User.UseHeroSkill(null));
        // The clouds are dropped one after another: three, or four for a hero with three stars.
        UntilAll(static () => TestArena.FindAll<PoisonCloudZone>().Count() == (Record.Stars == 3 ? 4 : 3));
        // the user has stood in his own clouds
        RunAll(static () => Assert.Equal(Soldiers, User.GetGroupBoidCount()));
        // The user has to leave first, because the victim is then put on his place amid the
        // clouds.
        UntilAll(static () => Hold(User, Aside));
        RunAll(static () => Put(Victim, Home));
        UntilAll(static () => Loss == Record.Damage);
        owner.Run(static () =>
        {
            // The array is taken before the loop, since switching clouds off changes what the
            // search finds. With their long duration they would not end in time by themselves.
            foreach (var cloud in TestArena.FindAll<PoisonCloudZone>().ToArray())
                cloud.DisablePoisonCloud();
        });
    }

    /// <summary>The goat turns at random, and may miss. True once it has hit.</summary>
    private static bool SteerGoatAtVictim()
    {
        var goat = User.GroupTerrorGoat!;
        // Only the goat's height is dropped here; that of the target is already zero.
        var toVictim = Ahead - goat.GetPosition() with { Y = 0 };
        var direction = Vector3.Normalize(toVictim);
        // Corrects a goat that is more than 25 away and over about 18 degrees off course (the
        // cosine is below 0.95). Closer than that it is left to run.
        if (
            goat.IsTerrorGoatActive
            && toVictim.Length() > 25
            && Vector3.Dot(Vector3.Normalize(goat.GetDirection()), direction) < 0.95f
        )
            User.UseHeroSkill(direction);
        return Loss > 0;
    }

    private void LetGoatLoose(IsolatedGame owner)
    {
        // An earlier round with this hero has switched the collider off at its end.
        RunAll(static () => User.GroupTerrorGoat!.TerrorGoatCollider.Object.SetActive(true));
        owner.Run(static () => User.UseHeroSkill(null));
        Until([.. games], () => owner.Get(SteerGoatAtVictim));
        UntilAll(static () => Loss == (int)Record.Optional);
        Until([.. games], () => owner.Get(static () => User.GroupTerrorGoat!.CanExplode));
        // From here on just the explosion may cost soldiers, so another touch must be impossible.
        RunAll(static () => User.GroupTerrorGoat!.TerrorGoatCollider.Object.SetActive(false));
        // The touch has made the victim invincible for the long time set in Prepare, and the
        // explosion would have no effect.
        RunAll(static () => TestArena.EndProtection(Victim));
        // A ground position sets the goat off, whereas the direction used in SteerGoatAtVictim
        // turns it.
        owner.Run(static () => Assert.True(User.UseHeroSkill(new Vector2(Ahead.X, Ahead.Z))));
        UntilAll(static () =>
            Loss == (int)Record.Optional + Record.Damage
            && User.GetCurrentSwarmState() == SwarmController.SwarmState.Normal
        );
    }

    /// <summary>As a shrine does it: each client draws for itself, and the owner's draw counts.</summary>
    private void GivePowerUp(IsolatedGame owner, PowerUpType type)
    {
        // False sorts before true, so the owner draws last and his message has to overrule what
        // the others drew. They get another type on purpose: 1 gives 2, 2 gives 3 and 3 gives 1.
        foreach (var game in games.OrderBy(game => game == owner))
            game.Run(
                static drawn =>
                    (
                        (Delegate)
                            typeof(PowerUp)
                                .GetField(nameof(OnPowerUpCollected), BindingFlags.NonPublic | BindingFlags.Static)!
                                .GetValue(null)!
                    ).DynamicInvoke(userId, (PowerUpType)drawn, Home, true),
                game == owner ? (int)type : (int)type % 3 + 1
            );
        // Waits until the owner's type has replaced the different one in every other game.
        Until(
            [.. games],
            () =>
                games.All(game =>
                    game.Get(static () => (int)User.CurrentPowerUpManager.CurrentPowerUpType) == (int)type
                )
        );
    }

    private void UsePowerUp(IsolatedGame owner, int user, PowerUpType type)
    {
        Stage(user, Hero.HeroIds.Vikings_Nurgrim, 1);
        GivePowerUp(owner, type);
        owner.Run(static () => User.SendUsePowerUp());
        // Moves the user out of his own bomb's reach in every game.
        if (type == PowerUpType.Bomb)
            RunAll(static () => Put(User, NearBomb));
        UntilAll(static () => !User.CurrentPowerUpManager.HasPowerUp());
    }

    /// <summary>
    /// Runs the action in one game after the other, each working on its own statics.
    /// </summary>
    private void RunAll(Action action) => games.ForEach(game => game.Run(action));

    /// <summary>Asks every game each time, because <see cref="Hold"/> acts.</summary>
    private void UntilAll(Func<bool> condition) =>
        Until([.. games], () => games.Count(game => game.Get(condition)) == games.Count);
}
