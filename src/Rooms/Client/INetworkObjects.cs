namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

/// <summary>
/// The game's side of the rooms client: the objects that players share. Everything is called on the main thread.
/// </summary>
public interface INetworkObjects
{
    /// <summary>Instantiates the object. Its id and owner are set before any of its hooks runs.</summary>
    void Create(ObjectRecord created, in MessageInfo info);

    /// <summary>Removes an object that another player destroyed, or that belonged to a player who left.</summary>
    void Destroy(int id);

    /// <summary>Calls the method on whichever component of the object has it.</summary>
    void Call(in RemoteCall call, in MessageInfo info);

    /// <summary>Writes the streams of the objects that this client controls.</summary>
    void WriteStreams(StreamBatch batch);

    void ReadStream(int id, NetworkStream stream, in MessageInfo info);

    /// <summary>
    /// Begins to load a level; <see cref="RoomsClient.LevelLoaded"/> tells the client that its objects exist.
    /// </summary>
    void LoadLevel(string name);
}
