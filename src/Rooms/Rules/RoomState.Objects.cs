namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomState
{
    // object id to owner; scene objects are not listed, because every client loads them with the level
    private readonly Dictionary<int, int> objects = [];

    private string? CreateObject(RoomSeat player, ref MessageReader reader)
    {
        var created = ObjectRecord.Read(ref reader);
        if (!reader.IsComplete || created.Template.Length == 0)
            return Malformed;
        if (!ObjectIds.IsAllocated(created.Id) || ObjectIds.AllocatorOf(created.Id) != player.Actor)
            return $"{created.Id} is outside the player's id block";
        if (created.Owner != player.Actor && created.Owner != 0)
            return "the owner is another player";
        if (created.Owner == 0 && !HasMasterAuthority(player))
        {
            TakeBack(player, created.Id);
            return "only the master creates room objects";
        }
        if (created.Level != levelNumber)
            return null;
        if (objects.ContainsKey(created.Id))
            return $"object {created.Id} exists";

        while (!TryAdd(player, created))
        {
            if (created.Owner != 0)
                return "the player has too many objects";
            // an earlier master may have filled the room's share
            if (FindOldestRoomObject(exceptOf: player.Actor) is not { } oldest)
            {
                TakeBack(player, created.Id);
                return null;
            }
            DestroyRoomObject(oldest);
        }
        SendToOthers(player);
        return null;
    }

    /// <summary>Leaves the message for the others in the writer.</summary>
    private bool TryAdd(RoomSeat player, ObjectRecord created)
    {
        writer.Start(ServerMessage.ObjectCreated);
        writer.UShort(player.Actor);
        int sentAt = clock.ClampSendTime(created.SentAt);
        // nobody has created anything before he came
        if (unchecked(sentAt - player.EnteredAt) < 0)
            sentAt = player.EnteredAt;
        (created with { SentAt = sentAt }).Write(writer);
        return history.TryAddCreation(created.Owner, created.Id, writer.Written)
            && objects.TryAdd(created.Id, created.Owner);
    }

    private int? FindOldestRoomObject(int exceptOf)
    {
        foreach (var entry in history.Entries)
        {
            if (entry is { Account: 0, IsCall: false } && ObjectIds.AllocatorOf(entry.ObjectId) != exceptOf)
                return entry.ObjectId;
        }
        return null;
    }

    private void DestroyRoomObject(int id)
    {
        objects.Remove(id);
        history.RemoveAll(entry => entry.ObjectId == id);
        writer.Start(ServerMessage.ObjectDestroyed);
        writer.Int(id);
        SendToAll();
    }

    /// <summary>The creator has the object already, and would be the only one: a master who was cut off for a while.</summary>
    private void TakeBack(RoomSeat player, int id)
    {
        writer.Start(ServerMessage.ObjectDestroyed);
        writer.Int(id);
        output.Send([player.Actor], writer.Written, isReliable: true);
    }

    private string? DestroyObject(RoomSeat player, ref MessageReader reader)
    {
        int id = reader.Int();
        if (!reader.IsComplete)
            return Malformed;
        if (!objects.TryGetValue(id, out int owner))
            return null;
        if (!Controls(player, owner))
            return $"object {id} belongs to another player";

        objects.Remove(id);
        history.RemoveAll(entry => entry.ObjectId == id);
        writer.Start(ServerMessage.ObjectDestroyed);
        writer.Int(id);
        SendToOthers(player);
        return null;
    }

    /// <summary>The player owns the object, or is the master and the room owns it.</summary>
    private bool Controls(RoomSeat player, int owner) =>
        owner == player.Actor || (owner == 0 && HasMasterAuthority(player));

    private void RemoveObjectsOf(int actor)
    {
        history.RemoveAll(entry => objects.TryGetValue(entry.ObjectId, out int owner) && owner == actor);
        foreach (var (id, owner) in objects)
        {
            if (owner == actor)
                objects.Remove(id);
        }
    }

    private void ClearLevel()
    {
        objects.Clear();
        history.RemoveAll(entry => !ObjectIds.IsPersistent(entry.ObjectId));
    }
}
