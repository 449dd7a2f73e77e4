namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomsClient
{
    private bool isEntering;
    private bool isCreator;

    /// <summary>The lobby's rooms when they were last asked for (<see cref="RequestRoomList"/>).</summary>
    public IReadOnlyList<RoomListing> RoomList { get; private set; } = [];

    /// <summary>Asks for the lobby's rooms; <see cref="RoomListChanged"/> follows within a few seconds.</summary>
    public void RequestRoomList()
    {
        if (State == ClientState.InLobby)
            Send(writer.Start(ClientMessage.RequestRoomList));
    }

    public bool CreateRoom(string name, RoomOptions options)
    {
        if (!CanRequestRoom("create a room"))
            return false;
        writer.Start(ClientMessage.CreateRoom);
        writer.Name(name);
        options.Write(writer);
        return SendRoomRequest();
    }

    /// <summary>Joins the room of that name, or creates it with the options when there is none.</summary>
    public bool JoinOrCreateRoom(string name, RoomOptions options) => Join(name, createIfMissing: true, options);

    // the options count if the name is the player's own friends' code: its room stays one that strangers don't find
    public bool JoinRoom(string name) => Join(name, createIfMissing: false, new RoomOptions { IsVisible = false });

    /// <summary>Joins any open, visible room of that size (0: any) whose properties equal all expected ones.</summary>
    public bool JoinRandomRoom(byte maxPlayers, PropertyTable expected)
    {
        if (!CanRequestRoom("join a room"))
            return false;
        writer.Start(ClientMessage.JoinRandomRoom);
        writer.Byte(maxPlayers);
        writer.Properties(expected);
        return SendRoomRequest();
    }

    private bool Join(string name, bool createIfMissing, RoomOptions options)
    {
        if (!CanRequestRoom("join a room"))
            return false;
        writer.Start(ClientMessage.JoinRoom);
        writer.Name(name);
        writer.Bool(createIfMissing);
        options.Write(writer);
        return SendRoomRequest();
    }

    private bool CanRequestRoom(string action)
    {
        if (!IsReady)
            log($"the request to {action} is dropped: the client is {State}");
        return IsReady;
    }

    private bool SendRoomRequest()
    {
        new PlayerInfo(LocalPlayer.Nickname, LocalPlayer.Properties).Write(writer);
        hasPendingPlayerChanges = false;
        pendingPlayerProperties.Clear();
        State = ClientState.Joining;
        Send(writer);
        return true;
    }

    private void ReadRoomList(ref MessageReader reader)
    {
        var rooms = new List<RoomListing>();
        for (int count = reader.UShort(); count > 0 && !reader.Failed; count--)
            rooms.Add(RoomListing.Read(ref reader));
        if (!reader.IsComplete)
            return;
        RoomList = rooms;
        Raise(RoomListChanged);
    }

    private void ReadFailure(ref MessageReader reader, Action<JoinFailure>? failed)
    {
        var cause = reader.Enumeration<JoinFailure>();
        if (State != ClientState.Joining)
            return;
        State = IsOffline ? ClientState.Connected : ClientState.InLobby;
        Raise(failed, cause);
    }

    private void ReadSnapshot(ref MessageReader reader)
    {
        var snapshot = RoomSnapshot.Read(ref reader);
        if (!reader.IsComplete || State != ClientState.Joining)
            return;

        LocalPlayer.Actor = snapshot.Actor;
        Room = new Room(snapshot.Name, snapshot.Options, LocalPlayer);
        foreach (var player in snapshot.Players)
            Room.Add(player.Actor == snapshot.Actor ? LocalPlayer : CreatePlayer(player));
        Room.Master = Room.Find(snapshot.Master) ?? LocalPlayer;
        StartClock(snapshot.Time);
        ids.Start(snapshot.Actor);
        owners.Clear();
        lastStreamTimes.Clear();
        State = ClientState.InRoom;
        SendPendingPlayerChanges();
        isEntering = true;
        isCreator = snapshot.IsCreated;
        LoadInitialLevel(snapshot);
        FinishEntering();
    }

    /// <summary>The join events are raised only when the room's level has loaded.</summary>
    private void FinishEntering()
    {
        if (!isEntering || IsLoadingLevel)
            return;
        isEntering = false;
        if (isCreator)
            Raise(RoomCreated);
        Raise(RoomJoined);
    }

    private static RoomPlayer CreatePlayer(PlayerRecord record)
    {
        var player = new RoomPlayer(record.Actor, record.UserId, record.Info.Nickname);
        player.Properties.Merge(record.Info.Properties);
        return player;
    }
}
