namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomState
{
    // owner of each object that was created; scene objects aren't here, every client has them from its level
    private readonly Dictionary<int, int> objects = [];

    private string? CreateObject(RoomSeat player, ref MessageReader reader)
    {
        var created = ObjectRecord.Read(ref reader);
        if (!reader.IsComplete || created.Template.Length == 0)
            return Unreadable;
        if (!ObjectIds.IsAllocated(created.Id) || ObjectIds.AllocatorOf(created.Id) != player.Actor)
            return $"{created.Id} is none of its ids";
        if (created.Owner != player.Actor && created.Owner != 0)
            return "it makes objects for another player";
        if (created.Owner == 0 && !SpeaksAsMaster(player))
            return "only the master makes objects of the room";
        if (created.Level != levelNumber)
            return null;
        if (objects.ContainsKey(created.Id))
            return $"object {created.Id} exists";

        writer.Start(ServerMessage.ObjectCreated);
        writer.UShort(player.Actor);
        (created with { SentAt = clock.Believe(created.SentAt) }).Write(writer);
        // an earlier master may have filled the room's share: that is not held against this one
        if (!history.TryAddCreation(created.Owner, created.Id, writer.Written))
            return created.Owner == 0 ? null : "the player has too many objects";
        objects.Add(created.Id, created.Owner);
        SendToOthers(player);
        return null;
    }

    private string? DestroyObject(RoomSeat player, ref MessageReader reader)
    {
        int id = reader.Int();
        if (!reader.IsComplete)
            return Unreadable;
        if (!objects.TryGetValue(id, out int owner))
            return null;
        if (!ActsFor(player, owner))
            return $"object {id} belongs to another";

        objects.Remove(id);
        history.RemoveAll(entry => entry.ObjectId == id);
        writer.Start(ServerMessage.ObjectDestroyed);
        writer.Int(id);
        SendToOthers(player);
        return null;
    }

    /// <summary>The player is the owner, or the master and the object the room's.</summary>
    private bool ActsFor(RoomSeat player, int owner) => owner == player.Actor || (owner == 0 && SpeaksAsMaster(player));

    private void ForgetObjectsOf(int actor)
    {
        history.RemoveAll(entry => objects.TryGetValue(entry.ObjectId, out int owner) && owner == actor);
        foreach (var (id, owner) in objects)
        {
            if (owner == actor)
                objects.Remove(id);
        }
    }

    private void ForgetLevel()
    {
        objects.Clear();
        history.RemoveAll(entry => !ObjectIds.IsLasting(entry.ObjectId));
    }
}
