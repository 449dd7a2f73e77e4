namespace Marchwyn.Network;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>
/// An object's network identity: calls and streams find it by its id on all clients of a room. A scene object
/// has a fixed id from its content file; an object created over the network gets its id before its first hook.
/// </summary>
public sealed class NetworkView : Component
{
    // null for a scene object, which belongs to the current room
    private Room? creationRoom;

    /// <summary>1000 to 1999 for objects that stay when the level changes, 2000 to 9999 for those of a level.</summary>
    public int ViewId { get; set; }

    /// <summary>Actor number of the owning player; 0 for a room object, which the master controls.</summary>
    public int OwnerActor { get; private set; }

    /// <summary>The owning player; null for a room object.</summary>
    public RoomPlayer? Owner => OwnerActor == 0 ? null : Room.Find(OwnerActor);

    /// <summary>
    /// This client controls the object: it is the owner, or it is the master and the room owns the object.
    /// </summary>
    public bool IsMine => Room.ActingOwner(OwnerActor) == Room.LocalActor;

    /// <summary>The values that were given when the object was created over the network.</summary>
    public IReadOnlyList<object?> CreationData { get; private set; } = [];

    /// <summary>False for an object left over from an earlier room: its id may belong to another object now.</summary>
    internal bool IsCurrent => Room == Multiplayer.Client.Room;

    private Room Room => creationRoom ?? Multiplayer.Client.Room;

    /// <summary>
    /// Calls a remote-call method on this object's copies; with the target All, the local one runs inside this call.
    /// </summary>
    public void Call(string method, CallTarget target, params object?[] arguments)
    {
        if (CanCall(method))
            Multiplayer.Client.Call(ViewId, method, target, arguments);
    }

    /// <summary>A call that late joiners get too.</summary>
    public void CallBuffered(string method, CallTarget target, params object?[] arguments)
    {
        if (CanCall(method))
            Multiplayer.Client.CallBuffered(ViewId, method, target, arguments);
    }

    public void Call(string method, RoomPlayer receiver, params object?[] arguments)
    {
        if (CanCall(method))
            Multiplayer.Client.Call(ViewId, method, receiver, arguments);
    }

    internal void Initialize(ObjectRecord created, Room room)
    {
        creationRoom = room;
        ViewId = created.Id;
        OwnerActor = created.Owner;
        CreationData = created.Values;
    }

    protected override void Created() => Multiplayer.Views.Add(this);

    protected override void Destroyed() => Multiplayer.Views.Remove(this);

    private bool CanCall(string method)
    {
        if (!this.Exists())
            Log.Warning($"the call {method} is dropped: {Name} is destroyed");
        // an arena runs on for a moment after its room was left, so this is no mistake
        else if (!IsCurrent || (ViewId >= ObjectIds.FirstOfLevel && !Multiplayer.Client.IsInRoom))
            DebugController.Log($"the call {method} is dropped: the room of {Name} was left");
        else
            return true;
        return false;
    }
}
