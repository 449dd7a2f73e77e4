namespace Marchwyn.SwarmLogic;

/// <summary>Fills a match with bots, one by one, and lets them go when players want their places.</summary>
public sealed partial class SwarmSpawnController : Component
{
    private const float SecondsToInit = 2;
    private const float LeastSecondsBetweenBots = 2;
    private const float MostSecondsBetweenBots = 5;
    private const int AnyBot = -1;

    public delegate void OnBotKickedForHumanPlayerHandler(int playerId);

    public static event OnBotKickedForHumanPlayerHandler? OnBotKickedForHumanPlayer;

    private bool spawnNewSwarms;
    private float time;
    private float spawnOffsetOpponent;

    public static SwarmSpawnController Instance { get; private set; }

    public bool SpawnBots { get; set; }

    private static bool IsRoomOver =>
        CountBots() + Multiplayer.Client.Room.Players.Count > NetworkController.Instance.GetMaxPlayerInRoom();

    public int GetNumberOfBots() => CountBots();

    /// <summary>Makes room for a player. The bot of this army goes; -1: any, if the room is too full.</summary>
    public void CheckToKickBotForHumanPlayer(int groupId)
    {
        if (!Multiplayer.Client.IsMaster || (groupId < 1 && !IsRoomOver) || FindBotToKick(groupId) is not { } army)
            return;
        int id = army.GetGroupID();
        LeaderboardController.Instance.RemoveBot(army.GetPlayerName());
        army.NetworkDestroySwarms();
        Multiplayer.Destroy(army.Object);
        DebugController.Log($"Kicked bot with GroupId {id} for joined human player!");
        OnBotKickedForHumanPlayer?.Invoke(id);
    }

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        CallLater(nameof(Init), SecondsToInit);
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
        // friends wait among themselves until their host begins
        if (NetworkController.Instance.IsJoinByRoomCode && !GameController.Instance.IsRoundStarted)
            return;
        time += Time.Step;
        if (time <= spawnOffsetOpponent)
            return;
        spawnOffsetOpponent = time + RandomNumbers.Shared.Range(LeastSecondsBetweenBots, MostSecondsBetweenBots);
        if (
            SpawnBots
            && Multiplayer.Client.IsInRoom
            && CountBots() + Multiplayer.Client.Room.Players.Count < NetworkController.Instance.GetMaxPlayerInRoom()
        )
            UnitCreator.Instance.CreateBots(1, Vector3.Zero, 0, 0, -1, -1, true);
    }

    private void Init()
    {
        spawnOffsetOpponent = 0;
        spawnNewSwarms = Scenes.FindAllByTag("SpawnPoint").Count > 0;
    }

    private void HandleOnUpdatePlayersInRoom(IReadOnlyList<RoomPlayer> players)
    {
        if (Multiplayer.Client.IsInRoom)
            CheckToKickBotForHumanPlayer(AnyBot);
    }

    /// <summary>Makes room for the players who joined while the last master no longer reacted.</summary>
    private void HandleMasterChanged(RoomPlayer master)
    {
        for (int bots = CountBots(); bots > 0; bots--)
            CheckToKickBotForHumanPlayer(AnyBot);
    }

    /// <summary>Those that this client looks after.</summary>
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

    /// <summary>The one who came last, unless a certain one is meant.</summary>
    private static SwarmGroupController? FindBotToKick(int groupId)
    {
        var bots = SwarmsController.Instance.GetAllSwarmGroups().FindAll(IsOwnBot);
        return bots.Find(army => army.GetGroupID() == groupId)
            ?? bots.MaxBy(static army => army.Object.Need<NetworkView>().ViewId);
    }

    private static bool IsOwnBot(SwarmGroupController army) =>
        army.Exists() && !army.IsPlayerGroup() && army.Get<NetworkView>() is { IsMine: true };
}
