namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomsClient
{
    /// <summary>The client is connected; raised again after leaving a room.</summary>
    public event Action? Connected;
    public event Action? LobbyJoined;

    /// <summary>The connection has ended, on request or not.</summary>
    public event Action? Disconnected;

    /// <summary>A connection was refused, not reached or lost.</summary>
    public event Action<ConnectionFailure>? ConnectionFailed;
    public event Action? RoomListChanged;

    /// <summary>Raised before <see cref="RoomJoined"/> when this client created the room.</summary>
    [PublicAPI]
    public event Action? RoomCreated;
    public event Action? RoomJoined;

    /// <summary>A room could not be created, or not be joined by its name.</summary>
    public event Action<JoinFailure>? JoinFailed;
    public event Action<JoinFailure>? RandomJoinFailed;
    public event Action? RoomLeft;
    public event Action<RoomPlayer>? PlayerJoined;
    public event Action<RoomPlayer>? PlayerLeft;
    public event Action<RoomPlayer>? MasterChanged;

    /// <summary>Carries the changed properties; also raised when the room is opened, closed, shown or hidden.</summary>
    [PublicAPI]
    public event Action<PropertyTable>? RoomPropertiesChanged;

    [PublicAPI]
    public event Action<RoomPlayer, PropertyTable>? PlayerPropertiesChanged;

    private void Raise(Action? handlers)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            InvokeSafely(handler, static action => action());
    }

    private void Raise<T>(Action<T>? handlers, T argument)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            InvokeSafely((handler, argument), static state => state.handler(state.argument));
    }

    private void Raise<T1, T2>(Action<T1, T2>? handlers, T1 first, T2 second)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            InvokeSafely((handler, first, second), static state => state.handler(state.first, state.second));
    }
}
