namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomsClient
{
    private const int MaxMasterSilenceMilliseconds = 5_000;

    private int masterActiveAt;

    // changes to the local player made after the room request was sent with its PlayerInfo
    private readonly PropertyTable pendingPlayerProperties = [];
    private bool hasPendingPlayerChanges;

    /// <summary>
    /// Leaves the room; its objects remain until the level is unloaded. <see cref="RoomLeft"/> and the lobby follow.
    /// </summary>
    public void LeaveRoom()
    {
        if (!CanSend("leaving"))
            return;
        Send(writer.Start(ClientMessage.LeaveRoom));
        State = ClientState.Leaving;
        ClearDeferred();
    }

    /// <summary>
    /// Merges into the room's properties: locally at once, and on all clients with the event. Master only.
    /// </summary>
    public void SetRoomProperties(PropertyTable changes)
    {
        if (!CanSend("a room property"))
            return;
        if (!IsMaster)
        {
            log("a room property is dropped: only the master writes them");
            return;
        }
        writer.Start(ClientMessage.SetRoomProperties).Properties(changes);
        Send(writer);
        Room.Properties.Merge(changes);
    }

    /// <summary>Only the master opens, closes, shows and hides the room.</summary>
    public void SetRoomAccess(bool isOpen, bool isVisible)
    {
        if (!CanSend("opening or closing a room"))
            return;
        writer.Start(ClientMessage.SetRoomAccess).Bool(isOpen);
        writer.Bool(isVisible);
        Send(writer);
        if (IsMaster)
            Room.SetAccess(isOpen, isVisible);
    }

    /// <summary>Merges into the local player's properties. Outside a room they are kept for the next one.</summary>
    public void SetPlayerProperties(PropertyTable changes) => SetPlayer(LocalPlayer.Nickname, changes);

    public void SetNickname(string nickname) => SetPlayer(nickname, []);

    /// <summary>
    /// Hands the master role to a player, or claims it for the local one. The server grants a claim only when the master is
    /// silent, and then to the first player who is there. A change raises <see cref="MasterChanged"/> on all clients.
    /// </summary>
    public void AppointMaster(RoomPlayer player)
    {
        if (!CanSend("appointing a master"))
            return;
        writer.Start(ClientMessage.AppointMaster).UShort(player.Actor);
        Send(writer);
    }

    /// <summary>
    /// Claims the role of a master whose program hangs while its connection lives. The server decides: a master who has
    /// just nothing to say keeps the role, and one who has ordered no level yet is left to the game.
    /// </summary>
    private void ReplaceSilentMaster()
    {
        if (IsMaster || Level.Length == 0 || clock.Local - masterActiveAt < MaxMasterSilenceMilliseconds)
            return;
        masterActiveAt = clock.Local;
        AppointMaster(LocalPlayer);
    }

    private void RecordMasterActivity(ReadOnlySpan<byte> message)
    {
        if (new MessageReader(message).UShort() == Room.Master.Actor)
            masterActiveAt = clock.Local;
    }

    private void SetPlayer(string nickname, PropertyTable changes)
    {
        if (IsInRoom)
        {
            writer.Start(ClientMessage.SetPlayer);
            new PlayerInfo(nickname, changes).Write(writer);
            Send(writer);
        }
        else if (State == ClientState.Joining)
        {
            foreach (var (key, value) in changes)
                pendingPlayerProperties[key] = value;
            hasPendingPlayerChanges = true;
        }
        LocalPlayer.Nickname = nickname;
        LocalPlayer.Properties.Merge(changes);
    }

    private void SendPendingPlayerChanges()
    {
        if (hasPendingPlayerChanges)
            SetPlayer(LocalPlayer.Nickname, pendingPlayerProperties);
        hasPendingPlayerChanges = false;
        pendingPlayerProperties.Clear();
    }

    private void ReadLeft()
    {
        if (State != ClientState.Leaving)
            return;
        State = ClientState.Connected;
        Raise(RoomLeft);
        if (State == ClientState.Connected)
            EnterLobby();
    }

    private void ReadPlayerJoined(ref MessageReader reader)
    {
        var record = PlayerRecord.Read(ref reader);
        if (!reader.IsComplete)
            return;
        var player = CreatePlayer(record);
        Room.Add(player);
        Raise(PlayerJoined, player);
    }

    private void ReadPlayerLeft(ref MessageReader reader)
    {
        if (Room.Find(reader.UShort()) is not { } player)
            return;
        DestroyObjectsOf(player.Actor);
        Room.Remove(player);
        Raise(PlayerLeft, player);
    }

    private void ReadMaster(ref MessageReader reader)
    {
        if (Room.Find(reader.UShort()) is not { } master)
            return;
        Room.Master = master;
        masterActiveAt = clock.Local;
        Raise(MasterChanged, master);
    }

    private void ReadAccess(ref MessageReader reader)
    {
        Room.SetAccess(reader.Bool(), reader.Bool());
        Raise(RoomPropertiesChanged, []);
    }

    private void ReadRoomProperties(ref MessageReader reader)
    {
        var changes = reader.Properties();
        if (!reader.IsComplete)
            return;
        Room.Properties.Merge(changes);
        Raise(RoomPropertiesChanged, changes);
    }

    private void ReadPlayer(ref MessageReader reader)
    {
        int actor = reader.UShort();
        var info = PlayerInfo.Read(ref reader);
        if (!reader.IsComplete || Room.Find(actor) is not { } player)
            return;
        player.Nickname = info.Nickname;
        player.Properties.Merge(info.Properties);
        Raise(PlayerPropertiesChanged, player, info.Properties);
    }
}
