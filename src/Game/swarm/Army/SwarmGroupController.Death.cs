namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>How swarms, and with the last of them the army, leave the island.</summary>
public sealed partial class SwarmGroupController
{
    private DeathSequence deathSequence;
    private Vector3 lastSwarmPositon;

    /// <summary>Takes a swarm off the island, on all clients; only the master's word counts.</summary>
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
            lastPosition = swarm.GetSwarmPosition();
            if (!isLastManStandingRespawnKill && !isSwarmMerge && swarm.IsVisible)
                DeathEffects.ShowSwarmDeath(swarm, hitByType);
            bool hadHero = swarm.HasHero;
            swarm.DeactivateSwarm();
            AddSwarmToGroupPool(swarm);
            swarms.Remove(swarm);
            if (hadHero)
                TransferGroupHero();
            UpdateGroupBoidCount();
        }
        if (!Multiplayer.Client.IsMaster || swarms.Count > 0)
            return;
        if (GroupTerrorGoat is { IsTerrorGoatActive: true } goat)
            goat.ForceExplosion();
        networkSwarmGroup.SendDestroyOnMerge(
            SwarmsController.Instance.LastWinningSwarmGroup,
            lastPosition,
            hitByType,
            isLastManStandingRespawnKill
        );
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
        if (!isLastManStandingRespawnKill)
        {
            bool isWinner = winnerGroupId == Multiplayer.Client.LocalPlayer.Actor;
            if (isWinner)
                CelebrateKill();
            OnPlayerKilled?.Invoke(groupID, winnerGroupId, isPlayerGroup, hitByType);
            if (Multiplayer.Client.IsMaster)
                BookDeath(winnerGroupId);
            DeathEffects.PlaceTombstone(lastSwarmPosition, GroupColor, IsMine());
            foreach (var swarm in SwarmsController.Instance.GetSwarmGroupByID(winnerGroupId)?.GetSwarms() ?? [])
                swarm.Cheer();
            if (view.IsMine)
                PlayDeathAnimation(groupID, winnerGroupId, lastSwarmPosition, isWinner, GroupColor);
        }
        if (view.IsMine)
            SwarmIndicatorController.Instance.OrNull()?.RemoveSwarmInidicator(groupID);
        hero.Hide();
    }

    public void PlayDeathAnimation(
        int groupId,
        int winnerGroupId,
        Vector3 lastPosition,
        bool isWinner,
        Color killedColor
    ) => deathSequence.Start(winnerGroupId, lastPosition, isWinner);

    /// <summary>Clears the army off the island for a live mission: that is no defeat.</summary>
    public void DeactivateRespawnedSwarm()
    {
        DebugController.Log($"#### DeactivateRespawnedSwarm - id: {groupID} swarm count: {swarms.Count}");
        foreach (var swarm in swarms.ToArray())
            DeactivateSwarm(swarm, false, HitByType.None, true);
    }

    private void TakeOverDeadBot()
    {
        if (!IsAlive())
            deathSequence.ResumeBotRespawn();
    }

    private void CelebrateKill()
    {
        if (GameState.Instance.CurrentPlayMode is GameState.PlayMode.Battle or GameState.PlayMode.Endless)
            GameController.Instance.RegisterKill();
        GUIController.Instance.OrNull()?.ShowKilledPlayer(GetPlayerName());
    }

    private void BookDeath(int winnerGroupId)
    {
        if (winnerGroupId != groupID)
            SwarmsController
                .Instance.GetSwarmGroupByID(winnerGroupId)
                ?.Book(Balancing.Instance.PointsPerKill, 1, 0, LeaderboardController.PointIncreaseSource.EnemyKilled);
        Book(0, 0, 1, LeaderboardController.PointIncreaseSource.Mercenary);
    }

    /// <summary>Books to the army's player, or to its bot.</summary>
    private void Book(int score, int kills, int deaths, LeaderboardController.PointIncreaseSource source)
    {
        if (LeaderboardController.Instance.OrNull() is not { } scoreboard)
            return;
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

    /// <summary>Scores the soldiers that the army has gained.</summary>
    public void UpdateSwarmScore(int scoreToAdd, LeaderboardController.PointIncreaseSource source)
    {
        if (!LeaderboardController.Instance.Exists())
        {
            DebugController.Log("LeaderboardController is null");
            return;
        }
        if (!view.IsMine)
            return;
        if (isPlayerGroup)
            LeaderboardController.Instance.AddScoreToPlayer(groupID, GetNetworkUserId(), scoreToAdd, 0, 0, 0, source);
        else if (swarmGroupAiController is { } bot)
            LeaderboardController.Instance.AddScoreToBot(
                groupID,
                bot.BotPlayer,
                scoreToAdd,
                0,
                0,
                0,
                LeaderboardController.PointIncreaseSource.Mercenary
            );
    }
}
