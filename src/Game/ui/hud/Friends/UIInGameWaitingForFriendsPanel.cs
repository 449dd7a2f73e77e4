namespace Marchwyn.UI;

/// <summary>
/// The waiting panel of a friends' room: the room code, the master's start button and the countdown to the automatic
/// start.
/// </summary>
public sealed class UIInGameWaitingForFriendsPanel : Component
{
    private const float PollSeconds = 0.1f;

    private Routine? timer;

    public SceneObject StartMatchButtonObject { get; set; }
    public Text CaptionText { get; set; }
    public Text ShareCodeText { get; set; }
    public Text TimerText { get; set; }

    private static bool IsWaiting => NetworkController.Instance.IsWaitingForFriends;

    public void ActionOnStartMatch() => StartFriendsMatch();

    public void StartFriendsMatch()
    {
        if (IsWaiting)
            GameController.Instance.StartFriendsMatch();
    }

    protected override void Enabled()
    {
        Multiplayer.Client.MasterChanged += OnMasterClientSwitched;
        GameController.OnFriendsMatchStarted += HandleOnFriendsMatchStarted;
        if (IsWaiting)
            StartRoutine(Init());
        else
            StartMatchButtonObject.SetActive(false);
    }

    protected override void Disabled()
    {
        Multiplayer.Client.MasterChanged -= OnMasterClientSwitched;
        GameController.OnFriendsMatchStarted -= HandleOnFriendsMatchStarted;
    }

    protected override void Destroyed() => timer?.Stop();

    private void OnMasterClientSwitched(RoomPlayer newMaster) =>
        StartMatchButtonObject.SetActive(newMaster.IsLocal && IsWaiting);

    private void HandleOnFriendsMatchStarted() => StartMatchButtonObject.SetActive(false);

    private IEnumerator<Wait> Init()
    {
        var client = Multiplayer.Client;
        while (!client.IsInRoom)
            yield return Wait.Seconds(PollSeconds);
        ShareCodeText.Value = client.Room.Name;
        StartMatchButtonObject.SetActive(client.IsMaster);
        timer?.Stop();
        // not on this object: the leave dialog hides the HUD, and the others must not wait for its answer
        timer = GameController.Instance.StartRoutine(PlayTimer());
    }

    private IEnumerator<Wait> PlayTimer()
    {
        var client = Multiplayer.Client;
        while (client.IsInRoom && !client.Room.Properties.ContainsKey(GameController.RoomOpenKey))
            yield return Wait.Seconds(PollSeconds);

        while (client.IsInRoom && IsWaiting)
        {
            int opened = client.Room.Properties.Get(GameController.RoomOpenKey, client.Time);
            int end = unchecked(opened + (Balancing.Instance.WaitingTimeTillRoomCodeMatchStarts * 1000));
            int millisecondsLeft = unchecked(end - client.Time);
            // tried until the round has started, because this client may become the master later
            if (millisecondsLeft <= 0)
                StartFriendsMatch();
            var left = TimeSpan.FromSeconds(Math.Max(0, millisecondsLeft / 1000));
            string time = Helpers.GetMinutesAndSecondsStringFromTimeSpan(left);
            TimerText.Value = $"{Helpers.GetLocalizedString("InGame.AutomaticMatchStart")} {time}";
            // a mistyped code opens a new room, whose first player this is
            bool isLost =
                client.Room is { LocalActor: 1, Players.Count: 1 }
                && client.Room.Name != NetworkController.Instance.JoinRoomCode;
            CaptionText.Value = Helpers.GetLocalizedString(isLost ? "InGame.NobodyHere" : "InGame.RoomCode");
            yield return Wait.Seconds(1);
        }
    }
}
