namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomState
{
    /// <summary>Friends go home within some seconds after their match is closed.</summary>
    private static readonly TimeSpan GoingHomeTime = TimeSpan.FromSeconds(10);

    private readonly MessageWriter sizeWriter = new();
    private long closedAt = time.GetTimestamp();

    /// <summary>Whoever is still in here must not keep the friends' code.</summary>
    public bool IsOver => !options.IsOpen && time.GetElapsedTime(closedAt) > GoingHomeTime;

    private string? SetProperties(RoomSeat player, ref MessageReader reader)
    {
        var changes = reader.Properties();
        if (!reader.IsComplete)
            return Malformed;
        if (!HasMasterAuthority(player))
        {
            // who was the master until now has already applied his own change
            SendProperties(
                new PropertyTable(
                    changes.Keys.Select(key => KeyValuePair.Create(key, options.Properties.GetValueOrDefault(key)))
                ),
                [player.Actor]
            );
            return "only the master writes the room's properties";
        }
        if (Merge(options.Properties, changes, options.LobbyProperties) is not { } merged)
            return "the room's properties are too many or too large";

        options.Properties = merged;
        Revision++;
        // echoed to the sender too, so that all clients apply concurrent writes in the same order
        SendProperties(changes, allActors);
        return null;
    }

    private void SendProperties(PropertyTable changes, ReadOnlySpan<int> receivers)
    {
        writer.Start(ServerMessage.RoomPropertiesChanged);
        writer.Properties(changes);
        output.Send(receivers, writer.Written, isReliable: true);
    }

    private string? SetAccess(RoomSeat player, ref MessageReader reader)
    {
        bool isOpen = reader.Bool();
        bool isVisible = reader.Bool();
        if (!reader.IsComplete)
            return Malformed;
        if (!HasMasterAuthority(player))
            return "only the master opens, shows or closes the room";

        // a match that its master has closed is over: a stranger who stays must not keep the friends' code
        if (hasBegun && !options.IsOpen && isOpen)
            return null;

        if (options.IsOpen && !isOpen)
            closedAt = time.GetTimestamp();
        options.IsOpen = isOpen;
        options.IsVisible = isVisible;
        Revision++;
        SendAccess();
        return null;
    }

    private void SendAccess()
    {
        writer.Start(ServerMessage.RoomAccessChanged);
        writer.Bool(options.IsOpen);
        writer.Bool(options.IsVisible);
        SendToAll();
    }

    private string? SetPlayer(RoomSeat player, ref MessageReader reader)
    {
        var changes = PlayerInfo.Read(ref reader);
        if (!reader.IsComplete)
            return Malformed;
        if (Merge(player.Info.Properties, changes.Properties) is not { } merged)
            return "the player's properties are too many or too large";

        player.Info = new PlayerInfo(changes.Nickname, merged);
        writer.Start(ServerMessage.PlayerChanged);
        writer.UShort(player.Actor);
        changes.Write(writer);
        SendToAll();
        return null;
    }

    private PropertyTable? Merge(PropertyTable current, PropertyTable changes, params string[] lobbyProperties)
    {
        var merged = new PropertyTable(current);
        merged.Merge(changes);
        return IsWithinLimits(merged, lobbyProperties) ? merged : null;
    }

    private bool IsWithinLimits(RoomOptions options) => IsWithinLimits(options.Properties, options.LobbyProperties);

    /// <summary>Newcomers get all of it in one message, and with it the names of what the lobby shows.</summary>
    private bool IsWithinLimits(PropertyTable table, params string[] lobbyProperties)
    {
        if (table.Count > Limits.Values)
            return false;
        sizeWriter.Clear();
        sizeWriter.Properties(table);
        sizeWriter.Values(lobbyProperties);
        return sizeWriter.Length <= limits.PropertyBytes;
    }
}
