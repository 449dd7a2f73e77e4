namespace Marchwyn.LiveMission;

/// <summary>A destroyed army stays out and its player watches the others; the last army alive wins.</summary>
public sealed class LiveMissionLastManStanding : LiveMission
{
    public const int InScore = 0;
    public const int OutScore = -1;

    private bool isPlayerDead;
    private SwarmGroupController? followThisSwarm;

    /// <summary>The local player is out and past the killed-by screen.</summary>
    public bool IsSpectating { get; private set; }

    public override bool AllowsRespawn => false;

    protected override int LateArmyScore => OutScore;

    private static SwarmGroupController? LocalArmy => SwarmGroupController.Instance.OrNull();

    /// <summary>The armies that are still standing.</summary>
    public override string GetProgressText() =>
        $"{LiveMissionScore.GetIds().Count(IsIn)}/{Balancing.Instance.MaxPlayersPerRoomCount}";

    /// <summary>A beaten player only watches; an army that came back just before the start takes part.</summary>
    public override bool AllowsSkillsOf(SwarmGroupController? army) => army?.IsAlive() == true;

    public override void StartLiveMission(bool setEndTime)
    {
        SwarmGroupController.OnPlayerKilled += HandleOnPlayerKilled;
        SwarmGroupController.OnClearedForMission += HandleOnClearedForMission;
        LogoAnimationCanvas.OnMatchCountdownEnded += HandleOnMatchCountdownEnded;
        NetworkController.OnUpdatePlayersInRoom += HandleOnUpdatePlayersInRoom;
        LiveMissionController.OnLiveMissionTimerTicked += HandleOnLiveMissionTimerTicked;
        base.StartLiveMission(setEndTime);
        isPlayerDead = LocalArmy?.IsAlive() != true;
        if (!setEndTime)
            return;
        foreach (var army in Armies)
            LiveMissionScore.InitScore(army.GetGroupID(), army.IsAlive() ? InScore : OutScore);
    }

    public override void Evaluate()
    {
        int[] standing = Array.FindAll(LiveMissionScore.GetIds(), IsIn);
        if (standing.Length <= Balancing.Instance.LiveMissionLastManStandingScannerGroupCount)
            SwarmIndicatorController.Instance.OrNull()?.ShowAllIndicators(true);
        if (standing is [int winner])
            FinishMission(winner);
    }

    public override void Destroy()
    {
        base.Destroy();
        SwarmGroupController.OnPlayerKilled -= HandleOnPlayerKilled;
        SwarmGroupController.OnClearedForMission -= HandleOnClearedForMission;
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
        NetworkController.OnUpdatePlayersInRoom -= HandleOnUpdatePlayersInRoom;
        LiveMissionController.OnLiveMissionTimerTicked -= HandleOnLiveMissionTimerTicked;
        if (!IsFinished)
            return;
        GuiGame.Instance.OrNull()?.SetLiveMissionLastManStandingActive(false);
        SwarmIndicatorController.Instance.OrNull()?.ShowAllIndicators(false);
        Controller.StartRoutine(BringArmiesBack(isPlayerDead));
    }

    /// <summary>Waits for the frame's end, because the mission ends in the middle of its last victim's death.</summary>
    private static IEnumerator<Wait> BringArmiesBack(bool wasPlayerOut)
    {
        yield return Wait.EndOfFrame;
        if (!Multiplayer.Client.IsInRoom)
            yield break;
        foreach (var bot in Armies.Where(static army => !army.IsPlayerGroup() && army.IsOwner()))
            bot.Respawn(true, true);
        if (LocalArmy is not { } own)
            yield break;
        bool isDead = !own.IsAlive();
        // the other clients refuse a living army's respawn
        if (isDead)
            own.Respawn(false, true);
        CameraController.Instance.FollowSwarm(own, false);
        if (isDead || wasPlayerOut)
            GUIController.Instance.ShowGameUIAfterForcedRespawn();
    }

    private bool IsIn(int armyId) => LiveMissionScore.GetCurrentScore().GetValueOrDefault(armyId, OutScore) >= InScore;

    /// <summary>Follows this army, or another if it is not alive.</summary>
    private void Follow(SwarmGroupController? army)
    {
        followThisSwarm = CanBeWatched(army) ? army : Armies.LastOrDefault(CanBeWatched) ?? followThisSwarm;
        if (followThisSwarm.Exists() && CameraController.Instance.FollowSwarmTarget != followThisSwarm)
            CameraController.Instance.FollowSwarm(followThisSwarm, false);
    }

    private static bool CanBeWatched(SwarmGroupController? army) => army.Exists() && army.IsAlive() && !army.IsMine();

    private void Spectate()
    {
        isPlayerDead = IsSpectating = true;
        Follow(followThisSwarm);
        GuiGame.Instance.OrNull()?.SetLiveMissionLastManStandingActive(true);
    }

    private void HandleOnPlayerKilled(
        int victimId,
        int killerId,
        bool victimWasPlayer,
        SwarmController.HitByType hitByType
    )
    {
        LiveMissionScore.InitScore(victimId, OutScore);
        isPlayerDead |= victimId == LocalActor;
        // until he watches, the camera belongs to the player's death sequence
        if (IsSpectating)
            Follow(FindArmy(killerId));
        else if (isPlayerDead)
            followThisSwarm = FindArmy(killerId);
        Evaluate();
    }

    private void HandleOnClearedForMission(int armyId)
    {
        LiveMissionScore.InitScore(armyId, OutScore);
        if (armyId == LocalActor)
            Spectate();
        Evaluate();
    }

    private void HandleOnMatchCountdownEnded(bool afterRespawn)
    {
        // an army that came back just before the start takes part
        if (LocalArmy?.IsAlive() != true || !IsIn(LocalActor))
            Spectate();
    }

    private void HandleOnUpdatePlayersInRoom(IReadOnlyList<RoomPlayer> players)
    {
        // a joiner's armies are all empty until the master's states have arrived
        if (!Multiplayer.Client.IsMaster)
            return;
        int[] humans = GetHumanArmyIds(players);
        foreach (int id in humans.Where(id => !IsIn(id) || FindArmy(id)?.IsAlive() == false))
            LiveMissionScore.InitScore(id, OutScore);
        foreach (int id in LiveMissionScore.GetIds().Except(humans))
        {
            if (FindArmy(id)?.IsPlayerGroup() != false)
                LiveMissionScore.Remove(id);
        }
        Evaluate();
    }

    private void HandleOnLiveMissionTimerTicked(TimeSpan timeSpan, bool cooldown)
    {
        // the watched army may have left the match, and the HUD may have been loaded or shown since
        if (IsSpectating)
        {
            followThisSwarm = CameraController.Instance.FollowSwarmTarget;
            Spectate();
        }
        if (!Multiplayer.Client.IsMaster)
            return;
        // a guest's respawn can cross the mission's start on the network
        foreach (var army in Armies.Where(army => army.IsAlive() && !IsIn(army.GetGroupID())))
            army.DeactivateRespawnedSwarm();
    }
}
