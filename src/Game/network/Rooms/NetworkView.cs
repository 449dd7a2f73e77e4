namespace Marchwyn.Network;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>
/// Makes an object the same one on all clients of a room: by its id they find it for calls and streams. An object of a scene
/// has a fixed id from its content file, one that was created over the network gets it before its first hook.
/// </summary>
public sealed class NetworkView : Component
{
    // null for a scene's object: it belongs to whichever room there is
    private Room? home;

    /// <summary>1000 to 1999 for objects that stay when the level changes, 2000 to 9999 for those of a level.</summary>
    public int ViewId { get; set; }

    /// <summary>Actor number of the owning player; 0: the room, for which the master acts.</summary>
    public int OwnerActor { get; private set; }

    /// <summary>The owning player; none for an object of the room.</summary>
    public RoomPlayer? Owner => OwnerActor == 0 ? null : Room.Find(OwnerActor);

    /// <summary>This client acts for the object: it owns it, or it is the master and the object the room's.</summary>
    public bool IsMine => Room.ActingOwner(OwnerActor) == Room.LocalActor;

    /// <summary>The values that were given when the object was created over the network.</summary>
    public IReadOnlyList<object?> CreationData { get; private set; } = [];

    /// <summary>False for what still stands of a room that this client has left for another: its id may mean something else there.</summary>
    internal bool IsCurrent => Room == Multiplayer.Client.Room;

    private Room Room => home ?? Multiplayer.Client.Room;

    /// <summary>Calls a method marked as remote call on this object's copies; on the own copy within this call if all are meant.</summary>
    public void Call(string method, CallTarget target, params object?[] arguments)
    {
        if (CanCall(method))
            Multiplayer.Client.Call(ViewId, method, target, arguments);
    }

    /// <summary>The same, and players who join later get the call too.</summary>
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

    internal void Identify(ObjectRecord created, Room room)
    {
        home = room;
        ViewId = created.Id;
        OwnerActor = created.Owner;
        CreationData = created.Values;
    }

    protected override void Created() => Multiplayer.Views.Add(this);

    protected override void Destroyed() => Multiplayer.Views.Remove(this);

    private bool CanCall(string method)
    {
        bool can = this.Exists() && IsCurrent;
        if (!can)
            Log.Warning($"the call {method} is dropped: {Name} is gone, or its room is");
        return can;
    }
}
