namespace Marchwyn.Tests.Game;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Battlefield;
using Marchwyn.ConquerObject;
using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.Network;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Marchwyn.Tests.Game.Missions;
using Xunit;

/// <summary>The real game on a real server, in a room with a client that sends what it likes.</summary>
public sealed class HostilePlayerTests(HostilePlayerTests.SharedServer server)
    : IClassFixture<HostilePlayerTests.SharedServer>,
        IDisposable
{
    // army id: soldiers of each swarm on the island, then the number of swarms in the pool
    private const string Alone = "1: 10 +0";
    private const string Both = "1: 10 +0; 2: 10 +3";
    private const float Huge = 3e38f;

    private static readonly Dictionary<string, (Action<HostilePlayer> Attack, string Outcome)> Creations = new()
    {
        ["an honest army"] = (h => h.CreateArmy(), Both),
        ["an arena"] = (h => h.Create("Arena", h.Values()), Alone),
        ["a shrine"] = (h => h.Create("Shrine", h.Values()), Alone),
        ["an army without data"] = (h => h.Client.CreateObject("SwarmGroup", default, Quaternion.Identity), Alone),
        ["an army without a rotation"] = (
            h => h.Client.CreateObject("SwarmGroup", default, default, h.Values().WriteBytes()),
            Alone
        ),
        ["an army of 400"] = (h => h.CreateArmy(values => values.BoidCount = 400), Alone),
        ["an army with shields"] = (h => h.CreateArmy(values => values.ShieldStatesByte = 111), Alone),
        ["an army of unknown units"] = (h => h.CreateArmy(values => values.SoldierUpgrade = 200), Alone),
        ["an army far away"] = (h => h.CreateArmy(values => values.SpawnPosition = new(Huge, 50)), Both),
        ["an army with another's id"] = (h => h.CreateArmy(values => values.OwnerID = 1), Alone),
        ["an army with a free id"] = (h => h.CreateArmy(values => values.OwnerID = 3), Alone),
        ["a bot of its own"] = (h => h.CreateArmy(values => values.PlayerType = 2), Alone),
        ["many armies"] = (h => Repeat(20, () => h.CreateArmy()), Both),
        ["a swarm for another's army"] = (h => h.Create("Swarm", h.Values(values => values.OwnerID = 1)), Alone),
        ["a swarm without an army"] = (h => h.Create("Swarm", h.Values()), Alone),
        ["a first state of 400"] = (h => h.CreateArmy(changeState: state => state.BoidCount = 400), Both),
        ["a first state with shields"] = (h => h.CreateArmy(changeState: state => state.ShieldStateByte = 111), Both),
    };

    private static readonly Dictionary<string, (Action<HostilePlayer> Attack, string Outcome)> GuestAttacks = new()
    {
        ["a state of 400"] = (h => h.Announce(h.Swarms[0], 400), Both),
        ["a state for a pooled swarm"] = (h => h.Announce(h.Swarms[1], 10), Both),
        ["the master's state call"] = (
            h => h.Call(h.Army, "OnGroupUpdate", h.State(h.Swarms[0], 400).WriteBytes()),
            Both
        ),
        ["a state of nothing"] = (h => h.Call(h.Army, "OnInitGroupUpdate", null, -1), Both),
        ["totals of nothing"] = (h => h.Call(Leaderboard, "OnTotalsReceived", [null]), Both),
        ["a fifth swarm"] = (h => h.Create("Swarm", h.Values(v => (v.IsActive, v.BoidCount) = (false, 0))), Both),
        ["a magnet it has not got"] = (h => h.Call(h.Army, "RequestPowerUpUsed", PowerUp.PowerUpType.BoidMagnet), Both),
        ["a star it has not got"] = (h => h.Call(h.Army, "RequestPowerUpUsed", PowerUp.PowerUpType.PowerStar), Both),
        ["a respawn while alive"] = (
            h => h.Call(h.Army, "RequestRespawn", Vector2.Zero, (byte)1, (byte)100, false),
            Both
        ),
        ["a respawn as a bot"] = (
            h =>
            {
                h.Client.DestroyObject(h.Swarms[0]);
                h.Call(h.Army, "RequestRespawn", new Vector2(40, -60), (byte)1, (byte)100, true);
            },
            "1: 10 +0; 2: 10 +2"
        ),
        ["another's emoji"] = (h => h.Call(h.Army, "RequestEmojiReaction", 1, Vector2.Zero, 0, 1, true), Both),
        ["an unknown emoji"] = (h => h.Call(h.Army, "RequestEmojiReaction", 2, Vector2.Zero, -9, 2, true), Both),
        ["an unknown card"] = (h => h.Call(h.Army, "RequestQuickEquipActiveSkill", -5, 999, 1), Both),
        ["a march far away"] = (h => h.Call(h.Army, "RequestOnMoveToPoint", new Vector2(Huge, -Huge)), Both),
        ["a stream far away"] = (h => h.Stream = stream => WritePosition(stream, Huge), Both),
        ["a stream with hardly a heading"] = (h => h.Stream = stream => WritePosition(stream, 1e-30f), Both),
        ["a stream off the island"] = (h => h.Stream = stream => WritePosition(stream, 900_000), Both),
        ["a new army"] = (
            h =>
            {
                h.Client.DestroyObject(h.Army);
                h.CreateArmy();
            },
            Alone
        ),
        ["the loss of its swarm objects"] = (
            h => h.Swarms.ForEach(swarm => h.Client.DestroyObject(swarm)),
            "1: 10 +0; 2:  +0"
        ),
    };

    private static readonly Dictionary<string, (Action<HostilePlayer> Attack, string Outcome)> MasterAttacks = new()
    {
        ["an honest hit"] = (h => h.Call(h.Army, "RequestHitByAttack", h.Swarms[0], 1, 3, 1), "1: 10 +0; 2: 7 +3"),
        ["negative damage"] = (h => h.Call(h.Army, "RequestHitByAttack", h.Swarms[0], 1, -300, 1), Both),
        ["an unknown hit"] = (h => h.Call(h.Army, "RequestHitByAttack", h.Swarms[0], 1, 3, 99), Both),
        ["negative goat damage"] = (
            h => h.Call(h.Army, "RequestHitByTerrorGoat", h.Swarms[0], 1, Vector3.Zero, -300, 0),
            Both
        ),
        ["a negative gain"] = (h => h.Call(h.Army, "RequestSendAttackSuccess", 2, -300, 1), Both),
        ["an endless gain"] = (h => h.Call(h.Army, "RequestSendAttackSuccess", 2, int.MaxValue, 1), Both),
        ["a merge with itself"] = (h => h.Call(h.Army, "RequestMergeSwarms", h.Swarms[0], h.Swarms[0]), Both),
        ["a fight of unknown swarms"] = (h => h.Call(h.Army, "RequestFightSwarms", -1, 5, false, -1, (byte)0), Both),
        ["a bot with a player's id"] = (h => h.CreateBot(1), Both),
        ["a bot with the next player's id"] = (h => h.CreateBot(3), Both),
        ["a bot with an id of the next master's"] = (h => h.CreateBot(ObjectIds.FirstOf(1) + 50), Both),
        ["a state from the future, which would block all later ones"] = (
            h =>
            {
                var state = h.State(h.Swarms[0], 400);
                state.Timestamp += 100_000;
                h.Call(h.Army, "OnGroupUpdate", state.WriteBytes());
                h.Call(h.Army, "OnGroupUpdate", h.State(h.Swarms[0], 12).WriteBytes());
            },
            "1: 10 +0; 2: 12 +3"
        ),
    };

    // a use, and how many of thirty at once the others accept: two uses, with all objects that an honest one can create
    private static readonly Dictionary<string, (Hero.HeroIds Hero, Action<HostilePlayer> Use, int Accepted)> Skills =
        new()
        {
            ["a bomb"] = (
                default,
                h => Attack(h, "PowerUpBombImpactZone", 9, 1f, Balancing.Instance.PowerUpBombTimeTillArmed, h.Actor),
                2
            ),
            ["a volley"] = (default, h => Volley(h, stars: 1), 2),
            ["an epic volley"] = (default, h => Volley(h, stars: 4), 6),
            ["a fireball"] = (
                default,
                h => Attack(h, "DragonAttackTargetZone", Vector3.UnitX, 9, 1f, h.Actor, false),
                8
            ),
            ["an epic fireball"] = (
                default,
                h => Attack(h, "EpicDragonAttackTargetZone", Vector3.UnitX, 9, 1f, h.Actor, true),
                24
            ),
            ["an energy bullet"] = (
                default,
                h => Attack(h, "EpicSplitEnergyBullet", Vector3.UnitX, 1, 1f, 1f, h.Actor, 9),
                4
            ),
            ["an energy bullet beside a distant victim"] = (
                default,
                h =>
                    h.Client.CreateObject(
                        "EpicSplitEnergyBullet",
                        new Vector3(90, 0, 90),
                        Quaternion.Identity,
                        Vector3.UnitX,
                        1,
                        1f,
                        1f,
                        h.Actor,
                        9
                    ),
                0
            ),
            ["a bomb before a distant victim"] = (
                default,
                h =>
                    h.Client.CreateObject(
                        "PowerUpBombImpactZone",
                        new Vector3(90, 0, 90),
                        Quaternion.Identity,
                        9,
                        1f,
                        Balancing.Instance.PowerUpBombTimeTillArmed,
                        h.Actor
                    ),
                0
            ),
            ["a lightning"] = (
                Hero.HeroIds.Vikings_Mjoelnar,
                h => Attack(h, "HeroRangeAttackTargetZone", 9, 1f, 1f, (byte)7, false, h.Actor, 0),
                2
            ),
            ["a landing"] = (
                Hero.HeroIds.Vikings_Teleporter,
                h => Attack(h, "TeleporterAttackTargetZone", 9, 1f, 0.5f, h.Actor),
                2
            ),
            ["a poison cloud"] = (
                Hero.HeroIds.Vikings_Voodoo,
                h => Attack(h, "PoisonCloudZone", 9, 1f, 1f, Balancing.Instance.HeroPoisonCloudTimeTillActive, h.Actor),
                8
            ),
            ["a shield"] = (default, h => h.Call(h.Army, "RequestActivateShield"), 2),
            ["a boost"] = (default, h => h.Call(h.Army, "RequestOnActivateSpeed"), 2),
            ["a sword's strike"] = (default, h => h.Call(h.Army, "RequestOnActivateSwordAttack"), 2),
            ["a split"] = (default, h => h.Call(h.Army, "RequestOnSplit", [new int[] { h.Swarms[0] }]), 2),
            ["a wild strike"] = (Hero.HeroIds.Vikings_Nurgrim, h => h.Call(h.Army, "RequestUseHeroSkill"), 2),
            ["a hero's shield"] = (Hero.HeroIds.Vikings_Bjoern, h => h.Call(h.Army, "RequestUseHeroSkill"), 2),
            ["a jump"] = (
                Hero.HeroIds.Vikings_Teleporter,
                h => h.Call(h.Army, "RequestOnTeleport", h.Actor, Vector2.Zero),
                2
            ),
            ["a goat"] = (
                Hero.HeroIds.Vikings_TerrorGoat,
                h =>
                {
                    Attack(h, "TerrorGoat", h.Actor);
                    h.Call(h.Army, "RequestStartActivateTerrorGoat", Vector3.Zero, Vector3.UnitX);
                },
                2
            ),
        };

    private readonly GameWorld world = new();
    private readonly List<string> errors = [];
    private HostilePlayer hostile;
    private int lastMark;

    public static TheoryData<string> CreationNames => [.. Creations.Keys];
    public static TheoryData<string> GuestAttackNames => [.. GuestAttacks.Keys];
    public static TheoryData<string> SkillNames => [.. Skills.Keys];
    public static TheoryData<string> MasterAttackNames => [.. MasterAttacks.Keys];

    private static int Leaderboard => LeaderboardController.Instance.Object.GetRequired<NetworkView>().ViewId;

    public void Dispose()
    {
        hostile.Dispose();
        world.Dispose();
    }

    [Theory]
    [MemberData(nameof(CreationNames))]
    public void A_guest_creates_only_one_ordinary_army(string name)
    {
        EnterRoom();

        Check(Creations[name]);
    }

    [Theory]
    [MemberData(nameof(GuestAttackNames))]
    public void A_guest_gains_nothing_and_breaks_nothing(string name)
    {
        EnterRoom();
        hostile.CreateArmy();
        Deliver();

        Check(GuestAttacks[name]);
    }

    [Theory]
    [MemberData(nameof(SkillNames))]
    public void A_guest_who_does_not_wait_for_a_skill_gets_no_more_than_one_use_in_advance(string name)
    {
        var (hero, use, accepted) = Skills[name];
        int used = 0;
        ActiveSkillShield.OnShieldActivated += _ => used++;
        ActiveSkillSpeed.OnUseActiveSkillSpeed += _ => used++;
        ActiveSkillSword.OnSwordUsageStart += _ => used++;
        ActiveSkillSplit.OnGroupSplitStarted += _ => used++;
        SwarmGroupController.OnHeroSkillUsed += (_, _) => used++;
        EnterRoom();
        int heroSkill = SkillCardController.Instance.GetHeroSkillDataByHeroId(hero, 3).ID;
        hostile.CreateArmy(values =>
        {
            (values.HeroID, values.HeroSkillId) = ((ushort)hero, (ushort)heroSkill);
            values.SpawnPosition = Vector2.Zero;
        });
        foreach (int card in SkillCardSet.OneStarCards)
            hostile.Call(hostile.Army, "RequestQuickEquipActiveSkill", card, 0, hostile.Actor);
        Deliver();
        world.Advance(8.1);

        Repeat(30, () => use(hostile));
        Deliver(isClockRunning: false);

        Assert.Equal(accepted, used + TestArena.FindAll<AttackZone>().Count);
    }

    [Fact]
    public void A_guest_does_not_cover_the_screen_with_emojis()
    {
        int shown = 0;
        SwarmGroupController.OnEmojiRequested += (_, _, _, _, _) => shown++;
        EnterRoom();
        hostile.CreateArmy();

        Repeat(
            10,
            () =>
                hostile.Call(hostile.Army, "RequestEmojiReaction", hostile.Actor, Vector2.Zero, 1, hostile.Actor, true)
        );
        Deliver(isClockRunning: false);

        Assert.Equal(1, shown);
    }

    [Fact]
    public void A_respawn_and_a_mission_make_a_guests_skill_ready()
    {
        EnterRoom();
        hostile.CreateArmy();
        Assert.Equal(2, CountVolleys());

        MissionActions.Kill(SwarmsController.Instance.GetSwarmGroupByID(hostile.Actor)!, killerId: 1);
        hostile.Call(hostile.Army, "RequestRespawn", Vector2.Zero, (byte)1, (byte)100, false);
        Assert.Equal(4, CountVolleys());

        LiveMissionController.Instance.SendOnLiveMissionStarted(LiveMissionType.ArrowFestival);
        Assert.Equal(6, CountVolleys());
    }

    [Fact]
    public void Who_comes_strikes_and_goes_again_and_again_has_to_stay_before_he_can_strike()
    {
        EnterRoom();
        for (int visit = 1; visit <= 4; visit++)
        {
            hostile.CreateArmy();
            Assert.Equal(visit <= 3 ? 2 : 0, CountVolleys());
            if (visit > 3)
                break;
            hostile.Client.LeaveRoom();
            Until(() => hostile.Client.State == ClientState.InLobby && Multiplayer.Client.Room.Players.Count == 1);
            hostile.Client.JoinRoom(Multiplayer.Client.Room.Name);
            Until(() => hostile.Client.IsInRoom);
        }

        // the room's time is real
        int until = hostile.Client.Time + (int)(1000 * Balancing.Instance.TimeInInvincibleStateAtRespawn);
        Until(() => hostile.Client.Time >= until);

        Assert.Equal(2, CountVolleys());
    }

    [Fact]
    public void A_guests_goat_does_not_roam_for_ever()
    {
        EnterRoom();
        int card = SkillCardController.Instance.GetHeroSkillDataByHeroId(Hero.HeroIds.Vikings_TerrorGoat, 3).ID;
        hostile.CreateArmy(values =>
            (values.HeroID, values.HeroSkillId) = ((ushort)Hero.HeroIds.Vikings_TerrorGoat, (ushort)card)
        );
        Skills["a goat"].Use(hostile);
        Deliver(isClockRunning: false);
        var goat = SwarmsController.Instance.GetSwarmGroupByID(hostile.Actor)!.GroupTerrorGoat!;
        Assert.True(goat.IsTerrorGoatActive);

        world.Advance(goat.SecondsLeft + 7);

        Assert.False(goat.IsTerrorGoatActive);
    }

    [Theory]
    [MemberData(nameof(MasterAttackNames))]
    public void A_master_decides_only_what_can_happen(string name)
    {
        EnterRoom();
        hostile.CreateArmy();
        Deliver();
        MakeHostileMaster();

        Check(MasterAttacks[name]);
    }

    [Fact]
    public void A_guest_uses_the_power_up_that_he_drew_whatever_the_others_drew_for_him()
    {
        EnterRoom();
        hostile.CreateArmy();
        Deliver();
        SwarmsController.Instance.GetSwarmGroupByID(hostile.Actor)!.CurrentPowerUpManager.PowerUpType1 = PowerUp
            .PowerUpType
            .Bomb; // created above

        Check(
            (h => h.Call(h.Army, "RequestPowerUpUsed", PowerUp.PowerUpType.PowerStar), "1: 10 +0; 2: 10 with a star +3")
        );
    }

    [Theory]
    [InlineData("a respawn while alive")]
    [InlineData("a magnet it has not got")]
    public void A_guest_whose_calls_are_refused_is_sent_his_armys_state_but_not_for_each(string name)
    {
        EnterRoom();
        hostile.CreateArmy();
        Deliver();
        // the start protections end, which sends the states too
        world.Advance(Balancing.Instance.TimeInInvincibleStateAtRespawn + 1);
        DeliverReplies();
        hostile.ReceivedCalls.Clear();

        RepeatInEveryFrame(() => GuestAttacks[name].Attack(hostile));

        Assert.InRange(hostile.ReceivedCalls.Count(call => call.Method == "OnGroupUpdate"), 1, 3);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_guests_army_does_not_jump_to_its_next_victim(bool isSplit)
    {
        EnterRoom();
        hostile.CreateArmy();
        hostile.Call(hostile.Army, "RequestQuickEquipActiveSkill", (int)ActiveSkills.Split_Tier1, 0, hostile.Actor);
        Deliver();
        var army = SwarmsController.Instance.GetSwarmGroupByID(hostile.Actor)!;
        var swarm = army.GetSwarms()[0];
        var start = swarm.GetSwarmPosition();
        Stream(start.X);
        world.Advance(8);
        if (isSplit)
        {
            swarm.AddBoids(90, LeaderboardController.PointIncreaseSource.Mercenary);
            hostile.Call(hostile.Army, "RequestOnSplit", [new int[] { hostile.Swarms[0] }]);
            Deliver();
            swarm = army.GetSwarms().Single(half => half != swarm);
            hostile.StreamedSwarm = swarm.GetSwarmId();
            start = swarm.GetSwarmPosition();
        }

        Stream(start.X - 300);

        // the split half only walks, and may also stand
        Assert.InRange((swarm.GetSwarmPosition() - start).Length(), isSplit ? 0 : 10, 150);

        void Stream(float x)
        {
            hostile.Stream = stream =>
            {
                stream.Write(new Vector2(x, start.Z));
                stream.Write(Vector2.UnitX);
                stream.Write((byte)0);
            };
            int until = hostile.Client.Time + 1100;
            Until(() => hostile.Client.Time >= until);
            Deliver();
        }
    }

    [Fact]
    public void A_master_brings_no_more_bots_than_two_masters_could()
    {
        EnterRoom();
        MakeHostileMaster();

        Repeat(100, () => hostile.CreateBot(hostile.Client.AllocateId()));
        Deliver();

        Assert.Equal(1 + 16, SwarmsController.Instance.GetAllSwarmGroups().Count);
    }

    [Fact]
    public void A_flood_of_requests_gets_few_answers_and_the_last_request_gets_one()
    {
        EnterRoom();
        int army = SwarmGroupController.Instance.Object.GetRequired<NetworkView>().ViewId;
        // the army has arrived when it has been announced to everybody
        Until(() => CountAnswers(-1) > 0);
        Repeat(200, () => hostile.Call(army, "OnRequestInitGroupUpdate", hostile.Actor));
        Repeat(200, () => hostile.Call(army, "OnRequestInitGroupUpdate", 7));
        // the game's clock stands still meanwhile
        Deliver(isClockRunning: false);

        Until(() => CountAnswers(hostile.Actor) >= 2);
        world.Advance(5);
        DeliverReplies();

        Assert.Equal((2, 0), (CountAnswers(hostile.Actor), CountAnswers(7)));

        int CountAnswers(int actor) =>
            hostile.ReceivedCalls.Count(call => call.Method == "OnInitGroupUpdate" && actor.Equals(call.Arguments[1]));
    }

    [Fact]
    public void Who_goes_on_asking_waits_longer_and_longer_and_nobody_else_gets_his_answers()
    {
        EnterRoom();
        using var onlooker = new HostilePlayer(Multiplayer.Settings);
        onlooker.Client.Connect();
        Until(() => Polled(onlooker).IsReady);
        onlooker.Client.JoinRoom(Multiplayer.Client.Room.Name);
        Until(() => Polled(onlooker).IsInRoom);
        int army = SwarmGroupController.Instance.Object.GetRequired<NetworkView>().ViewId;

        for (int second = 0; second < 20; second++)
        {
            hostile.Call(army, "OnRequestInitGroupUpdate", hostile.Actor);
            Deliver(isClockRunning: false);
            world.Advance(1);
        }
        DeliverReplies();
        Until(() => Polled(onlooker).Room.Players[0].Properties.Get("mark", 0) == lastMark);

        Assert.InRange(CountAnswers(hostile), 4, 8);
        Assert.Equal(0, CountAnswers(onlooker));

        static RoomsClient Polled(HostilePlayer player)
        {
            player.Client.Poll();
            return player.Client;
        }

        int CountAnswers(HostilePlayer player) =>
            player.ReceivedCalls.Count(call =>
                call.Method == "OnInitGroupUpdate" && hostile.Actor.Equals(call.Arguments[1])
            );
    }

    [Fact]
    public void A_former_master_cannot_make_the_new_one_send_all_states_in_every_frame()
    {
        EnterRoom();
        hostile.CreateArmy();
        Deliver();
        MakeHostileMaster();
        hostile.Client.AppointMaster(hostile.Client.Room.Players[0]);
        Deliver();
        DeliverReplies();
        hostile.ReceivedCalls.Clear();

        RepeatInEveryFrame(() => hostile.Call(hostile.Army, "RequestFightSwarms", -1, -2, false, -1, (byte)0));

        Assert.InRange(hostile.ReceivedCalls.Count(call => call.Method == "OnGroupUpdate"), 0, 10);
    }

    private static void Attack(HostilePlayer player, string template, params object[] values) =>
        player.Client.CreateObject(template, Vector3.Zero, Quaternion.Identity, values);

    private static void Volley(HostilePlayer player, byte stars) =>
        Attack(
            player,
            "RangeAttackTargetZone",
            9,
            1f,
            Balancing.Instance.RangeAttackDelay,
            stars,
            player.Actor,
            (int)Enums.Direction.Up
        );

    private static void Repeat(int times, Action action)
    {
        for (int i = 0; i < times; i++)
            action();
    }

    private static void WritePosition(Marchwyn.Rooms.Client.NetworkStream stream, float coordinate)
    {
        stream.Write(new Vector2(coordinate, -coordinate));
        stream.Write(new Vector2(coordinate, -coordinate));
        stream.Write((byte)0);
    }

    private static string DescribeArmies() =>
        string.Join(
            "; ",
            SwarmsController
                .Instance.GetAllSwarmGroups()
                .Select(army =>
                    $"{army.GetGroupID()}: {string.Join(' ', army.GetSwarms().Select(Describe))}"
                    + $" +{army.GetSwarmPool().Count}"
                )
        );

    private static string Describe(SwarmController swarm) =>
        swarm.GetCurrentBoidCount()
        + (!swarm.IsMine() && swarm.IsPlayerSwarm() && swarm.GetSwarmPosition() == Vector3.Zero ? " respawned" : "")
        + (swarm.IsPlayerSwarm() == swarm.ParentGroup?.IsPlayerGroup() ? "" : " disguised")
        + (swarm.IsAnyShieldActive() ? " shielded" : "")
        + (swarm.CurrentSubSwarmState == SwarmController.SubSwarmState.PowerStar ? " with a star" : "")
        + (float.IsFinite(swarm.GetSwarmPosition().Length()) ? "" : " nowhere")
        + (swarm.SwarmDirection.Length() < 1.01f ? "" : " too fast");

    private int CountVolleys()
    {
        Repeat(10, () => Volley(hostile, stars: 1));
        Deliver(isClockRunning: false);
        return TestArena.FindAll<AttackZone>().Count;
    }

    private void EnterRoom()
    {
        string room = Guid.NewGuid().ToString();
        Multiplayer.Settings.Port = server.Port;
        hostile = new HostilePlayer(Multiplayer.Settings);
        World.Current.Scenes.LoadNow("InGamePools_Scene");
        foreach (var client in new[] { Multiplayer.Client, hostile.Client })
        {
            client.Connect();
            Until(() => client.IsReady);
            client.JoinOrCreateRoom(room, new RoomOptions());
            Until(() => client.IsInRoom);
        }
        Multiplayer.Client.LoadLevel("Level_02_MagicForest");
        Until(() => !Multiplayer.Client.IsLoadingLevel && hostile.Client.Level.Length > 0);
        SwarmSpawnController.Instance.SpawnBots = false;
        Scenes.FindByName("FreeSoldiers")!.SetActive(false); // the arena has them
        TestArena.SpawnPlayerArmy(10, new Vector2(-20, -20));
    }

    private void Check((Action<HostilePlayer> Attack, string Outcome) row)
    {
        var registry = SwarmsController.Instance;
        int shrines = CountShrines();
        Log.Written += RecordError;
        SwarmGroupController.OnEmojiRequested += (_, _, _, _, _) => errors.Add("an emoji was shown");

        row.Attack(hostile);
        int until = hostile.Client.Time + (hostile.Stream is null ? 0 : 1100);
        Until(() => hostile.Client.Time >= until);
        Deliver();
        world.Advance(0.5);
        // a respawn looks at every army
        UnitCreator.Instance.EvaluateSpawnPosition(1, false);

        Assert.Same(registry, SwarmsController.Instance);
        Assert.Equal(shrines, CountShrines());
        Assert.Equal(row.Outcome, DescribeArmies());
        Assert.Empty(errors);
    }

    private static int CountShrines() =>
        World.Current.Scenes.All.Sum(scene =>
            scene.Roots.Sum(root => root.GetAllInChildren<PowerUp>(includeInactive: true).Count())
        );

    private void RecordError(LogLevel level, string text)
    {
        if (level == LogLevel.Error || text.Contains("Exception"))
            errors.Add(text);
    }

    /// <summary>For 0.3 s of the game's time; then waits for the replies.</summary>
    private void RepeatInEveryFrame(Action attack)
    {
        for (int frame = 0; frame < 30; frame++)
        {
            attack();
            Deliver(isClockRunning: false);
            World.Current.Frame(0.01);
        }
        DeliverReplies();
    }

    private void MakeHostileMaster()
    {
        Multiplayer.Client.AppointMaster(Multiplayer.Client.Room.Players[1]);
        Until(() => hostile.Client.IsMaster && !Multiplayer.Client.IsMaster);
    }

    /// <summary>Waits until the game has received all that the hostile client has sent.</summary>
    private void Deliver(bool isClockRunning = true)
    {
        int mark = ++lastMark;
        hostile.Client.SetPlayerProperties(new PropertyTable { ["mark"] = mark });
        world.Until(
            () =>
            {
                hostile.Client.Poll();
                Multiplayer.Client.Poll();
                return Multiplayer.Client.Room.Find(hostile.Actor)?.Properties.Get("mark", 0) == mark;
            },
            speed: isClockRunning ? 1 : 0
        );
    }

    /// <summary>Waits until the hostile client has received all that the game has sent.</summary>
    private void DeliverReplies()
    {
        int mark = ++lastMark;
        Multiplayer.Client.SetPlayerProperties(new PropertyTable { ["mark"] = mark });
        Until(() => hostile.Client.Room.Players[0].Properties.Get("mark", 0) == mark);
    }

    private void Until(Func<bool> condition) =>
        world.Until(() =>
        {
            hostile.Client.Poll();
            return condition();
        });

    public sealed class SharedServer : IAsyncLifetime
    {
        private LiveServer server;

        public int Port => server.Port;

        public async ValueTask InitializeAsync() => server = await LiveServer.StartAsync();

        public ValueTask DisposeAsync() => server.DisposeAsync();
    }
}
