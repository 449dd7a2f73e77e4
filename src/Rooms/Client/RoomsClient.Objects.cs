namespace Marchwyn.Rooms.Client;

using System.Numerics;
using Marchwyn.Rooms.Protocol;

public sealed partial class RoomsClient
{
    private readonly IdAllocator ids = new();

    // in order of creation; a scene's own objects are not in it
    private readonly OrderedDictionary<int, int> owners = [];

    /// <summary>A network id that no other object of the room has, also for things that are no object.</summary>
    public int AllocateId() => ids.Allocate();

    /// <summary>Gives an id back. A second time does no harm.</summary>
    public void ReleaseId(int id)
    {
        if (!owners.ContainsKey(id))
            ids.Release(id);
    }

    /// <summary>
    /// Creates an object for everybody, here within the call, and gives its id; 0 when the client is in no room.
    /// </summary>
    public int CreateObject(string template, Vector3 position, Quaternion rotation, params object?[] values) =>
        CreateObject(template, position, rotation, isOfRoom: false, values);

    /// <summary>The same for an object that belongs to the room and stays when this player leaves: for the master only.</summary>
    public int CreateRoomObject(string template, Vector3 position, Quaternion rotation, params object?[] values) =>
        CreateObject(template, position, rotation, isOfRoom: true, values);

    private int CreateObject(string template, Vector3 position, Quaternion rotation, bool isOfRoom, object?[] values)
    {
        if (!CanSend("the creation of", template))
            return 0;
        if (isOfRoom && !IsMaster)
        {
            log($"the creation of {template} is dropped: only the master makes objects of the room");
            return 0;
        }

        var created = new ObjectRecord(
            clock.Now,
            ids.Allocate(),
            isOfRoom ? 0 : LocalPlayer.Actor,
            levelNumber,
            template,
            position,
            rotation,
            [.. values.Select(RoomValue.Plain)]
        );
        writer.Start(ClientMessage.CreateObject);
        created.Write(writer);
        // sent first: what the object's hooks send travels after its creation
        Send(writer);
        owners.Add(created.Id, created.Owner);
        Create(created, LocalPlayer, isFromMaster: IsMaster);
        return created.Id;
    }

    /// <summary>Tells the others that an object is gone. False when this client doesn't act for it: then it stays.</summary>
    public bool DestroyObject(int id)
    {
        if (!owners.TryGetValue(id, out int owner) || !IsInRoom)
        {
            log($"the destruction of object {id} is dropped: the room has no such object");
            return false;
        }
        if (Room.ActingOwner(owner) != LocalPlayer.Actor)
        {
            log($"the destruction of object {id} is dropped: it belongs to {Room.Find(owner)}");
            return false;
        }
        writer.Start(ClientMessage.DestroyObject).Int(id);
        Send(writer);
        ForgetObject(id);
        return true;
    }

    private void Create(ObjectRecord created, RoomPlayer sender, bool isFromMaster)
    {
        var info = new MessageInfo(sender, created.SentAt, isFromMaster, IsFromOwner: true);
        Guard((objects, created, info), static one => one.objects.Create(one.created, one.info));
    }

    private void ReadCreation(ref MessageReader reader)
    {
        var sender = FindSender(reader.UShort());
        var created = ObjectRecord.Read(ref reader);
        // made for a level that this client, as master, has just replaced
        if (!reader.IsComplete || created.Level != levelNumber || !owners.TryAdd(created.Id, created.Owner))
            return;
        Create(created, sender, isFromMaster: created.Owner == 0 || sender == Room.Master);
    }

    private void ReadDestruction(ref MessageReader reader)
    {
        int id = reader.Int();
        if (!owners.ContainsKey(id))
            return;
        ForgetObject(id);
        Guard((objects, id), static one => one.objects.Destroy(one.id));
    }

    private void DestroyObjectsOf(int actor)
    {
        foreach (int id in owners.Where(known => known.Value == actor).Select(known => known.Key).ToArray())
        {
            ForgetObject(id);
            Guard((objects, id), static one => one.objects.Destroy(one.id));
        }
    }

    private void ForgetObject(int id)
    {
        owners.Remove(id);
        streamTimes.Remove(id);
        ids.Release(id);
    }

    private void ForgetObjects()
    {
        foreach (int id in owners.Keys)
            ids.Release(id);
        owners.Clear();
        streamTimes.Clear();
    }

    /// <summary>A buffered message can come from somebody who left before this client came.</summary>
    private RoomPlayer FindSender(int actor) => Room.Find(actor) ?? new RoomPlayer(actor, "", "");
}
