/*
 * Runs skill cards in two isolated game clients joined through a live server and checks that both
 * see the same effects. A test stages a card with Stage, has its user activate it, and waits with
 * UntilBoth until both games meet a condition; tests that loop over cards call Clear before the
 * next one. Handlers that Prepare subscribes in each game turn events into short texts in Seen,
 * and Expected builds the texts the staged card must cause. Each game keeps its own static fields,
 * so code handed to Run or Get reads the values of the game it runs in.
 */
namespace Marchwyn.Tests.Game.Skills;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Battlefield;
using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.Rooms.Protocol;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Xunit;
using static Marchwyn.Tests.Game.SharedArena;

/// <summary>The skill cards in a room of two real clients: Ann is the master, and Ben her guest.</summary>
public sealed class SharedSkillTests : IAsyncLifetime
{
    /// <summary>
    /// Both armies and each bot start at this size, and Clear brings the user back to it. The
    /// "gained" check in Prepare compares against it, so it holds only while the user starts a card
    /// with exactly this many.
    /// </summary>
    private const int Soldiers = 100;
    /// <summary>
    /// Actor numbers in the room, which Prepare matches against the local player's. They hold
    /// because Ann creates the room before Ben joins.
    /// </summary>
    private const int Ann = 1;
    private const int Ben = 2;

    // what each game has seen since the last card was staged
    private static readonly HashSet<string> Seen = [];
    private static readonly List<string> Warnings = [];
    private static int stagedCard;
    private static int stagedUser;
    private static int victimId = 900;

    private readonly IsolatedGame ann = new();
    private readonly IsolatedGame ben = new();
    private LiveServer server;

    private IsolatedGame[] Both => [ann, ben];

    /// <summary>
    /// Looked up anew on each access in the running game's own controller, so it follows stagedCard
    /// and has to be read inside Run or Get.
    /// </summary>
    private static ActiveSkillData Card => SkillCardController.Instance.GetSkillDataById(stagedCard);
    private static SwarmGroupController User => Army(stagedUser);

    public async ValueTask InitializeAsync()
    {
        server = await StartServerAsync();
        CreateRoom(ann, server.Port);
        // Leaves the two players' armies as the only living groups, which the count of 2 below
        // depends on.
        ann.Run(static () => SwarmSpawnController.Instance.SpawnBots = false);
        Join(ben, server.Port, Both);
        foreach (var game in Both)
            game.Run(Prepare);
        // Prepare spawns only the local player's army in each game, so each client has to wait for
        // the other's army to arrive as well. The pooled swarms are awaited too, before any test
        // begins.
        UntilBoth(static () => SwarmsController.Instance.GetAllSwarmGroups().Count(army => army.IsAlive()) == 2);
        UntilBoth(static () => Army(Ann).GetSwarmPool().Count + Army(Ben).GetSwarmPool().Count == 6);
    }

    public async ValueTask DisposeAsync()
    {
        // The clients leave the room while the server is still running; the server goes last.
        Leave(Both);
        ann.Dispose();
        ben.Dispose();
        await server.DisposeAsync();
    }

    [Fact]
    public void Every_card_does_the_same_for_master_and_guest_on_both_clients()
    {
        // Each one-star id stands for four consecutive cards: id, id + 1, id + 2 and id + 3.
        foreach (int card in SkillCardSet.OneStarCards.SelectMany(static id => Enumerable.Range(id, 4)))
        {
            var points = new List<long>();
            foreach (var (user, game) in new[] { (Ann, ann), (Ben, ben) })
            {
                Stage(card, user);
                // Points counts only the local player's row, so it is read in the user's own game.
                // The second reading comes after Clear, when the attack zones are gone, so late
                // hits are included.
                long before = game.Get(Points);
                // Only the user's game activates the skill; the other client has to learn of it
                // over the network.
                game.Run(static () =>
                    Assert.True(User.UseActiveSkill(Card.SkillType, Army(victimId).GetGroupCenter()))
                );
                // a guest who becomes the master goes on with the bots' cooldowns
                UntilBoth(static () =>
                    Seen.IsSupersetOf(Expected())
                    && User.GetActiveSkill(Card.SkillType)!.SkillState != ActiveSkillState.CanUse
                );
                Clear();
                points.Add(game.Get(Points) - before);
            }
            // Integer division drops the last digit, so ids 1010 to 1019 give 101 and 1040 to 1049
            // give 104. For these, master and guest must earn the same amount, and more than zero.
            if (card / 10 is 101 or 104)
                Assert.True(
                    points[0] > 0 && points[0] == points[1],
                    $"card {card}: {points[0]} and {points[1]} points"
                );
        }
    }

    [Fact]
    public void The_use_that_breaks_a_card_still_works_on_both_clients()
    {
        // Takes the last of each four cards, and only with Ben as user, so that the guest's use
        // has to pass the master.
        foreach (int card in SkillCardSet.OneStarCards.Select(static id => id + 3))
        {
            Stage(card, Ben);
            ben.Run(static () =>
            {
                var collection = SkillCardController.Instance;
                // Ben's inventory and selection are emptied first, so the staged card is the only
                // one he holds. With one health left, this use breaks it.
                collection.RemoveAllSkillCards();
                collection.ResetSelectedSkills();
                collection.AddSkillCardToInventory(stagedCard, 1, true);
                collection.AddSkillToSelection(Card);
                Card.Health = 1;
                Assert.True(User.UseActiveSkill(Card.SkillType, Army(victimId).GetGroupCenter()));
            });
            // The effects must still appear on both clients although the broken card leaves the
            // user without active skills.
            UntilBoth(static () => Seen.IsSupersetOf(Expected()) && User.GetActiveSkills().Count == 0);
            Clear();
        }
        UntilBoth(static () => User.SwarmSpeed == 1);
        // Warnings are not cleared between cards, so this covers the whole loop: Ann must not have
        // refused any of Ben's messages, even those sent after his card was gone.
        Assert.Empty(ann.Get(static () => Warnings.Where(IsRefusal).ToArray()));
    }

    [Fact]
    public void Losing_the_card_ends_the_aiming_everywhere()
    {
        Stage((int)ActiveSkills.RangeAttack_Tier1, Ben);
        // With null instead of a target, the use only puts the group into the aiming state.
        ben.Run(static () => User.UseActiveSkill(ActiveSkillType.RangeAttack, null));
        UntilBoth(static () => User.GetCurrentSwarmState() == SwarmController.SwarmState.RangeAttack);

        ben.Run(static () => User.SendSkillCardBroken(Card));

        // The group and its first swarm each keep a state of their own, and both must return to
        // Normal on both clients.
        UntilBoth(static () =>
            User.GetCurrentSwarmState() == SwarmController.SwarmState.Normal
            && User.GetSwarms()[0].CurrentSwarmState == SwarmController.SwarmState.Normal
        );
    }

    [Fact]
    public void What_a_guest_may_not_send_is_logged_and_dropped()
    {
        // Ben holds the split card and Ann the speed card. A split request can thus fail over the
        // swarm it names, and a speed request on Ann's view over who sends it, rather than over a
        // missing card.
        Stage((int)ActiveSkills.Split_Tier1, Ben);
        Stage((int)ActiveSkills.Speed_Tier1, Ann);
        // Drops the warnings from joining and staging, so that the count below covers only the
        // forbidden messages.
        ann.Run(static () => Warnings.Clear());

        int sent = ben.Get(SendForbiddenMessages);

        // Needs exactly one refusal per message: a silently accepted message leaves the count
        // short, and a refusal of the permitted fireball would push it over.
        Until(Both, () => ann.Get(static () => Warnings.Count(IsRefusal)) == sent);
        ann.Run(static () =>
        {
            Assert.Null(Scenes.Find<RangeAttackTargetZone>());
            Assert.Empty(Seen);
        });
    }

    private static bool IsRefusal(string warning) =>
        warning.Contains("is ignored") || warning.Contains("may not create");

    private static int SendForbiddenMessages()
    {
        // Runs in Ben's game, so "own" is the view of Ben's army and "foreign" that of Ann's. In
        // this room CallTarget.Others reaches Ann alone.
        var (own, foreign) = (Army(Ben).Get<NetworkView>()!, Army(Ann).Get<NetworkView>()!);
        int[] foreignSwarm = [Army(Ann).GetSwarms()[0].GetSwarmId()];
        var (creator, delay) = (UnitCreator.Instance, Balancing.Instance.RangeAttackDelay);
        var far = new Vector3(-120, 0, 100);
        creator.CreateDragonAttackTargetZone(far, Vector3.UnitX, 10, 1, Ben); // an honest one, which meets nobody
        var fireball = Scenes.Find<DragonAttackTargetZone>()!.Get<NetworkView>()!;
        // The creation calls at the end mostly vary one value at a time, such as the actor, the
        // delay or a zero direction, so each refusal points to a single rule. A new entry is
        // counted through the returned length.
        Action[] messages =
        [
            () => foreign.Call("RequestOnActivateSpeed", CallTarget.Others),
            () => foreign.Call("RequestOnDeActivateSpeed", CallTarget.Others),
            () => own.Call("RequestOnActivateSpeed", CallTarget.Others),
            () => own.Call("RequestActivateShield", CallTarget.Others),
            () => own.Call("RequestOnActivateSwordAttack", CallTarget.Others),
            () => own.Call("RequestOnRangeAttack", CallTarget.Others, true),
            () => own.Call("RequestOnFiredRangeAttack", CallTarget.Others),
            () => own.Call("RequestOnSplit", CallTarget.Others, foreignSwarm),
            () => own.Call("RequestOnSendSwarmsToStun", CallTarget.Others, foreignSwarm),
            () => own.Call("RequestOnSendSwarmsToStunFromEpicShield", CallTarget.Others, foreignSwarm),
            () => own.Call("RequestAttackScore", CallTarget.Others, 100, 1),
            () => fireball.Call("RequestDestroyDragonAttack", CallTarget.Others),
            () => creator.CreateRangeAttackTargetZone(far, 1, 1, delay, 1, Ann, Enums.Direction.Up),
            () => creator.CreateRangeAttackTargetZone(far, 400, 1, delay, 1, Ben, Enums.Direction.Up),
            () => creator.CreateRangeAttackTargetZone(far, 1, 300, delay, 1, Ben, Enums.Direction.Up),
            () => creator.CreateRangeAttackTargetZone(far, 1, 1, 0.1f, 1, Ben, Enums.Direction.Up),
            () => creator.CreateDragonAttackTargetZone(far, Vector3.UnitX, 400, 1, Ben),
            () => creator.CreateDragonAttackTargetZone(far, Vector3.Zero, 10, 1, Ben),
            () => creator.CreateEpicSplitEnergyBullet(far, Vector3.UnitX, 1, 50, Ben, 1),
            () => creator.CreateEpicSplitEnergyBullet(far, Vector3.UnitX, 1, 1, Ann, 1),
        ];
        foreach (var send in messages)
            send();
        return messages.Length;
    }

    /// <summary>
    /// The texts must match those built in Prepare character for character. A speed card with
    /// Damage 50 expects "speed 1.5", and a shield card with five stars expects "3 shields", since
    /// the number is capped at three.
    /// </summary>
    private static IEnumerable<string> Expected() =>
        Card.SkillType switch
        {
            ActiveSkillType.RangeAttack => ["volley", $"hit for {Card.Damage}", "stunned", "gained"],
            ActiveSkillType.Dragon => [$"hit for {Card.Damage}", "stunned", "gained"],
            ActiveSkillType.Schild => [$"{Math.Min(Card.Stars, 3)} shields"],
            ActiveSkillType.Speed => [$"speed {1 + Card.Damage / 100f}"],
            ActiveSkillType.Sword => [$"won {Card.Damage}", "stunned"],
            _ => Card.IsEpicSkill() ? ["2 swarms", $"hit for {Card.Damage}"] : ["2 swarms", "stunned"],
        };

    private static void Prepare()
    {
        // Free soldiers and conquerable objects are switched off so that they cannot change army
        // sizes or scores during a test.
        Scenes.FindByName("FreeSoldiers")!.SetActive(false);
        foreach (var conquerable in TestArena.FindAll<ConquerObject.ConquerObject>())
            conquerable.Object.SetActive(false);
        DebugController.Verbose = true;
        // Handlers run in the game whose events they hear, so each client fills its own Warnings
        // and Seen.
        Log.Written += static (level, text) => Warnings.AddRange(level == LogLevel.Warning ? [text] : []);
        ActiveSkillRangeAttack.OnRangeAttackFired += static (_, _, _, _) => Seen.Add("volley");
        ActiveSkillSpeed.OnUseActiveSkillSpeed += static army => Seen.Add($"speed {army.SwarmSpeed}");
        ActiveSkillSplit.OnGroupSplitStarted += static id => Seen.Add($"{Army(id).GetSwarmCount()} swarms");
        ActiveSkillShield.OnShieldActivated += static id =>
            Seen.Add($"{Army(id).GetSwarms()[0].ShieldStates.Count(isUp => isUp)} shields");
        SwarmController.OnSwarmReceivedSkillDamage += static (_, _, damage) => Seen.Add($"hit for {damage}");
        SwarmController.OnSlowDown += static (_, isSlow) => Seen.UnionWith(isSlow ? ["stunned"] : []);
        SwarmGroupController.OnSwarmWonFight += static (_, taken) => Seen.Add($"won {taken}");
        // Counts as a gain only if the user's group reaches the exact sum: with Damage 30, a size
        // of 130 adds "gained", while 129 or 131 adds nothing.
        SwarmGroupController.OnPlayerSwarmGroupSizeChanged += static (id, count, _) =>
            Seen.UnionWith(id == stagedUser && count == Soldiers + Card.Damage ? ["gained"] : []);
        int actor = Multiplayer.Client.LocalPlayer.Actor;
        ScriptedArmy.AddPooledSwarms(ScriptedArmy.Spawn(actor, true, Soldiers, HomeOf(actor)));
    }

    /// <summary>
    /// The homes lie 70 apart, so a fight staged in front of one player stays away from the other.
    /// </summary>
    private static Vector2 HomeOf(int actor) => new(-10, actor == Ann ? 0 : -70);

    /// <summary>
    /// Returns null despite the "!" when the group does not exist, so callers must know that it
    /// does. Waits for a bot to appear or vanish query the controller directly instead.
    /// </summary>
    private static SwarmGroupController Army(int id) => SwarmsController.Instance.GetSwarmGroupByID(id)!;

    private static long Points() =>
        LeaderboardController
            .Instance.GetCurrentLeaderboard()
            .Where(row => row.Key.IsLocal)
            .Sum(row => row.Value.Score);

    /// <summary>Gives the user the card, and puts an unprotected bot in front of him.</summary>
    private void Stage(int card, int user)
    {
        // Card and user are passed as an argument because the static code run in each game cannot
        // capture this method's parameters.
        foreach (var game in Both)
            game.Run(TakePosition, new[] { card, user });
        ann.Run(static () =>
        {
            // an epic volley's side zones must miss the shooter: whether he would lose or gain first depends on the
            // milliseconds between the zones' creations
            float gap = Card.SkillType == ActiveSkillType.RangeAttack ? 20 : 7;
            // Places the bot straight ahead along X, the way the user faces. With a group radius
            // of 3 and a gap of 7, it stands 13 from the user's home.
            var position = HomeOf(stagedUser) + new Vector2(2 * User.GetWholeSwarmGroupRadius() + gap, 0);
            var victim = ScriptedArmy.Spawn(victimId, false, Soldiers, position);
            victim.GetSwarms()[0].CurrentSubSwarmState = SwarmController.SubSwarmState.Normal;
        });
        // Only Ann spawns the bot, and Ben sees it later; turning and moving also take time to
        // show. The skill must not be used before both clients agree on this.
        UntilBoth(static () =>
            SwarmsController.Instance.GetSwarmGroupByID(victimId)?.IsAlive() == true
            && User.GetSwarms()[0].SwarmCenterGo.Forward.X > 0.99f
            && Vector3.Distance(User.GetSwarms()[0].Object.Position, Helpers.Vector2ToVector3(HomeOf(stagedUser))) < 1
        );
        // Comes after the wait so that Seen is cleared last, and events from spawning or moving
        // cannot pass for effects of the card.
        foreach (var game in Both)
            game.Run(static () =>
            {
                User.RefreshSkillsForOtherPlayer(stagedCard, 0);
                User.GetActiveSkill(Card.SkillType)!.StopCoolDown();
                User.SkillUses.Clear();
                Seen.Clear();
            });
    }

    private static void TakePosition(int[] cardAndUser)
    {
        (stagedCard, stagedUser) = (cardAndUser[0], cardAndUser[1]);
        // Both games raise their own counter once per staging, so they agree on the bot's id
        // without a message. The first bot is 901, and a fresh id keeps a lookup from finding an
        // earlier bot.
        victimId++;
        InputController.Instance.ActionFreezeCoolDownIsActive = false;
        var swarm = User.GetSwarms()[0];
        // Clear does not end a speed-up, so one left from the previous card is stopped here.
        swarm.StopSpeedUp();
        swarm.SwarmAtTarget = true;
        swarm.SetPosition(Helpers.Vector2ToVector3(HomeOf(stagedUser)));
        swarm.SwarmDirection = Vector3.UnitX;
        swarm.SetRotation();
    }

    /// <summary>Waits for the attack's end, removes the bot, and makes the user one swarm of the usual size.</summary>
    private void Clear()
    {
        ann.Run(static () => Multiplayer.Destroy(Army(victimId).Object));
        // Resetting the user before the zones are gone would let a late hit change the army again.
        // Inactive zones count too.
        UntilBoth(static () =>
            SwarmsController.Instance.GetSwarmGroupByID(victimId) is null
            && Scenes.Find<AttackZone>(includeInactive: true) is null
        );
        ann.Run(static () =>
        {
            // Matches only a group of exactly two swarms, as a split card leaves behind; a single
            // swarm skips the merge.
            if (User.GetSwarms() is [var first, var second])
                User.FinishMergeSwarms(first, second);
            User.GetSwarms()[0].BoidCount = Soldiers;
            User.GetSwarms()[0].ActivateShield(0);
            User.UpdateGroup(NetworkSwarmGroup.RequestType.Update, true);
        });
        // The reset is made in Ann's game alone, so this waits until Ben also sees one unshielded
        // swarm of 100.
        UntilBoth(static () => User.GetSwarms() is [{ BoidCount: Soldiers } swarm] && !swarm.IsAnyShieldActive());
    }

    /// <summary>
    /// Both games must meet the condition in the same check; having met it at different moments is
    /// not enough. The delegate runs once inside each game, so it should read only that game's
    /// static state.
    /// </summary>
    private void UntilBoth(Func<bool> condition) => Until(Both, () => ann.Get(condition) && ben.Get(condition));
}
