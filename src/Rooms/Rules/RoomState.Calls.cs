namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomState
{
    // the master has made a call that all later players get, whatever the level: the start of the round
    private bool hasBegun;

    private string? RelayCall(RoomSeat player, ref MessageReader reader)
    {
        var route = CallRoute.Read(ref reader);
        var call = reader.Unread;
        int sentAt = reader.Int();
        int objectId = reader.Int();
        bool isNamed = reader.SkipName() > 0;
        reader.SkipValues();
        if (!reader.IsComplete || !isNamed)
            return Malformed;
        if (!ObjectIds.IsScene(objectId) && !ObjectIds.IsAllocated(objectId))
            return $"{objectId} is not a valid object id";
        // the object was destroyed while the call was in transit
        if (!ObjectIds.IsScene(objectId) && !objects.ContainsKey(objectId))
            return null;

        bool isFromMaster = HasMasterAuthority(player);
        writer.Start(ServerMessage.Called);
        writer.UShort(player.Actor);
        writer.Bool(isFromMaster);
        writer.Int(clock.ClampSendTime(sentAt));
        writer.Raw(call[sizeof(int)..]);
        if (route.IsBuffered && !history.TryAddCall(player.Actor, isFromMaster, objectId, writer.Written))
            return "the player has too many buffered calls";
        hasBegun |= route.IsBuffered && isFromMaster && ObjectIds.IsPersistent(objectId);
        Deliver(player, route);
        return null;
    }

    private void Deliver(RoomSeat sender, CallRoute route)
    {
        switch (route.Target)
        {
            case CallTarget.AllThroughServer:
                SendToAll();
                break;
            case CallTarget.Master:
                output.Send([Master], writer.Written, isReliable: true);
                break;
            case CallTarget.Player:
                if (Find(route.Actor) is not null)
                    output.Send([route.Actor], writer.Written, isReliable: true);
                break;
            default:
                SendToOthers(sender);
                break;
        }
    }

    private string? RelayStream(RoomSeat player, ref MessageReader reader)
    {
        writer.Start(ServerMessage.Streamed);
        writer.UShort(player.Actor);
        writer.Int(clock.ClampSendTime(reader.Int()));
        int start = writer.Length;
        while (reader.Remaining > 0)
        {
            int id = reader.Int();
            int size = reader.UShort();
            var values = reader.Take(size);
            var content = new MessageReader(values);
            if (!content.IsValueList())
                reader.Fail();
            // an object may have been destroyed, or the master changed, in transit: only that entry is skipped
            if (reader.Failed || !Controls(player, objects.GetValueOrDefault(id, ObjectIds.IsScene(id) ? 0 : -1)))
                continue;
            writer.Int(id);
            writer.UShort(size);
            writer.Raw(values);
        }
        if (reader.Failed)
            return Malformed;
        if (writer.Length > start)
            SendToOthers(player, isReliable: false);
        return null;
    }
}
