namespace Marchwyn.Rooms.Client;

using System.Numerics;
using Marchwyn.Rooms.Protocol;

public sealed partial class RoomsClient
{
    private readonly IdAllocator ids = new();

    // object id to owner, in order of creation; scene objects are not listed
    private readonly OrderedDictionary<int, int> owners = [];

    /// <summary>Allocates an id that is unique in the room; bot armies use such ids too.</summary>
    public int AllocateId() => ids.Allocate();

    /// <summary>Releases an id. Releasing it twice is harmless.</summary>
    public void ReleaseId(int id)
    {
        if (!owners.ContainsKey(id))
            ids.Release(id);
    }

    /// <summary>
    /// Creates an object on all clients, locally inside this call. Returns its id, or 0 outside a room.
    /// </summary>
    public int CreateObject(string template, Vector3 position, Quaternion rotation, params object?[] values) =>
        CreateObject(template, position, rotation, isRoomObject: false, values);

    /// <summary>Creates an object that the room owns and that stays when this player leaves. Master only.</summary>
    public int CreateRoomObject(string template, Vector3 position, Quaternion rotation, params object?[] values) =>
        CreateObject(template, position, rotation, isRoomObject: true, values);

    private int CreateObject(
        string template,
        Vector3 position,
        Quaternion rotation,
        bool isRoomObject,
        object?[] values
    )
    {
        if (!CanSend("the creation of", template))
            return 0;
        if (isRoomObject && !IsMaster)
        {
            log($"the creation of {template} is dropped: only the master creates room objects");
            return 0;
        }

        var created = new ObjectRecord(
            clock.Now,
            ids.Allocate(),
            isRoomObject ? 0 : LocalPlayer.Actor,
            levelNumber,
            template,
            position,
            rotation,
            [.. values.Select(RoomValue.Normalize)]
        );
        writer.Start(ClientMessage.CreateObject);
        created.Write(writer);
        // sent before the object's hooks run, so that their messages arrive after the creation
        Send(writer);
        owners.Add(created.Id, created.Owner);
        Create(created, LocalPlayer, isFromMaster: IsMaster);
        return created.Id;
    }

    /// <summary>Destroys an object on the other clients. False when this client doesn't control it.</summary>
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
        UnregisterObject(id);
        return true;
    }

    private void Create(ObjectRecord created, RoomPlayer sender, bool isFromMaster)
    {
        var info = new MessageInfo(sender, created.SentAt, isFromMaster, IsFromOwner: true);
        InvokeSafely((objects, created, info), static state => state.objects.Create(state.created, state.info));
    }

    private void ReadCreation(ref MessageReader reader)
    {
        var sender = FindSender(reader.UShort());
        var created = ObjectRecord.Read(ref reader);
        // it may have been created for a level that this client, as master, has just replaced
        if (!reader.IsComplete || created.Level != levelNumber || !owners.TryAdd(created.Id, created.Owner))
            return;
        Create(created, sender, isFromMaster: created.Owner == 0 || sender == Room.Master);
    }

    private void ReadDestruction(ref MessageReader reader)
    {
        int id = reader.Int();
        if (!owners.ContainsKey(id))
            return;
        UnregisterObject(id);
        InvokeSafely((objects, id), static state => state.objects.Destroy(state.id));
    }

    private void DestroyObjectsOf(int actor)
    {
        foreach (int id in owners.Where(known => known.Value == actor).Select(known => known.Key).ToArray())
        {
            UnregisterObject(id);
            InvokeSafely((objects, id), static state => state.objects.Destroy(state.id));
        }
    }

    private void UnregisterObject(int id)
    {
        owners.Remove(id);
        lastStreamTimes.Remove(id);
        ids.Release(id);
    }

    private void UnregisterObjects()
    {
        foreach (int id in owners.Keys)
            ids.Release(id);
        owners.Clear();
        lastStreamTimes.Clear();
    }

    /// <summary>The sender of a buffered message may have left before this client joined.</summary>
    private RoomPlayer FindSender(int actor) => Room.Find(actor) ?? new RoomPlayer(actor, "", "");
}
