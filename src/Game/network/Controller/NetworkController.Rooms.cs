namespace Marchwyn.Network;

public sealed partial class NetworkController
{
    public delegate void OnUpdatePlayersInRoomHandler(IReadOnlyList<RoomPlayer> players);

    public static event OnUpdatePlayersInRoomHandler? OnUpdatePlayersInRoom;

    public delegate void OnFriendLeaveRoomHandler(IReadOnlyList<RoomPlayer> players);

    public static event OnFriendLeaveRoomHandler? OnFriendLeaveRoom;

    public delegate void OnSendEmojiHandler(RoomPlayer player, int emojiId);

    public static event OnSendEmojiHandler? OnSendEmoji;

    public delegate void OnMatchStatedHandler();

    public static event OnMatchStatedHandler? OnMatchStated;

    public delegate void OnEmptySceneLoadedHandler();

    public static event OnEmptySceneLoadedHandler? OnEmptySceneLoaded;

    /// <summary>From the joined room onto its island.</summary>
    public IEnumerator<Wait> JoinRoomAndLoadLevel()
    {
        yield break;
    }

    public void SetPlayerPropertiesOnRoomJoined()
    {
    }

    public void UpdateCurrentPlayScene(string newScene)
    {
    }

    public void UpdatePlayersInRoom(bool sendDelegate)
    {
    }

    public void SendCurrentPlaytimes()
    {
    }

    /// <summary>The master lets everybody's match clock run.</summary>
    public void SendGameStartedRpc()
    {
    }

    public IEnumerator<Wait> SendEmoji(RoomPlayer player, int id)
    {
        yield break;
    }

    public void TriggerRandomEmoji()
    {
    }

    public void LeaveRoom()
    {
    }

    /// <summary>Takes the arena away.</summary>
    public void LoadEmptyScene()
    {
    }

    public IEnumerator<Wait> StopTryToConnectAndGoBackToMainScreen()
    {
        yield break;
    }

    /// <summary>Goes on into a new match.</summary>
    public void LeaveAndJoinNewRoom(string newRoomName)
    {
    }

    public RoomListing? GetCurrentRoomInvitation() => null;

    public void AcceptInvitation()
    {
    }

    public void DeclineInvitation()
    {
    }
}
