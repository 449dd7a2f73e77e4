namespace Marchwyn.LiveMission;

using System.ComponentModel.DataAnnotations;

// The remote calls of all missions, late joiners, and the change of the master.
public sealed partial class LiveMissionController
{
    /// <summary>During a hand-over two masters may start one each.</summary>
    private const int MaxStarters = 2;

    private const float AnswerDelaySeconds = 0.1f;

    private NetworkView view;

    private static bool IsMasterOfRoom => Client is { IsInRoom: true, IsMaster: true };

    public void SendOnLiveMissionStarted(LiveMissionType type)
    {
        if (IsMasterOfRoom)
            view.Call(nameof(ReceiveOnLiveMissionStarted), CallTarget.All, type);
    }

    public void SendOnMissionFinished(int winnerId)
    {
        if (IsMasterOfRoom)
            view.Call(nameof(ReceiveOnMissionFinished), CallTarget.All, winnerId);
    }

    public void SendOnLiveMissionPlayerPickupEvent(LiveMissionType type, int playerId, int amount) =>
        view.Call(nameof(ReceiveOnLiveMissionPlayerPickupEvent), CallTarget.All, type, playerId, amount);

    public void SendOnLiveMissionCampRaceConquerEvent(LiveMissionType type, int playerId, int campViewId) =>
        view.Call(nameof(RequestOnLiveMissionCampRaceConquerEvent), CallTarget.All, type, playerId, campViewId);

    public void SendAnounceNewGoldenGoatPlayer(int playerId)
    {
        if (IsMasterOfRoom)
            view.Call(nameof(RequestAnounceNewGoldenGoatPlayer), CallTarget.All, playerId);
    }

    /// <summary>A player's army is reported by that player, a bot's by the master.</summary>
    private static bool MayReportFor(int armyId, in MessageInfo info)
    {
        var army = SwarmsController.Instance.OrNull()?.GetSwarmGroupByID(armyId);
        if (armyId == info.Sender.Actor || (info.IsFromMaster && army?.IsPlayerGroup() == false))
            return true;
        DebugController.LogWarning($"A mission score is ignored: {info.Sender} does not own the army {armyId}");
        return false;
    }

    // For a few seconds after a hand-over, the former master's decisions still arrive. Only the new master acts on
    // them: he repeats them to everybody, unless he has already decided himself. So all clients hear the same decisions
    // in the same order.

    [RemoteCall(From = Sender.Master)]
    private void ReceiveOnLiveMissionStarted(
        [DeniedValues((byte)LiveMissionType.None)] LiveMissionType type,
        MessageInfo info
    )
    {
        if (IsEndlessStart(info))
            return;
        if (info.Sender == Client.Room.Master)
            StartNewMission(type, info, null);
        else if (missionStarter is not { IsLocal: true })
            SendOnLiveMissionStarted(type);
    }

    [RemoteCall(From = Sender.Master)]
    private void ReceiveOnMissionFinished(int winnerId, MessageInfo info)
    {
        if (!IsMissionRunning)
            return;
        if (info.Sender == Client.Room.Master)
            FinishCurrentMission(winnerId, info.SentAt);
        else if (missionStarter == info.Sender)
            SendOnMissionFinished(winnerId);
    }

    [RemoteCall(From = Sender.Master)]
    private void ReceiveOnLiveMissionUpdate(LiveMissionType type, int points, byte[] state, MessageInfo info)
    {
        DebugController.Log(nameof(ReceiveOnLiveMissionUpdate));
        // a mission may have ended while this client was on its way in
        CatchUpWithFriends();
        if (type == GetCurrentLiveMissionType() && IsMissionRunning)
        {
            int end = CurrentLiveMission.EndTimeStamp;
            CurrentLiveMission.DeserializeLiveMission(state);
            // the running timer reads it; begun anew for each of many updates, it would never reach the end
            CurrentLiveMission.EndTimeStamp = GetEarlier(CurrentLiveMission.EndTimeStamp, end);
        }
        // only joiners hear of a pause; the others are told that the mission is over
        else if (IsEndlessStart(info) || (IsMissionRunning && type == LiveMissionType.None))
            return;
        else if (type == LiveMissionType.None)
            ResumePause(state);
        // a new master may not have heard yet of the finish that this client has just seen
        else if (IsMissionRunning || type != lastMissionType || liveMissionResults.Count == 0)
            StartNewMission(type, info, state);
    }

    /// <summary>Of a master who starts one mission after the other, or two who take turns, none would ever end.</summary>
    private bool IsEndlessStart(in MessageInfo info) =>
        IsMissionRunning && (starters.Contains(info.Sender) || starters.Count >= MaxStarters);

    [RemoteCall]
    private void ReceiveOnLiveMissionPlayerPickupEvent(
        LiveMissionType type,
        int playerId,
        int amount,
        MessageInfo info
    ) => TakeReport(type, playerId, amount, info);

    [RemoteCall]
    private void RequestOnLiveMissionCampRaceConquerEvent(
        LiveMissionType type,
        int playerId,
        int campViewId,
        MessageInfo info
    )
    {
        DebugController.Log(nameof(RequestOnLiveMissionCampRaceConquerEvent));
        TakeReport(type, playerId, campViewId, info);
    }

    [RemoteCall(From = Sender.Master)]
    private void RequestAnounceNewGoldenGoatPlayer(int playerId, MessageInfo info)
    {
        if (CurrentLiveMission is not LiveMissionGoldenGoat goat)
            return;
        // the previous master's late decision has reached the others too
        if (Client.IsMaster && !info.Sender.IsLocal)
        {
            // once for many: the server throws out who sends too much
            if (!IsCallPending(nameof(SendStateToOthers)))
                CallLater(nameof(SendStateToOthers), AnswerDelaySeconds);
        }
        else
            goat.NewGoldenGoatPlayerAnounced(playerId);
    }

    private void TakeReport(LiveMissionType type, int armyId, int value, in MessageInfo info)
    {
        if (type == GetCurrentLiveMissionType() && MayReportFor(armyId, info))
            CurrentLiveMission.TakeReport(armyId, value, info);
    }

    private void ResumePause(byte[] state)
    {
        // a joiner's own pause has just begun, so the master's ends no later
        bool isRunning = IsCheckNextMissionStartTimerRunning;
        int latest = isRunning ? nextMissionStartTime : GetPauseEnd(Client.Time);
        Install(LiveMissionType.None);
        CurrentLiveMission.DeserializeLiveMission(state);
        nextMissionStartTime = GetEarlier(CurrentLiveMission.EndTimeStamp, latest);
        // as above, a running timer goes on
        if (!isRunning && !NetworkController.Instance.IsWaitingForFriends)
            StartNewRoundTimer(false);
    }

    private object[] GetUpdateArguments() =>
        [
            GetCurrentLiveMissionType(),
            Balancing.Instance.LeaguePointsForMatchWin,
            CurrentLiveMission.SerializeLiveMission(),
        ];

    private void SendStateToOthers()
    {
        if (IsMasterOfRoom && IsMissionRunning)
            view.Call(nameof(ReceiveOnLiveMissionUpdate), CallTarget.Others, GetUpdateArguments());
    }

    private void OnNetworkPlayerConnected(RoomPlayer player)
    {
        if (!IsMasterOfRoom || !(IsMissionRunning || IsCheckNextMissionStartTimerRunning))
            return;
        if (!IsMissionRunning)
        {
            Install(LiveMissionType.None);
            CurrentLiveMission.EndTimeStamp = nextMissionStartTime;
        }
        view.Call(nameof(ReceiveOnLiveMissionUpdate), player, GetUpdateArguments());
    }

    private void OnMasterClientSwitched(RoomPlayer master)
    {
        if (!IsMissionRunning)
            missionStarter = null;
        if (NetworkController.Instance.IsWaitingForFriends)
            return;
        FriendsMissionCount.Share(CurrentLiveMissionIndex.Value);
        if (IsMissionRunning && master.IsLocal)
        {
            // players who joined while the previous master was unresponsive have no state yet
            SendStateToOthers();
            CurrentLiveMission.TakeOver();
            if (IsMissionRunning)
                StartTimer();
        }
        // a pause that ran out under a silent master begins again, on the guests' clocks too
        else if (isInMatch && !IsMissionRunning && !IsCheckNextMissionStartTimerRunning)
            StartNewRoundTimer(true);
    }
}
