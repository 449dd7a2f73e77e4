namespace Marchwyn.Server.Rooms;

using Marchwyn.Rooms.Protocol;

/// <summary>Makes a room one, wherever its players are: all of them enter through it.</summary>
internal interface IRoomGrain : IGrainWithStringKey
{
    /// <summary>Lets a client in, or says why not.</summary>
    Task<JoinFailure?> Enter(RoomEntry entry);

    /// <summary>Takes messages of a client of another server.</summary>
    Task<Reception> Receive(Guid session, byte[] parcel);

    Task Leave(Guid session);

    /// <summary>Forgets a room that is over.</summary>
    Task Close();
}
