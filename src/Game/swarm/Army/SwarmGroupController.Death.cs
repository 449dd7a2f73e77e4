/*
 * Death and respawn run in pairs: a method here decides and sends through networkSwarmGroup, and
 * the matching Request method makes the change on the client. RequestDeactivateSwarm removes one
 * swarm; when none is left, the master announces the army's death, and RequestDestroyOnMerge shows
 * it and scores it. On the owner's client deathSequence then leads to the killed-by screen or to
 * the bot's respawn. RequestRespawn ends that sequence, clears what is left of the old life and
 * adds one new swarm.
 */
namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

// The removal of swarms, the army's death with the last of them, and its respawn.
public sealed partial class SwarmGroupController
{
    private const ushort RespawnSoldiers = 10;
    private const float GoldenGoatCheckDelaySeconds = 1;

    private DeathSequence deathSequence;

    /// <summary>The army has died, and its killer is not shown yet.</summary>
    public bool IsInDeathSequence => deathSequence.IsRunning;
    private Vector3 lastSwarmPositon;

    /// <summary>Removes a swarm on all clients. Only the master's call is sent.</summary>
    public void DeactivateSwarm(
        SwarmController swarm,
        bool isSwarmMerge,
        HitByType hitByType,
        bool isLastManStandingRespawnKill
    )
    {
        if (view.IsMine)
            OnSwarmDeactivate?.Invoke(swarm);
        networkSwarmGroup.SendDeactivateSwarm(
            swarm.GetSwarmId(),
            isSwarmMerge,
            hitByType,
            isLastManStandingRespawnKill
        );
    }

    public void RequestDeactivateSwarm(
        int swarmId,
        bool isSwarmMerge,
        HitByType hitByType,
        bool isLastManStandingRespawnKill
    )
    {
        var lastPosition = Vector3.Zero;
        if (FindSwarm(swarmId) is { } swarm)
        {
            // Read before the swarm is deactivated and pooled, as the tombstone is placed here if
            // this was the last one.
            lastPosition = swarm.GetSwarmPosition();
            // A merge or a removal for a mission isn't a death, so it gets no effects.
            if (!isLastManStandingRespawnKill && !isSwarmMerge && swarm.IsVisible)
                DeathEffects.ShowSwarmDeath(swarm, hitByType);
            // Remembered before the deactivation; the hero is handed on only once this swarm has
            // left the list.
            bool hadHero = swarm.HasHero;
            swarm.DeactivateSwarm();
            AddSwarmToGroupPool(swarm);
            swarms.Remove(swarm);
            if (hadHero)
                TransferGroupHero();
            // Has to follow the removal, or the sum would still include this swarm.
            UpdateGroupBoidCount();
        }
        // The other clients stop here, so the army's death is announced once.
        if (!Multiplayer.Client.IsMaster || swarms.Count > 0)
            return;
        // the goat's explosion may kill, too
        int winnerId = SwarmsController.Instance.LastWinningSwarmGroup;
        // The winner is already held in a local, so a kill by the explosion doesn't change who is
        // credited with this death.
        if (GroupTerrorGoat is { IsTerrorGoatActive: true } goat)
            goat.ForceExplosion();
        networkSwarmGroup.SendDestroyOnMerge(winnerId, lastPosition, hitByType, isLastManStandingRespawnKill);
    }

    /// <summary>The army has lost its last swarm.</summary>
    public void RequestDestroyOnMerge(
        int winnerGroupId,
        Vector3 lastSwarmPosition,
        HitByType hitByType,
        bool isLastManStandingRespawnKill
    )
    {
        lastSwarmPositon = lastSwarmPosition;
        CancelAiming();
        // A removal for a live mission skips the kill message, score, tombstone and death
        // sequence; only the clean-up below is done.
        if (!isLastManStandingRespawnKill)
        {
            bool isWinner = winnerGroupId == Multiplayer.Client.LocalPlayer.Actor;
            // Group ids of players are actor numbers, so this tells whether the local player made
            // the kill. Killing oneself isn't shown as one.
            if (isWinner && winnerGroupId != groupID)
                ShowLocalKill();
            OnPlayerKilled?.Invoke(groupID, winnerGroupId, isPlayerGroup, hitByType);
            // Limits the scoring to the deciding client, so that one death isn't added several
            // times.
            if (networkSwarmGroup.IsDeciding)
                ScoreDeath(winnerGroupId);
            DeathEffects.PlaceTombstone(lastSwarmPosition, GroupColor, IsMine());
            SwarmsController.Instance.GetSwarmGroupByID(winnerGroupId)?.Cheer(alsoRunning: false);
            // The sequence runs on the owner's client alone, which keeps the screen and the
            // pending respawn in one place.
            if (view.IsMine)
                PlayDeathAnimation(groupID, winnerGroupId, lastSwarmPosition, isWinner, GroupColor);
        }
        if (view.IsMine)
            SwarmIndicatorController.Instance.OrNull()?.RemoveSwarmInidicator(groupID);
        hero.Hide();
        if (isLastManStandingRespawnKill)
            OnClearedForMission?.Invoke(groupID);
    }

    public void PlayDeathAnimation(
        int groupId,
        int winnerGroupId,
        Vector3 lastPosition,
        bool isWinner,
        Color killedColor
    ) => deathSequence.Start(winnerGroupId, lastPosition, isWinner);

    /// <summary>Removes all swarms for a live mission, without counting a death.</summary>
    public void DeactivateRespawnedSwarm()
    {
        DebugController.Log($"#### DeactivateRespawnedSwarm - id: {groupID} swarm count: {swarms.Count}");
        // Loops over a copy, because a removal can change the list during the loop.
        foreach (var swarm in swarms.ToArray())
            DeactivateSwarm(swarm, false, HitByType.None, true);
    }

    public void DelayedBotRespawn()
    {
        // Bots with an AiStrength above VeryHard don't come back this way. The others still depend
        // on the mission's rules, as the respawn isn't forced.
        if (AiStrength <= AiStrength.VeryHard)
            Respawn(!isPlayerGroup, false);
    }

    /// <summary>Respawns the army on all clients; during a mission without respawns only when forced.</summary>
    public void Respawn(bool isBot, bool forceRespawn)
    {
        if (!forceRespawn && !LiveMissionController.Instance.Rules.AllowsRespawn)
            return;
        // Only a forced respawn of a player uses the common layout; bots and ordinary respawns get
        // a position of their own.
        var position = Helpers.Vector3ToVector2(
            forceRespawn && !isBot
                ? EvaluateCommonSpawnPosition()
                : UnitCreator.Instance.EvaluateSpawnPosition(view.ViewId, isBot)
        );
        // Sets the id back to that of the hero's record before it is sent.
        if (hero.Record is { } record)
            hero.Id = record.Id;
        // The cast keeps the low eight bits, so only ids from 0 to 255 arrive unchanged.
        networkSwarmGroup.SendRespawn(position, 1, unchecked((byte)HeroId), isBot);
        IsStillTeleporting = false;
        CheckSpawnAsGoldenGoat();
    }

    /// <summary>A live mission's end brings all players back at once.</summary>
    private Vector3 EvaluateCommonSpawnPosition()
    {
        // Sorted, so that the same players give the same places on each client: with actors 7, 2
        // and 5, the army of 5 gets index 1 of 3.
        List<int> actors = [.. Multiplayer.Client.Room.Players.Select(static player => player.Actor).Order()];
        return UnitCreator.Instance.EvaluateCommonSpawnPosition(actors.IndexOf(groupID), actors.Count);
    }

    public void RequestRespawn(Vector2 position, byte legions, byte heroId, bool isBot)
    {
        // Comes first: for a player whose sequence is still running, this also gives the camera
        // focus back and registers the death.
        deathSequence.Cancel();
        currentSwarmState = SwarmState.Normal;
        CurrentActiveHeroEffectType = Enums.EffectType.None;
        SkillUses.Clear();
        // Swarms that are still there go back to the group's pool before the new one is added, so
        // the army starts with exactly one.
        foreach (var swarm in swarms.ToArray())
        {
            swarm.DeactivateSwarm();
            AddSwarmToGroupPool(swarm);
        }
        swarms.Clear();
        AddSwarm(
            new UnitValues
            {
                BoidCount = RespawnSoldiers,
                SwarmState = SwarmState.Spawn,
                SpawnPosition = position,
                PlayerType = isBot ? UnitValues.BotType : UnitValues.HumanType,
                HeroID = heroId,
                IsActive = true,
            },
            hasHero: true,
            respawn: true
        );
        if (view.IsMine)
            refreshFlag = !refreshFlag;
        // The bot's death sequence has switched its AI off; the master switches it on again.
        if (isBot && Multiplayer.Client.IsMaster)
            SetAiEnabled(true);
        // Repeats the check that Respawn makes right after sending, now that the new swarm exists.
        CallLater(nameof(CheckSpawnAsGoldenGoat), GoldenGoatCheckDelaySeconds);
    }

    /// <summary>Seconds of invincibility after a respawn; the tutorial shortens them.</summary>
    public int GetInvincibleTimeForRespawn()
    {
        float factor =
            !TutorialController.Instance.IsInTutorial ? 1
            : isPlayerGroup ? 0.5f
            : 0.1f;
        // A base of 10 seconds gives 5 for a player in the tutorial and 1 for a bot. Halves round
        // to the even number, so 2.5 becomes 2.
        return (int)MathF.Round(Balancing.Instance.TimeInInvincibleStateAtRespawn * factor);
    }

    private void ResumeBotRespawn()
    {
        // Without the tombstone's wait, but still with the bot's respawn delay.
        if (!IsAlive())
            deathSequence.ResumeBotRespawn();
    }

    private void ShowLocalKill()
    {
        if (GameState.Instance.IsBattleOrEndless)
            GameController.Instance.RegisterKill();
        GUIController.Instance.ShowKilledPlayer(GetPlayerName());
    }

    private void ScoreDeath(int winnerGroupId)
    {
        // Killing oneself earns no points or kill, but the death below still counts. A winner
        // whose army can't be found is passed over.
        if (winnerGroupId != groupID)
            SwarmsController
                .Instance.GetSwarmGroupByID(winnerGroupId)
                ?.AddToScoreboard(
                    Balancing.Instance.PointsPerKill,
                    1,
                    0,
                    LeaderboardController.PointIncreaseSource.EnemyKilled
                );
        AddToScoreboard(0, 0, 1, LeaderboardController.PointIncreaseSource.Mercenary);
    }

    /// <summary>Adds to the scoreboard row of the army's player or bot.</summary>
    internal void AddToScoreboard(int score, int kills, int deaths, LeaderboardController.PointIncreaseSource source)
    {
        var scoreboard = LeaderboardController.Instance;
        // Players are entered by their network user id, bots by name; for a bot the given source
        // is replaced by Mercenary.
        if (isPlayerGroup)
            scoreboard.AddScoreToPlayer(groupID, GetNetworkUserId(), score, kills, deaths, 0, source);
        else
            scoreboard.AddScoreToBot(
                groupID,
                GetPlayerName(),
                score,
                kills,
                deaths,
                0,
                LeaderboardController.PointIncreaseSource.Mercenary
            );
    }
}
