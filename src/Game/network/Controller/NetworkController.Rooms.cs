namespace Marchwyn.Network;

/// <summary>Room entry: from the joined room to the match countdown.</summary>
public sealed partial class NetworkController
{
    private const float LevelPollSeconds = 0.1f;
    private const float FirstOrderSeconds = 1.5f;

    // the room was joined before its opening, and no master has sent "GameStarted" since
    private bool isSetUpPending;

    /// <summary>
    /// Runs once per room: the master loads the arena for all, and every client starts its countdown.
    /// </summary>
    public IEnumerator<Wait> JoinRoomAndLoadLevel()
    {
        var room = Client.Room;
        bool isCooldown = !LiveMissionController.Instance.IsMissionRunning;
        bool isTutorial = GameState.Instance.CurrentPlayMode == GameState.PlayMode.Tutorial;
        // if the master leaves before ordering an arena, its successor does it
        double end = Time.ExactNow + RoomTimeoutSeconds;
        // a friend who came at the same moment, and was first, has just ordered one
        double ownOrder = Time.ExactNow + (room.Players.Count > 1 ? FirstOrderSeconds : 0);
        while (IsStillInRoom(room) && !HasArena && (!Client.IsMaster || Time.ExactNow < ownOrder))
        {
            // one that is there, but brings nobody to an arena, keeps the role
            if (Time.ExactNow >= end + ClaimSeconds)
                LeaveIdleMaster();
            // replace a master that hangs
            else if (Time.ExactNow >= end)
                GetMasterClient();
            yield return Wait.Seconds(LevelPollSeconds);
        }
        if (!IsStillInRoom(room))
            yield break;
        if (HasArena && !isTutorial)
            JoinMatch();
        else
            yield return StartRoutine(SetUpMatchAsMaster(room, isCooldown, isTutorial));
        yield return StartRoutine(WaitForLevel(room));
        if (IsStillInRoom(room))
            EnterMatch(isCooldown);
    }

    public void UpdateCurrentPlayScene(string newScene)
    {
        if (Enum.TryParse(newScene, out PlayScene scene) && scene != PlayScene.SwarmPrototype_scene)
            CurrentPlayScene = scene;
        else
            DebugController.Log(newScene + " not defined!");
    }

    private void HandleRoomJoined()
    {
        IsActiveLeaveRoom = isSetUpPending = isTryToReconnect = false;
        NoteMatchEntry();
        if (!isStillJoinOrCreateRoom && !TutorialController.Instance.IsInTutorial)
            return;
        isStillJoinOrCreateRoom = false;
        RememberFriendsCode();
        isSetUpPending = !Client.Room.Properties.ContainsKey(GameController.RoomOpenKey);
        LiveMissionController.Instance.OnJoinedRoom();
        StartRoutine(JoinRoomAndLoadLevel());
    }

    private void RememberFriendsCode()
    {
        if (RequestedCode is not { } code)
            return;
        TypedCode = "";
        if (code == JoinRoomCode)
            return;
        LastFriendsCode = code;
        SaveController.RequestSave();
    }

    /// <summary>The tutorial's island is too small for a match, so a master who orders it has ordered none.</summary>
    private static bool HasArena => Arenas.LeagueArenas.Contains(Client.Level);

    private static bool IsStillInRoom(Room room) => Client.IsInRoom && Client.Room == room;

    private void JoinMatch()
    {
        UpdateCurrentPlayScene(Client.Level);
        AnalyticsController.Instance.BattleStartType = IsMatchAgainstFriends
            ? "friendsMatchJoined"
            : "leagueMatchJoined";
        if (IsMatchAgainstFriends)
            QuestController.Instance.CheckQuests(QuestType.Play, QuestTargetType.FriendsMatch, 1);
    }

    private IEnumerator<Wait> SetUpMatchAsMaster(Room room, bool isCooldown, bool isTutorial)
    {
        while (IsStillInRoom(room) && !BoidPool.Instance.Exists())
            yield return Wait.Seconds(LevelPollSeconds);
        if (!IsStillInRoom(room))
            yield break;
        if (!isTutorial)
            Client.LoadLevel(CurrentPlayScene.ToString());
        var properties = GetMatchProperties();
        properties[CooldownKey] = isCooldown;
        properties[StageKey] = LeagueDataController.Instance.GetClampedPlayerStage();
        if (Client.IsOffline)
            properties.Merge(GetCustomProperties());
        Client.SetRoomProperties(properties);
        AnalyticsController.Instance.BattleStartType = IsMatchAgainstFriends
            ? "friendsMatchCreated"
            : "leagueMatchCreated";

        if (TutorialController.Instance.CurrentTutorialStep < TutorialSteps.FirstRegularMatch)
            yield break;
        yield return StartRoutine(WaitForLevel(room));
        while (IsStillInRoom(room) && !UnitCreator.Instance.Exists())
            yield return Wait.Seconds(LevelPollSeconds);
        if (IsStillInRoom(room))
            FillRoomWithBots();
    }

    /// <summary>Until the load ends, the previous arena may still exist.</summary>
    private IEnumerator<Wait> WaitForLevel(Room room)
    {
        byte level = Client.LevelNumber;
        while (IsStillInRoom(room) && Client.IsLoadingLevel)
        {
            yield return Wait.NextFrame;
            // a master who orders one arena after the other brings nobody to any
            if (Client.LevelNumber != level && !Client.IsMaster)
                LeaveIdleMaster();
        }
    }

    /// <summary>Finishes the set-up of a room whose first master was lost before the round began.</summary>
    private void HandleMasterChanged(RoomPlayer master)
    {
        // without an arena the whole set-up is still to come, in JoinRoomAndLoadLevel
        if (!master.IsLocal || !HasArena || !UnitCreator.Instance.Exists() || !isSetUpPending)
            return;
        FillRoomWithBots();
        // otherwise it is sent at the end of this client's own countdown
        if (TimeController.Instance.IsGameRunning)
            SendGameStartedRpc();
    }

    private void FillRoomWithBots()
    {
        if (
            IsMatchAgainstFriends
            || SwarmsController.Instance.GetAllSwarmGroups().Exists(static army => !army.IsPlayerGroup())
        )
            return;
        UnitCreator.Instance.FillRoomWithBots();
        // filling freezes all armies for a round start that is already past
        if (GameController.Instance.IsRoundStarted)
            SwarmsController.Instance.FrezzeSwarms(false);
    }

    private void EnterMatch(bool isCooldown)
    {
        if (isCooldown)
            LiveMissionController.Instance.StartLiveMissionResultsTracking();
        int step = TutorialController.Instance.CurrentTutorialStep;
        if (step != TutorialSteps.SkillCardTutorial)
            LogoAnimationCanvas.Instance.StartLogoAnimationTimer();
        if (step < TutorialSteps.SkillCardTutorial)
            CameraController.Instance.Reset();
        SetPlayerPropertiesOnRoomJoined();
        UpdatePlayersInRoom(true);
    }
}
