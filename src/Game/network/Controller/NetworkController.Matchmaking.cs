namespace Marchwyn.Network;

/// <summary>Match preparation, from the play button to the join routine.</summary>
public sealed partial class NetworkController
{
    private const float LoadingScreenSeconds = 0.5f;

    public delegate void OnPrepareToConnectToRoomHandler();

    /// <summary>A match is about to be prepared; listeners reset their per-match state.</summary>
    public static event OnPrepareToConnectToRoomHandler? OnPrepareToConnectToRoom;

    public delegate void OnArenaAssetsLoadedHandler();

    public static event OnArenaAssetsLoadedHandler? OnArenaAssetsLoaded;

    /// <summary>True from joining a room to the end of its battle, and while returning to the main screen.</summary>
    private bool IsInMatchOrReturning => (Client.IsInRoom || returnRoutine is { IsDone: false }) && IsMatchScreenOpen;

    private static bool IsMatchScreenOpen =>
        IsWaitingForMatch || MainUIController.Instance is { CurrentGameScreen: GameScreen.Battle };

    /// <summary>Starts a friends' match with a code, or matchmaking with an empty one.</summary>
    public void StartBattle(string joinRoomCode)
    {
        if (IsInMatchOrReturning)
            return;
        if (!GameServer.IsReachable)
        {
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.ConnectionLost);
            return;
        }
        // bots are fought all the same, once the player knows why
        if (IsWrongVersion && !IsTutorialMatch && (joinRoomCode.Length > 0 || !wasToldOfVersion))
        {
            wasToldOfVersion = true;
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.ServerProblem);
            return;
        }
        // an invitation names a room of the lobby instead of a code
        if (!IsPublicRoom(joinRoomCode))
            joinRoomCode = RoomCode.Normalize(joinRoomCode);
        var tutorial = TutorialController.Instance;
        if (joinRoomCode.Length == 0 && !tutorial.HasStartedMissionTutorial)
        {
            tutorial.TrackTutorialStepEnded(18, "showStartSpecialOffer", "SpecialOfferDialog");
            tutorial.TrackTutorialStepStarted(19, "startFirstMatch");
            tutorial.HasStartedMissionTutorial = true;
        }
        SetMap();
        JoinOrCreateRoomAndStartBattle(joinRoomCode);
    }

    /// <summary>Selects the arena for the player's league.</summary>
    public void SetMap()
    {
        int stage = LeagueDataController.Instance.GetClampedPlayerStage();
        CurrentPlayScene = Arenas.ForStage(stage);
        AtlasManager.Instance.SwitchLevelAtlas(stage);
    }

    public void JoinOrCreateRoomAndStartBattle(string joinRoomCode)
    {
        if (isStillJoinOrCreateRoom)
            return;
        isStillJoinOrCreateRoom = true;
        CancelPendingMatchEnd();
        StartRoutine(PrepareToConnectToRoom(joinRoomCode));
    }

    public void StartJoinOrCreateRoomRoutine(string joinRoomCode) =>
        StartRoutine(JoinRandomRoomOrCreateNewRoom(joinRoomCode));

    /// <summary>Loads the league's arena decoration.</summary>
    public IEnumerator<Wait> LoadArenaAssets()
    {
        int stage = LeagueDataController.Instance.GetClampedPlayerStage();
        yield return Wait.For(Scenes.Load(Arenas.GetAssetScene(stage)));
    }

    public RoomListing? GetCurrentRoomInvitation() => InvitedToRoom;

    public void AcceptInvitation()
    {
        if (InvitedToRoom is { } room)
            StartBattle(room.Name);
        InvitedToRoom = null;
    }

    public void DeclineInvitation() => InvitedToRoom = null;

    private IEnumerator<Wait> PrepareToConnectToRoom(string joinRoomCode)
    {
        // an invitation can name a public room, and a lost match keeps its kind
        bool isPublic = joinRoomCode.Length == 0 || IsPublicRoom(joinRoomCode);
        if (!isTryToReconnect)
            RequestedCode = isPublic ? null : joinRoomCode;
        if (!IsTutorialMatch)
        {
            yield return StartRoutine(PrepareConnection());
            if (!Balancing.IsBalancingLoaded)
            {
                UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.ServerProblem);
                isStillJoinOrCreateRoom = false;
                yield break;
            }
        }
        World.Current.KeepsScreenOn = true;
        SetPlayMode();
        OnPrepareToConnectToRoom?.Invoke();
        yield return Wait.Seconds(LoadingScreenSeconds);
        // the HUD is there before the room, and would show how far the last match came
        LiveMissionController.Instance.ResetLiveMissionResults();
        // run on GUIController, so that aborting the entry cannot leave a half-loaded HUD
        yield return GUIController.Instance.StartRoutine(
            GUIController.Instance.LoadSceneAndInitScreen(SceneNames.GameUI, false)
        );
        yield return StartRoutine(LoadArenaAssets());
        OnArenaAssetsLoaded?.Invoke();
        StartJoinOrCreateRoomRoutine(joinRoomCode);
    }

    private IEnumerator<Wait> PrepareConnection()
    {
        MainUIController.Instance.SetWaitingSpinner(true, WaitingForType.None);
        try
        {
            if (!Balancing.IsBalancingLoaded)
                yield return StartRoutine(Balancing.Instance.LoadBalancingData(true));
            if (!Balancing.IsBalancingLoaded)
                yield break;
            // the server may have come back since the player went offline
            if (useOfflineMode)
                ConnectToNetwork(false);
            yield return StartRoutine(CheckConnection());
        }
        finally
        {
            MainUIController.Instance.SetWaitingSpinner(false, WaitingForType.None);
        }
    }

    private static void SetPlayMode() =>
        GameState.Instance.CurrentPlayMode =
            Balancing.Instance.IsEndless && !TutorialController.Instance.IsInTutorial
                ? GameState.PlayMode.Endless
                : GameState.PlayMode.Battle;
}
