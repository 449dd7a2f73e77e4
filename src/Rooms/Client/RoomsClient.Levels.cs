namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Rooms.Rules;

public sealed partial class RoomsClient
{
    private string loadingLevel = "";
    private string? levelForNextRoom;
    private byte levelNumber;

    /// <summary>The level that the room's master has loaded; empty before the first one.</summary>
    public string Level { get; private set; } = "";

    /// <summary>Changes with each level that the master loads, also when he loads the same one again.</summary>
    public byte LevelNumber => levelNumber;

    /// <summary>While true, the room's messages are deferred until the level's objects exist.</summary>
    public bool IsLoadingLevel { get; private set; }

    /// <summary>
    /// Loads a level here and on every client of the room; only the master can. Outside a room it is loaded locally and
    /// becomes the level of the next room that this client creates.
    /// </summary>
    public void LoadLevel(string name)
    {
        if (IsInRoom && !IsMaster)
        {
            log($"the level {name} is not loaded: only the master may load one");
            return;
        }
        levelForNextRoom = IsInRoom ? null : name;
        if (IsInRoom)
            SendLoadLevel(name);
        BeginLevelLoad(name);
    }

    /// <summary>Called by the game when the objects of the requested level exist.</summary>
    public void LevelLoaded(string name)
    {
        if (name == loadingLevel)
            IsLoadingLevel = false;
    }

    private void SendLoadLevel(string name)
    {
        Level = name;
        levelNumber = RoomState.NextLevel(levelNumber);
        writer.Start(ClientMessage.LoadLevel).Name(name);
        Send(writer);
    }

    private void BeginLevelLoad(string name)
    {
        IsLoadingLevel = true;
        loadingLevel = name;
        UnregisterObjects();
        InvokeSafely((objects, name), static state => state.objects.LoadLevel(state.name));
    }

    private void LoadInitialLevel(RoomSnapshot snapshot)
    {
        levelNumber = snapshot.LevelNumber;
        Level = snapshot.Level;
        if (snapshot.Level.Length > 0)
            BeginLevelLoad(snapshot.Level);
        else if (snapshot.IsCreated && levelForNextRoom is { } prepared)
            SendLoadLevel(prepared);
        levelForNextRoom = null;
    }

    private void ReadLevel(ref MessageReader reader)
    {
        byte number = reader.Byte();
        string name = reader.Name();
        if (!reader.IsComplete)
            return;
        levelNumber = number;
        Level = name;
        BeginLevelLoad(name);
    }
}
