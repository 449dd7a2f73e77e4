/*
 * Collects points for the human and the bot side from fights, skill damage or kills, depending on
 * the balance mode. The first event that counts starts a repeated tick on the master, which
 * compares the lead with a threshold and shifts the difficulty of every bot that has an AiVision.
 * A shift clears both scores, so the next one needs a new lead. A finished round, a cancelled game
 * or the loss of the master role stops the ticks.
 */
namespace Marchwyn.AI;

/// <summary>
/// Makes all bots one step stronger when the players lead, and weaker when they trail. Every client keeps the scores,
/// so that a new master can go on; only the master acts on them.
/// </summary>
public sealed class AiDirector : Component
{
    public enum BalanceMode
    {
        /// <summary>Damage dealt, per army of each side.</summary>
        Score,
        Kills,
    }

    /// <summary>
    /// Unsigned, so the smaller must be subtracted from the larger; the other way round would wrap
    /// to a huge lead.
    /// </summary>
    private uint humanScores;
    private uint botScores;

    public bool IsTicking { get; private set; }

    private static bool CountsKills => Balancing.Instance.AiBalanceMode == BalanceMode.Kills;

    /// <summary>
    /// Adds the point without looking at the balance mode; HandleOnPlayerKilled makes that check
    /// before it calls.
    /// </summary>
    public void ScoreKill(bool killerWasHuman) => AddScore(killerWasHuman, 1);

    protected override void Enabled()
    {
        LeaderboardController.OnRoundFinished += HandleOnRoundFinished;
        GameController.OnCancelGame += HandleOnCancelGame;
        SwarmGroupController.OnSwarmWonFight += HandleOnSwarmWonFight;
        SwarmController.OnSwarmReceivedSkillDamage += HandleOnSwarmReceivedSkillDamage;
        SwarmGroupController.OnPlayerKilled += HandleOnPlayerKilled;
        Multiplayer.Client.MasterChanged += HandleMasterChanged;
    }

    protected override void Disabled()
    {
        LeaderboardController.OnRoundFinished -= HandleOnRoundFinished;
        GameController.OnCancelGame -= HandleOnCancelGame;
        SwarmGroupController.OnSwarmWonFight -= HandleOnSwarmWonFight;
        SwarmController.OnSwarmReceivedSkillDamage -= HandleOnSwarmReceivedSkillDamage;
        SwarmGroupController.OnPlayerKilled -= HandleOnPlayerKilled;
        Multiplayer.Client.MasterChanged -= HandleMasterChanged;
    }

    private static int CountArmies(bool areHuman)
    {
        int count = 0;
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
        {
            if (army.IsPlayerGroup() == areHuman)
                count++;
        }
        return count;
    }

    private static void Log(string text)
    {
        if (AiController.Instance.IsDebug)
            DebugController.Log($" ### AiDirector: {text}");
    }

    private void StartTickingOnMaster()
    {
        // Called on every scoring event, so the guard keeps a second repeating call from being set
        // up.
        if (IsTicking || !Multiplayer.Client.IsMaster)
            return;
        IsTicking = true;
        var balancing = Balancing.Instance;
        // The tick is called by name, and StopTicking must cancel it by that same name.
        CallRepeatedly(nameof(TickAiDirector), balancing.AiDirectorFirstTickDelay, balancing.AiDirectorTickInSeconds);
        Log("Start Ticking ### ");
    }

    /// <summary>
    /// Leaves the scores alone, so a client that loses the master role still has them if it becomes
    /// master again.
    /// </summary>
    private void StopTicking()
    {
        Log("Stop Ticking ### ");
        CancelCalls(nameof(TickAiDirector));
        IsTicking = false;
    }

    private void TickAiDirector()
    {
        var balancing = Balancing.Instance;
        if (!balancing.UseDynamicAiDifficulty || TutorialController.Instance.IsInTutorial)
            return;
        // With no bots there is nothing to adjust; the scores stay and go on growing.
        if (CountArmies(areHuman: false) == 0)
        {
            Log("Tick | No Bots ### ");
            return;
        }
        // A tie counts as a human lead of 0, which changes nothing as long as the threshold is
        // above 0.
        bool humansLead = humanScores >= botScores;
        uint lead = humansLead ? humanScores - botScores : botScores - humanScores;
        // Strengthening and weakening have thresholds of their own, and kills and damage differ in
        // scale, hence four values.
        int threshold = (humansLead, CountsKills) switch
        {
            (true, true) => balancing.HumanTeamKillLeadToBuffAi,
            (true, false) => balancing.HumanTeamScoreLeadToBuffAi,
            (false, true) => balancing.HumanTeamKillDeficitToNerfAi,
            (false, false) => balancing.HumanTeamScoreDeficitToNerfAi,
        };
        string outcome =
            lead < threshold ? "no AiStrength changed"
            : humansLead ? "increasing AiStrength now"
            : "lowering AiStrength now";
        // Log makes the same check, but only after its text has been built; this one spares that
        // work on each tick.
        if (AiController.Instance.IsDebug)
            Log($"Tick | {(humansLead ? "Human" : "Bot")} leading with {lead}/{threshold}, {outcome}! ###");
        if (lead >= threshold)
            AdjustAiDifficulty(humansLead);
    }

    private void AdjustAiDifficulty(bool increase)
    {
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
        {
            if (!army.IsPlayerGroup())
                army.AiVision.OrNull()?.BalanceAiDifficulty(increase);
        }
        // Without this the same lead would shift the bots again on the next tick.
        humanScores = botScores = 0;
    }

    private void AddScore(bool isHuman, int score)
    {
        if (isHuman)
            humanScores += (uint)score;
        else
            botScores += (uint)score;
    }

    private void ScoreDamage(bool isHuman, int damage)
    {
        // In kill mode damage neither scores nor starts the ticks.
        if (CountsKills || damage < 1)
            return;
        StartTickingOnMaster();
        // Dividing by the side's armies keeps the larger side from leading by numbers alone: 100
        // damage with 3 armies adds 33, the rest being dropped. The pattern also rules out a
        // division by zero when the side has no army left.
        if (CountArmies(isHuman) is > 0 and int armies)
            AddScore(isHuman, damage / armies);
    }

    private void HandleOnSwarmWonFight(SwarmController? winnerSwarm, int damageDealed)
    {
        // A fight may end without a winner, or with one that no longer exists; its damage then
        // counts for nobody.
        if (winnerSwarm.Exists())
            ScoreDamage(winnerSwarm.IsPlayerSwarm(), damageDealed);
    }

    private void HandleOnSwarmReceivedSkillDamage(
        SwarmGroupController? attacker,
        SwarmGroupController victim,
        int damage
    )
    {
        // The points go to the attacker's side; the victim's side plays no part.
        if (attacker.Exists())
            ScoreDamage(attacker.IsPlayerGroup(), damage);
    }

    private void HandleOnPlayerKilled(
        int victimId,
        int killerId,
        bool victimWasPlayer,
        SwarmController.HitByType hitByType
    )
    {
        if (!CountsKills)
            return;
        StartTickingOnMaster();
        // A killer whose army can't be found scores nothing, though the ticks have started by
        // then.
        if (SwarmsController.Instance.GetSwarmGroupByID(killerId) is { } killer)
            ScoreKill(killer.IsPlayerGroup());
    }

    /// <summary>
    /// Ends the ticks but keeps the scores, which only a cancel or a shift of difficulty clears.
    /// </summary>
    private void HandleOnRoundFinished(RoomPlayer winner) => StopTicking();

    /// <summary>A match of live missions ends with a cancel, never with a finished round.</summary>
    private void HandleOnCancelGame(bool forceCancel, bool skipWaitingTime)
    {
        StopTicking();
        humanScores = botScores = 0;
    }

    /// <summary>
    /// The new master goes on with the scores it has kept and waits the first delay again. If it
    /// was ticking already, the start does nothing.
    /// </summary>
    private void HandleMasterChanged(RoomPlayer master)
    {
        if (Multiplayer.Client.IsMaster)
            StartTickingOnMaster();
        else
            StopTicking();
    }
}
