namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomState
{
    private readonly MessageWriter scale = new();

    private string? SetProperties(RoomSeat player, ref MessageReader reader)
    {
        var changes = reader.Properties();
        if (!reader.IsComplete)
            return Unreadable;
        if (!SpeaksAsMaster(player))
            return "only the master writes the room's properties";
        if (Merge(options.Properties, changes) is not { } merged)
            return "the room's properties are too many or too large";

        options.Properties = merged;
        Revision++;
        // the writer hears it too: of two who write at once, all keep the same one
        writer.Start(ServerMessage.RoomPropertiesChanged);
        writer.Properties(changes);
        SendToAll();
        return null;
    }

    private string? SetAccess(RoomSeat player, ref MessageReader reader)
    {
        bool isOpen = reader.Bool();
        bool isVisible = reader.Bool();
        if (!reader.IsComplete)
            return Unreadable;
        if (!SpeaksAsMaster(player))
        {
            if (isOpen || isVisible)
                return "only the master opens or shows the room";
            // every client closes the room when the round ends; an active master does so itself
            if (!master.IsSilent)
                return null;
        }

        options.IsOpen = isOpen;
        options.IsVisible = isVisible;
        Revision++;
        writer.Start(ServerMessage.RoomAccessChanged);
        writer.Bool(isOpen);
        writer.Bool(isVisible);
        SendToAll();
        return null;
    }

    private string? SetPlayer(RoomSeat player, ref MessageReader reader)
    {
        var changes = PlayerCard.Read(ref reader);
        if (!reader.IsComplete)
            return Unreadable;
        if (Merge(player.Card.Properties, changes.Properties) is not { } merged)
            return "the player's properties are too many or too large";

        player.Card = new PlayerCard(changes.Nickname, merged);
        writer.Start(ServerMessage.PlayerChanged);
        writer.UShort(player.Actor);
        changes.Write(writer);
        SendToAll();
        return null;
    }

    private PropertyTable? Merge(PropertyTable current, PropertyTable changes)
    {
        var merged = new PropertyTable(current);
        merged.Merge(changes);
        return Fits(merged) ? merged : null;
    }

    private bool Fits(PropertyTable table)
    {
        if (table.Count > Limits.Values)
            return false;
        scale.Clear();
        scale.Properties(table);
        return scale.Length <= limits.PropertyBytes;
    }
}
