namespace Marchwyn.Network;

/// <summary>From the play button to the request for a room.</summary>
public sealed partial class NetworkController
{
    private const float LoadingScreenSeconds = 0.5f;

    public delegate void OnPrepareToConnectToRoomHandler();

    /// <summary>A match is about to be prepared: whoever keeps something of the last one forgets it.</summary>
    public static event OnPrepareToConnectToRoomHandler? OnPrepareToConnectToRoom;

    public delegate void OnArenaAssetsLoadedHandler();

    public static event OnArenaAssetsLoadedHandler? OnArenaAssetsLoaded;

    /// <summary>From the joined room to the end of the battle, or on the way back before the main screen is open.</summary>
    private bool IsInMatchOrReturning =>
        (Client.IsInRoom || wayBack is { IsDone: false })
        && (IsWaitingForMatch || MainUIController.Instance.CurrentGameScreen == GameScreen.Battle);

    /// <summary>Starts a match, with a friend's code or against whoever is there.</summary>
    public void StartBattle(string joinRoomCode)
    {
        if (IsInMatchOrReturning)
            return;
        if (!GameServer.IsReachable)
        {
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.ConnectionLost);
            return;
        }
        joinRoomCode = RoomCode.Clean(joinRoomCode);
        var tutorial = TutorialController.Instance;
        // a request that is ignored must not change the kind of the match that is being joined
        if (!isStillJoinOrCreateRoom)
            IsMatchAgainstFriends = joinRoomCode.Length > 0 && !tutorial.IsInTutorial;
        if (!IsMatchAgainstFriends && !tutorial.HasStartedMissionTutorial)
        {
            tutorial.TrackTutorialStepEnded(18, "showStartSpecialOffer", "SpecialOfferDialog");
            tutorial.TrackTutorialStepStarted(19, "startFirstMatch");
            tutorial.HasStartedMissionTutorial = true;
        }
        SetMap();
        JoinOrCreateRoomAndStartBattle(joinRoomCode);
    }

    /// <summary>The player's league decides where he fights.</summary>
    public void SetMap()
    {
        int stage = LeagueDataController.Instance.GetClampedPlayerStage();
        var scene = stage switch
        {
            <= 3 => PlayScene.Level_02_MagicForest,
            <= 6 => PlayScene.Level_01_VolcanoIsland,
            _ => PlayScene.Level_03_ThunderIsland,
        };
        CurrentPlayScene = ArenaStandIns.Resolve(scene);
        AtlasManager.Instance.SwitchLevelAtlas(stage);
    }

    public void JoinOrCreateRoomAndStartBattle(string joinRoomCode)
    {
        if (isStillJoinOrCreateRoom)
            return;
        isStillJoinOrCreateRoom = true;
        ForgetLastMatch();
        StartRoutine(PrepareToConnectToRoom(joinRoomCode));
    }

    public void StartJoinOrCreateRoomRoutine(string joinRoomCode) =>
        StartRoutine(JoinRandomRoomOrCreateNewRoom(joinRoomCode));

    /// <summary>The looks that the island has in the player's league, where it has any of its own.</summary>
    public IEnumerator<Wait> LoadArenaAssets()
    {
        string scene = $"ArenaAssets_{LeagueDataController.Instance.GetClampedPlayerStage()}";
        if (World.Current.Content.HasScene(scene))
            yield return Wait.For(Scenes.Load(scene));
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
        SetPlayMode();
        OnPrepareToConnectToRoom?.Invoke();
        yield return Wait.Seconds(LoadingScreenSeconds);
        // its own routines: a match that is given up meanwhile must not leave half an interface behind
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
