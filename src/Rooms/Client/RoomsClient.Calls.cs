namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Rooms.Rules;

public sealed partial class RoomsClient
{
    /// <summary>
    /// For what this client sends while it handles others' calls. The server throws out who sends too much, so nobody may
    /// make it answer without end. An honest match needs a few a second.
    /// </summary>
    private readonly RateLimiter answers;
    private bool isAnswering;

    /// <summary>
    /// Calls a method by name on an object's copies. For <see cref="CallTarget.All"/> the local copy's method runs
    /// inside this call.
    /// </summary>
    public void Call(int objectId, string method, CallTarget target, params object?[] arguments) =>
        Send(objectId, method, new CallRoute(target, 0, false), arguments);

    /// <summary>A call that late joiners get too. The target must be all players or the others.</summary>
    public void CallBuffered(int objectId, string method, CallTarget target, params object?[] arguments) =>
        Send(objectId, method, new CallRoute(target, 0, true), arguments);

    public void Call(int objectId, string method, RoomPlayer receiver, params object?[] arguments) =>
        Send(objectId, method, new CallRoute(CallTarget.Player, receiver.Actor, false), arguments);

    private void Send(int objectId, string method, CallRoute route, object?[] arguments)
    {
        if (!CanSend("the call", method) || !CheckObjectExists(objectId, method))
            return;
        var call = new RemoteCall(clock.Now, objectId, method, ToWireValues(arguments));
        bool isForSelfOnly = (route.Target == CallTarget.Master && IsMaster) || route.Actor == LocalPlayer.Actor;
        if (!isForSelfOnly && isAnswering && !answers.TryTake())
            log($"the call {method} is not sent: others have caused too many");
        else if (!isForSelfOnly)
        {
            writer.Start(ClientMessage.Call);
            route.Write(writer);
            call.Write(writer);
            // sent before the local handler runs, so that messages from that handler arrive after it
            Send(writer);
        }
        if (isForSelfOnly || route.Target == CallTarget.All)
            InvokeCall(call, LocalPlayer, IsMaster);
    }

    /// <summary>Converts enumerations to numbers, so that local and remote handlers get the same types.</summary>
    private static object?[] ToWireValues(object?[] arguments) =>
        Array.Exists(arguments, value => value is Enum) ? Array.ConvertAll(arguments, RoomValue.Normalize) : arguments;

    private void ReadCall(ref MessageReader reader)
    {
        var sender = FindSender(reader.UShort());
        bool isFromMaster = reader.Bool();
        var call = RemoteCall.Read(ref reader);
        if (!reader.IsComplete || !CheckObjectExists(call.ObjectId, call.Method))
            return;
        isAnswering = !sender.IsLocal;
        InvokeCall(call, sender, isFromMaster);
        isAnswering = false;
    }

    private void InvokeCall(in RemoteCall call, RoomPlayer sender, bool isFromMaster)
    {
        int owner = owners.GetValueOrDefault(call.ObjectId);
        bool isFromOwner = owner == 0 ? isFromMaster : owner == sender.Actor;
        InvokeSafely(
            (objects, call, info: new MessageInfo(sender, call.SentAt, isFromMaster, isFromOwner)),
            static state => state.objects.Call(state.call, state.info)
        );
    }

    private bool CheckObjectExists(int objectId, string method)
    {
        bool isKnown = ObjectIds.IsScene(objectId) || owners.ContainsKey(objectId);
        if (!isKnown)
            log($"the call {method} is dropped: object {objectId} does not exist");
        return isKnown;
    }
}
