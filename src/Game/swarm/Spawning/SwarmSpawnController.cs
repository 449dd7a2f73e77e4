namespace Marchwyn.SwarmLogic;

/// <summary>Fills a match with bots, one by one, and removes them when players need their seats.</summary>
public sealed class SwarmSpawnController : Component
{
    private const float InitDelaySeconds = 2;
    private const float HandoverDelaySeconds = 0.5f;
    private const float MinSpawnIntervalSeconds = 2;
    private const float MaxSpawnIntervalSeconds = 5;
    private const int AnyBot = -1;

    // the free soldiers of the first match: their number, and the margin between their area and the border
    private const int FreeSoldierCount = 30;
    private const int TutorialMargin = 40;
    private const int Margin = 30;

    public delegate void OnBotKickedForHumanPlayerHandler(int playerId);

    public static event OnBotKickedForHumanPlayerHandler? OnBotKickedForHumanPlayer;

    private bool spawnNewSwarms;
    private float time;
    private float spawnOffsetOpponent;

    public static SwarmSpawnController Instance { get; private set; }

    public bool SpawnBots { get; set; }

    private static bool IsRoomOverCapacity =>
        CountBots() + Multiplayer.Client.Room.Players.Count > NetworkController.Instance.GetMaxPlayerInRoom();

    [PublicAPI]
    public int GetNumberOfBots() => CountBots();

    /// <summary>
    /// Removes the bot with this army id for a player; with -1 any bot, if the room is over capacity.
    /// </summary>
    public void CheckToKickBotForHumanPlayer(int groupId)
    {
        if (
            !Multiplayer.Client.IsMaster
            || (groupId < 1 && !IsRoomOverCapacity)
            || FindBotToKick(groupId) is not { } army
        )
            return;
        int id = army.GetGroupID();
        LeaderboardController.Instance.RemoveBot(army.GetPlayerName());
        army.NetworkDestroySwarms();
        Multiplayer.Destroy(army.Object);
        DebugController.Log($"Kicked bot with GroupId {id} for joined human player!");
        OnBotKickedForHumanPlayer?.Invoke(id);
    }

    /// <summary>Adds one bot.</summary>
    public void InitSwarm() => UnitCreator.Instance.CreateBots(1, Vector3.Zero, 0, 0, -1, -1, true);

    /// <summary>Scatters free soldiers for the first match, at the same positions in every run.</summary>
    public void SpawnTutorialBoids() => StartRoutine(SpawnTutorialFreeBoids());

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        CallLater(nameof(Init), InitDelaySeconds);
        NetworkController.OnUpdatePlayersInRoom += HandleOnUpdatePlayersInRoom;
        Multiplayer.Client.MasterChanged += HandleMasterChanged;
        ZurazUIDialog.OnTutorialDialogOpened += HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
    }

    protected override void Disabled()
    {
        NetworkController.OnUpdatePlayersInRoom -= HandleOnUpdatePlayersInRoom;
        Multiplayer.Client.MasterChanged -= HandleMasterChanged;
        ZurazUIDialog.OnTutorialDialogOpened -= HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
    }

    protected override void FixedStep()
    {
        if (!spawnNewSwarms || !Multiplayer.Client.IsMaster)
            return;
        // a friends' room gets no bots before its round has started
        if (NetworkController.Instance.IsWaitingForFriends)
            return;
        time += Time.Step;
        if (time <= spawnOffsetOpponent)
            return;
        spawnOffsetOpponent = time + RandomNumbers.Shared.Range(MinSpawnIntervalSeconds, MaxSpawnIntervalSeconds);
        if (
            SpawnBots
            && Multiplayer.Client.IsInRoom
            && CountBots() + Multiplayer.Client.Room.Players.Count < NetworkController.Instance.GetMaxPlayerInRoom()
        )
            InitSwarm();
    }

    private void Init()
    {
        spawnOffsetOpponent = 0;
        spawnNewSwarms = Scenes.FindAllByTag(UnitCreator.SpawnPointTag).Count > 0;
    }

    private void HandleOnUpdatePlayersInRoom(IReadOnlyList<RoomPlayer> players)
    {
        if (Multiplayer.Client.IsInRoom)
            CheckToKickBotForHumanPlayer(AnyBot);
    }

    // deferred: the bots have not yet handled this event, and a master who has left is still in the player list
    private void HandleMasterChanged(RoomPlayer master) => CallLater(nameof(KickSurplusBots), HandoverDelaySeconds);

    /// <summary>Frees seats for players who joined while the previous master was unresponsive.</summary>
    private void KickSurplusBots()
    {
        for (int bots = CountBots(); bots > 0; bots--)
            CheckToKickBotForHumanPlayer(AnyBot);
    }

    /// <summary>Counts the bots that this client owns.</summary>
    private static int CountBots()
    {
        int bots = 0;
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
        {
            if (IsOwnBot(army))
                bots++;
        }
        return bots;
    }

    /// <summary>The bot with this army id, or else the newest one.</summary>
    private static SwarmGroupController? FindBotToKick(int groupId)
    {
        var bots = SwarmsController.Instance.GetAllSwarmGroups().FindAll(IsOwnBot);
        return bots.Find(army => army.GetGroupID() == groupId)
            ?? bots.MaxBy(static army => army.Object.GetRequired<NetworkView>().ViewId);
    }

    internal static bool IsOwnBot(SwarmGroupController army) =>
        army.Exists() && !army.IsPlayerGroup() && army.Get<NetworkView>() is { IsMine: true };

    private static IEnumerator<Wait> SpawnTutorialFreeBoids()
    {
        int margin = TutorialController.Instance.IsInTutorial ? TutorialMargin : Margin;
        var area = EnvironmentController.Instance.GetEnvironmentDimension() - new Vector2(margin);
        var rnd = new Random(1);
        yield return Wait.NextFrame;

        // x and z share one range, from half the width to half the depth
        int from = -((int)area.X / 2),
            to = (int)area.Y / 2;
        for (int i = 0; i < FreeSoldierCount; i++)
        {
            int x = rnd.Next(from, to);
            UnitCreator.Instance.CreateFreeBoid(new Vector3(x, 0, rnd.Next(from, to)));
            yield return Wait.NextFrame;
        }
    }

    private void HandleOnTutorialDialogOpened(int dialogIndex)
    {
        if (dialogIndex is TutorialDialogs.MissionWon or TutorialDialogs.MissionLost)
            spawnNewSwarms = false;
    }

    private void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        if (dialogIndex == TutorialDialogs.MatchGoesOn)
            spawnNewSwarms = true;
    }
}
