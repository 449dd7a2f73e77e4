namespace Marchwyn.Server.Rooms;

using Marchwyn.Rooms.Protocol;

/// <summary>The cluster's single entry point for a room name, so that one name is never two rooms.</summary>
internal interface IRoomGrain : IGrainWithStringKey
{
    Task<bool> Exists();

    /// <summary>Returns null when the client has entered, else the reason.</summary>
    Task<JoinFailure?> Enter(EnterRequest request);

    /// <summary>Handles a batch of messages from a client of another server.</summary>
    Task<ReceiveResult> Receive(Guid session, byte[] batch);

    Task Leave(Guid session);
}
