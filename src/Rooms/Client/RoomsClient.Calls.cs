namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomsClient
{
    /// <summary>
    /// Calls a method by name on an object's copies. For <see cref="CallTarget.All"/> the own copy's method runs within this call.
    /// </summary>
    public void Call(int objectId, string method, CallTarget target, params object?[] arguments) =>
        Send(objectId, method, new CallRoute(target, 0, false), arguments);

    /// <summary>The same, and players who join later get the call too. To all or to the others only.</summary>
    public void CallBuffered(int objectId, string method, CallTarget target, params object?[] arguments) =>
        Send(objectId, method, new CallRoute(target, 0, true), arguments);

    public void Call(int objectId, string method, RoomPlayer receiver, params object?[] arguments) =>
        Send(objectId, method, new CallRoute(CallTarget.Player, receiver.Actor, false), arguments);

    private void Send(int objectId, string method, CallRoute route, object?[] arguments)
    {
        if (!CanSend("the call", method) || !IsKnown(objectId, method))
            return;
        var call = new RemoteCall(clock.Now, objectId, method, Plain(arguments));
        bool isForSelfOnly = (route.Target == CallTarget.Master && IsMaster) || route.Actor == LocalPlayer.Actor;
        if (!isForSelfOnly)
        {
            writer.Start(ClientMessage.Call);
            route.Write(writer);
            call.Write(writer);
            // sent first: what the own handler sends travels after this
            Send(writer);
        }
        if (isForSelfOnly || route.Target == CallTarget.All)
            Run(call, LocalPlayer, IsMaster);
    }

    /// <summary>Everybody gets the same types, whether the values travelled or not.</summary>
    private static object?[] Plain(object?[] arguments) =>
        Array.Exists(arguments, value => value is Enum) ? Array.ConvertAll(arguments, RoomValue.Plain) : arguments;

    private void ReadCall(ref MessageReader reader)
    {
        var sender = FindSender(reader.UShort());
        bool isFromMaster = reader.Bool();
        var call = RemoteCall.Read(ref reader);
        if (reader.IsComplete && IsKnown(call.ObjectId, call.Method))
            Run(call, sender, isFromMaster);
    }

    private void Run(in RemoteCall call, RoomPlayer sender, bool isFromMaster)
    {
        int owner = owners.GetValueOrDefault(call.ObjectId);
        bool isFromOwner = owner == 0 ? isFromMaster : owner == sender.Actor;
        Guard(
            (objects, call, info: new MessageInfo(sender, call.SentAt, isFromMaster, isFromOwner)),
            static one => one.objects.Call(one.call, one.info)
        );
    }

    private bool IsKnown(int objectId, string method)
    {
        bool isKnown = ObjectIds.IsScene(objectId) || owners.ContainsKey(objectId);
        if (!isKnown)
            log($"the call {method} is dropped: object {objectId} does not exist");
        return isKnown;
    }
}
