namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomState
{
    private string? RelayCall(RoomSeat player, ref MessageReader reader)
    {
        var route = CallRoute.Read(ref reader);
        var call = reader.Rest;
        int sentAt = reader.Int();
        int objectId = reader.Int();
        bool isNamed = reader.SkipName() > 0;
        reader.SkipValues();
        if (!reader.IsComplete || !isNamed)
            return Unreadable;
        if (!ObjectIds.IsScene(objectId) && !ObjectIds.IsAllocated(objectId))
            return $"{objectId} is no object's id";
        // destroyed while the call was on its way
        if (!ObjectIds.IsScene(objectId) && !objects.ContainsKey(objectId))
            return null;

        bool isFromMaster = SpeaksAsMaster(player);
        writer.Start(ServerMessage.Called);
        writer.UShort(player.Actor);
        writer.Bool(isFromMaster);
        writer.Int(clock.Believe(sentAt));
        writer.Raw(call[sizeof(int)..]);
        if (route.IsBuffered && !history.TryAddCall(player.Actor, isFromMaster, objectId, writer.Written))
            return "the player has too many buffered calls";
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
        writer.Int(clock.Believe(reader.Int()));
        int start = writer.Length;
        while (reader.Left > 0)
        {
            int id = reader.Int();
            int size = reader.UShort();
            var values = reader.Take(size);
            var content = new MessageReader(values);
            if (!content.AreValues())
                reader.Fail();
            // an object may have gone, or the master changed, while this was on its way: the rest still counts
            if (reader.Failed || !ActsFor(player, objects.GetValueOrDefault(id, ObjectIds.IsScene(id) ? 0 : -1)))
                continue;
            writer.Int(id);
            writer.UShort(size);
            writer.Raw(values);
        }
        if (reader.Failed)
            return Unreadable;
        if (writer.Length > start)
            SendToOthers(player, isReliable: false);
        return null;
    }
}
