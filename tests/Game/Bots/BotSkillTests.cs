/*
 * Lets bots play in a simulated arena and checks how they choose and use cards, pursue missions
 * and adapt their strength. CreateBots fills the arena, and Play advances it while counting in
 * uses each skill that begins to cool down; power-ups and hits are counted through events instead.
 * Warnings from the log gather in problems, which some tests require to be empty. The director's
 * tests bypass real fights: Score raises the events of damage and kills directly, and the bots'
 * difficulty is read after a while.
 */
namespace Marchwyn.Tests.Game.Bots;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.AI;
using Marchwyn.Battlefield;
using Marchwyn.ConquerObject;
using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Xunit;

public sealed class BotSkillTests : IDisposable
{
    private readonly TestArena arena = new(hasFreeSoldiers: true);
    private readonly SortedDictionary<string, int> uses = [];
    /// <summary>
    /// Skills whose present cooldown has already been counted, so that a cooldown spanning many
    /// steps counts as one use.
    /// </summary>
    private readonly HashSet<ActiveSkill> coolingDown = [];
    private readonly List<string> problems = [];

    public BotSkillTests()
    {
        OptionController.Instance.CurrentQuality = Enums.Quality.High;
        TimeController.Instance.IsGameRunning = true;
        // Power-ups have no cooldown for Play to notice, so their event does the counting.
        PowerUpManager.OnPowerUpUsed += (_, type, _) => Count($"{type}");
        Log.Written += (level, text) =>
        {
            if (level >= LogLevel.Warning)
                problems.Add(text);
        };
    }

    /// <summary>Without the gold rush, in which only players score.</summary>
    public static TheoryData<LiveMissionType> Missions =>
        [.. Enum.GetValues<LiveMissionType>().Except([LiveMissionType.None, LiveMissionType.GoldRush])];

    /// <summary>
    /// Collected anew at each access, so it follows armies that come and go. Hold on to a result if
    /// the same bots are needed later.
    /// </summary>
    private static List<SwarmGroupController> Bots =>
        [.. SwarmsController.Instance.GetAllSwarmGroups().Where(static army => !army.IsPlayerGroup())];

    public void Dispose() => arena.Dispose();

    [Fact]
    public void Bots_use_every_card_hero_skill_and_power_up()
    {
        SwarmController.OnSwarmReceivedSkillDamage += (_, _, _) => Count("hits");
        CreateBots(7, AiStrength.Hard);

        string[] all = [.. Enum.GetNames<ActiveSkillType>(), .. Enum.GetNames<PowerUp.PowerUpType>(), "hits"];
        // Evaluated again each time it is read, so it shrinks while uses grows and serves both as
        // loop condition and as final result.
        var unused = all.Except(["None"]).Where(name => !uses.ContainsKey(name));

        // Stops as soon as everything has been used. The limit of 600 seconds only matters if
        // something never is.
        while (unused.Any() && Time.Now < 600)
            Play(10);

        TestContext.Current.TestOutputHelper!.WriteLine($"{Time.Now:F0} s: {string.Join(' ', uses)}");
        Assert.Empty(unused);
        Assert.Empty(problems);
    }

    [Theory]
    [MemberData(nameof(Missions))]
    public void Bots_play_for_the_goal_of_the_mission(LiveMissionType mission)
    {
        CreateBots(7, AiStrength.Medium);
        Play(12);
        // Collects everyone whose score was ever other than 0, so a bot that falls back to 0 still
        // counts as a scorer.
        var scorers = new HashSet<int>();
        LiveMissionController.Instance.TriggerLiveMission(mission);
        // in last man standing the beaten have -1
        LiveMissionScore.OnLiveMissionScoreChanged += scores =>
            scorers.UnionWith(scores.Where(static score => score.Value != 0).Select(static score => score.Key));
        // the first golden goat is drawn, not caught
        int wanted = mission == LiveMissionType.GoldenGoat ? 3 : 1;
        // Drops what was counted during the warm-up, so that the bombs below are those of the
        // mission alone.
        uses.Clear();
        float start = Time.Now;

        // Also ends when the mission does, in which case too few scorers fail the range below.
        while (scorers.Count < wanted && LiveMissionController.Instance.GetCurrentLiveMissionType() == mission)
            Play(1);

        Assert.InRange(scorers.Count, wanted, 7);
        // Allows each of the 7 bots one bomb at once and another every 5 seconds: after 10 seconds
        // at most 7 × 3 = 21.
        if (mission == LiveMissionType.MineMarathon)
            Assert.InRange(uses["Bomb"], 1, 7 * (1 + (Time.Now - start) / 5));
        Assert.Empty(problems);
    }

    [Fact]
    public void A_bot_is_never_without_cards_also_in_a_mission_that_has_no_set_of_its_own()
    {
        // Takes away the mission's own set, so that the bots have to fall back on something else.
        Balancing.Instance.LiveMissionAiSkillCardSets.RemoveAll(static set =>
            set.MissionType == LiveMissionType.KillerKing
        );
        CreateBots(7, AiStrength.VeryEasy);
        string cards = DescribeCards();
        for (int second = 0; second < 60; second++)
        {
            Play(1);
            // Checked every second, before, during and after the change, since a gap in the cards
            // could be brief.
            Assert.All(Bots, static bot => Assert.NotEmpty(bot.GetActiveSkills()));
            if (second != 15)
                continue;
            // The cards are noted right after the start, so the final comparison shows that bots
            // still exchange cards in the 44 seconds that follow.
            LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.KillerKing);
            cards = DescribeCards();
        }
        Assert.NotEqual(cards, DescribeCards());

        static string DescribeCards() =>
            string.Join(
                ' ',
                Bots.SelectMany(static bot => bot.GetActiveSkills()).Select(static skill => skill.GetSkillId())
            );
    }

    [Fact]
    public void A_bot_that_sees_a_giant_chooses_arrows()
    {
        arena.SpawnBotArmy(350, new Vector2(0, -10));
        var bot = arena.SpawnBotArmy(10, new Vector2(40, -40));
        bot.UpdateBotDifficulty(AiStrength.Easy);
        bot.SetAI(true);
        arena.Advance(1); // it looks around

        // Repeated, so that one lucky choice is not enough to pass.
        for (int i = 0; i < 8; i++)
        {
            bot.AiVision!.ChooseSkillCards(); // a bot has it
            arena.Advance();
            Assert.NotNull(bot.GetActiveSkill(ActiveSkillType.RangeAttack));
        }
    }

    [Fact]
    public void A_bot_near_a_giant_soon_takes_arrows_and_shoots_at_it_rather_than_at_a_nearer_enemy()
    {
        // An array of zeros, so that an army's strength makes no difference to its speed here.
        Balancing.Instance.SwarmSpeedDependingOnSwarmStrength = new int[Balancing.SwarmLevelCount];
        // The giant is about 53 away from the bot and the smaller enemy about 42, so choosing by
        // distance alone would pick the wrong one.
        var giant = arena.SpawnBotArmy(350, new Vector2(0, -5));
        arena.SpawnBotArmy(60, new Vector2(70, -70));
        // its other cards may meanwhile hit whom they reach
        Balancing.Instance.LiveMissionAiSkillCardSets.ForEach(static set =>
            set.AiSkillCardInfos.RemoveAll(static info => info.IsOffensive && info.Type != ActiveSkillType.RangeAttack)
        );
        var bot = arena.SpawnBotArmy(10, new Vector2(40, -40));
        bot.UpdateBotDifficulty(AiStrength.VeryHard);
        // The bot starts with a speed card and no arrows, so it has to change cards before it can
        // shoot.
        bot.InitSkill(SkillCardController.Instance.GetActiveSkillData(ActiveSkillType.Speed));
        List<SwarmGroupController> victims = [];
        SwarmController.OnSwarmReceivedSkillDamage += (_, victim, _) => victims.Add(victim);
        bot.SetAI(true);
        // Brings the next change of cards forward to one second, as the whole test is limited to
        // 40.
        bot.AiVision!.SetAiActionCooldown(AiVision.AiAction.ChangeSkillCard, 1); // a bot has it

        while (victims.Count == 0 && Time.Now < 40)
            arena.Advance();

        // The loop ends with the first step in which anybody is hit, so this judges the bot's
        // first shot.
        Assert.Equal([giant], victims);
    }

    [Fact]
    public void The_last_men_stop_fleeing_and_fight_it_out()
    {
        // two large armies of one level could not hurt each other
        Scenes.FindByName("FreeSoldiers")!.SetActive(false);
        CreateBots(2, AiStrength.Hard);
        // Makes the two armies clearly unequal, so that the fight can be decided.
        Bots[0].GetSwarms()[0].BoidCount = 200;
        // The bots stay passive for the first 50 seconds of the mission, so neither is beaten
        // before its last phase begins.
        Bots.ForEach(static bot => bot.SetAI(false));
        int winner = -1;
        LiveMissionController.OnLiveMissionFinished += (_, id) => winner = id;
        LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.LastManStanding);
        Play(50);
        Bots.ForEach(static bot => bot.SetAI(true));
        // Gives the bots time to leave the state they woke up in before their states are recorded.
        Play(2);

        var states = new HashSet<AiStates>();
        while (LiveMissionController.Instance.IsMissionRunning)
        {
            states.UnionWith(Bots.Select(static bot => bot.AiVision!.AiState)); // a bot has it
            Play(1);
        }

        // Exactly one state may have been seen: a single moment of fleeing would add a second
        // entry.
        Assert.Equal([AiStates.Attack], states);
        Assert.NotEqual(-1, winner);
    }

    [Fact]
    public void In_the_arrow_festival_a_bot_keeps_the_lent_card_and_uses_only_what_players_have()
    {
        CreateBots(7, AiStrength.Easy);
        Play(16);

        LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.ArrowFestival);
        // Cleared after the mission has started, so that skills used before it do not count.
        uses.Clear();
        Play(20);

        // Checks the very card by its ID, as any other arrow card would also satisfy the type.
        Assert.All(
            Bots,
            static bot => Assert.Equal(1012, bot.GetActiveSkill(ActiveSkillType.RangeAttack)?.GetSkillId())
        );
        Assert.Empty(uses.Keys.Except(["RangeAttack", "Split", "TerrorGoat"])); // a goat's cooldown starts late
        Assert.True(uses["RangeAttack"] >= 3);
    }

    [Fact]
    public void A_bot_that_carries_the_golden_goat_fires_no_arrows()
    {
        CreateBots(7, AiStrength.VeryHard);
        Play(12);
        // Without special sets for missions, nothing but the bot's own restraint keeps arrows from
        // being fired.
        Balancing.Instance.LiveMissionAiSkillCardSets.Clear();
        // Holds, for each shot, whether the shooter was carrying the goat at that moment.
        var shooters = new List<bool>();
        ActiveSkillRangeAttack.OnRangeAttackFired += (_, id, _, _) =>
            shooters.Add(SwarmsController.Instance.GetSwarmGroupByID(id)!.IsGoldenGoat);

        LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.GoldenGoat);
        for (int round = 0; round < 6; round++)
        {
            // Hands arrows to all bots again in every round, including whoever carries the goat by
            // now.
            Bots.ForEach(static bot => bot.RefreshSkillsForOtherPlayer(1010, 0));
            Play(5);
        }

        // Demands two things at once: somebody did shoot, and no shooter was the carrier. An empty
        // list would fail as well.
        Assert.Equal([false], shooters.Distinct());
    }

    [Theory]
    [InlineData(AiDirector.BalanceMode.Score, 100, 0, AiStrength.Hard)]
    [InlineData(AiDirector.BalanceMode.Score, 0, 299, AiStrength.Medium)] // shared by two bots
    [InlineData(AiDirector.BalanceMode.Score, 0, 300, AiStrength.Easy)]
    [InlineData(AiDirector.BalanceMode.Kills, 10, 0, AiStrength.Hard)]
    [InlineData(AiDirector.BalanceMode.Kills, 10, 1, AiStrength.Medium)]
    public void The_director_moves_all_bots_one_step_against_the_leading_side(
        AiDirector.BalanceMode mode,
        int human,
        int bots,
        AiStrength strength
    )
    {
        var (player, bot) = SetUpDirector(mode);

        // An amount of 0 still reports a hit without damage, but no kill.
        Score(player, bot, human);
        Score(bot, player, bots);
        // Gives the director half a minute and a little more to weigh the scores.
        arena.Advance(31);

        Assert.All(Bots, army => Assert.Equal(strength, army.AiVision!.BotDifficulty.Strength));
    }

    [Fact]
    public void A_cancelled_match_stops_the_director_and_clears_its_scores()
    {
        var (player, bot) = SetUpDirector(AiDirector.BalanceMode.Score);
        var director = Scenes.Find<AiDirector>()!;
        // One point short of the lead of 100 that would make the bots stronger.
        Score(player, bot, 99);
        Assert.True(director.IsTicking);

        Wiring.Raise<AiDirector>(typeof(GameController), nameof(GameController.OnCancelGame), false, false);
        Assert.False(director.IsTicking);
        // Had the 99 been kept, this point would complete the 100. The bots staying at medium
        // shows that the score was cleared or is no longer weighed.
        Score(player, bot, 1);
        arena.Advance(25);

        Assert.Equal(AiStrength.Medium, bot.AiVision!.BotDifficulty.Strength);
    }

    [Fact]
    public void A_bots_zones_are_those_of_its_level_when_it_was_switched_on()
    {
        var bot = arena.SpawnBotArmy(1, Vector2.Zero);
        bot.SetAI(true);
        var vision = bot.AiVision!;
        (double, double, double) Zones() =>
            (
                Math.Round(vision.GetVisibilityRange(), 2),
                Math.Round(vision.GetGroupRadius(), 2),
                Math.Round(vision.GetDangerDistance(), 2)
            );
        var zones = Zones();
        double radius = Balancing.Instance.SwarmRadius[0];
        // The sight of 56.67 is 170 / 3, which the formula below gives for a strength of 0: 60 −
        // 30 / 9. The danger distance is the mean of sight and radius.
        Assert.Equal((56.67, Math.Round(radius, 2), Math.Round((170 / 3.0 + radius) / 2, 2)), zones);

        // The army grows while its AI is on, and the zones must stay as they were until the AI is
        // switched off and on again.
        bot.GetSwarms()[0].AddBoidsFromMercenary(200, [Vector3.Zero], false, true);
        Assert.Equal(zones, Zones());
        bot.SetAI(false);
        bot.SetAI(true);

        // A strength of 4, for example, gives 60 + 3 × 30 / 9 = 70.
        Assert.Equal(60 + (bot.GetGroupStrength() - 1) * 30 / 9f, vision.GetVisibilityRange(), 0.01);
        // Makes sure that the army really rose by several levels, or the new range would prove
        // little.
        Assert.True(bot.GetGroupStrength() > 3);
    }

    /// <summary>
    /// Reports the amount both as one hit and as that many kills, so the same call serves the
    /// director in either mode. Only the director's handlers are called, and no soldier is harmed.
    /// </summary>
    private static void Score(SwarmGroupController army, SwarmGroupController victim, int amount)
    {
        Wiring.Raise<AiDirector>(
            typeof(SwarmController),
            nameof(SwarmController.OnSwarmReceivedSkillDamage),
            army,
            victim,
            amount
        );
        for (int i = 0; i < amount; i++)
            Wiring.Raise<AiDirector>(
                typeof(SwarmGroupController),
                nameof(SwarmGroupController.OnPlayerKilled),
                victim.GetGroupID(),
                army.GetGroupID(),
                false,
                default(SwarmController.HitByType)
            );
    }

    private static void CreateBots(int count, AiStrength strength)
    {
        // bots have heroes once the player has
        SkillCardController.Instance.GetHeroSkillDataById(2001).State = ActiveSkillData.SkillState.IsSeen;
        Balancing.Instance.IsNewHeroesEnabled = true;
        // Sizes grow by 8 from 10, so seven bots have 10 to 58 soldiers. The fourth argument
        // starts again at 100 after six bots.
        for (int i = 0; i < count; i++)
            UnitCreator.Instance.CreateBots(1, Vector3.Zero, 10 + 8 * i, 100 + i % 6, -1, -1, true);
        foreach (var bot in Bots)
            bot.UpdateBotDifficulty(strength);
    }

    /// <summary>
    /// Starts both bots at medium, leaving room for a step either way. The bots' score is shared
    /// between the two: 299 makes 149.5 each and stays below the deficit of 150, while 300 reaches
    /// it.
    /// </summary>
    private (SwarmGroupController Player, SwarmGroupController Bot) SetUpDirector(AiDirector.BalanceMode mode)
    {
        Balancing.Instance.AiBalanceMode = mode;
        Balancing.Instance.HumanTeamScoreLeadToBuffAi = 100;
        Balancing.Instance.HumanTeamScoreDeficitToNerfAi = 150;
        var player = TestArena.SpawnPlayerArmy(10, Vector2.Zero);
        arena.SpawnBotArmy(10, new Vector2(80, 0)).UpdateBotDifficulty(AiStrength.Medium);
        arena.SpawnBotArmy(10, new Vector2(-80, 0)).UpdateBotDifficulty(AiStrength.Medium);
        return (player, Bots[0]);
    }

    /// <summary>
    /// A name that has not been counted yet starts from 0.
    /// </summary>
    private void Count(string what) => uses[what] = uses.GetValueOrDefault(what) + 1;

    /// <summary>Counts a use whenever a bot's skill starts its cooldown.</summary>
    private void Play(int seconds)
    {
        // Five steps of 0.2 seconds make one second, so cooldowns are looked at often enough to
        // tell one use from the next.
        for (int step = 0; step < seconds * 5; step++)
        {
            arena.Advance(0.2);
            foreach (
                var skill in Bots.SelectMany(static bot => bot.GetActiveSkills().Append(bot.GetActiveHeroSkill()!))
            )
            {
                // A skill that is ready again is forgotten, so that its next cooldown counts as a
                // new use. Add returns false while the same cooldown goes on.
                if (skill.SkillState != ActiveSkillState.CoolDown)
                    coolingDown.Remove(skill);
                else if (coolingDown.Add(skill))
                    Count($"{skill.GetActiveSkillData().SkillType}");
            }
        }
    }
}
