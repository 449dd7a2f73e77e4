namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Rooms.Rules;

public sealed partial class RoomsClient
{
    private string awaitedLevel = "";
    private string? levelForNextRoom;
    private byte levelNumber;

    /// <summary>The level that the room's master has ordered; an empty text before the first one.</summary>
    public string Level { get; private set; } = "";

    /// <summary>The room's messages wait until the level's objects exist.</summary>
    public bool IsLoadingLevel { get; private set; }

    /// <summary>
    /// Loads a level here and on every client of the room; only the master can. Without a room it is loaded here, and goes with
    /// the room that this client creates next.
    /// </summary>
    public void LoadLevel(string name)
    {
        if (IsInRoom && !IsMaster)
        {
            log($"the level {name} is not loaded: only the master orders one");
            return;
        }
        levelForNextRoom = IsInRoom ? null : name;
        if (IsInRoom)
            OrderLevel(name);
        BeginLevel(name);
    }

    /// <summary>The game says that the objects of the level it was told to load exist now.</summary>
    public void LevelLoaded(string name)
    {
        if (name == awaitedLevel)
            IsLoadingLevel = false;
    }

    private void OrderLevel(string name)
    {
        Level = name;
        levelNumber = RoomState.NextLevel(levelNumber);
        writer.Start(ClientMessage.LoadLevel).Name(name);
        Send(writer);
    }

    private void BeginLevel(string name)
    {
        IsLoadingLevel = true;
        awaitedLevel = name;
        ForgetObjects();
        Guard((objects, name), static one => one.objects.LoadLevel(one.name));
    }

    private void FollowLevel(RoomWelcome welcome)
    {
        levelNumber = welcome.LevelNumber;
        Level = welcome.Level;
        if (welcome.Level.Length > 0)
            BeginLevel(welcome.Level);
        else if (welcome.IsCreated && levelForNextRoom is { } prepared)
            OrderLevel(prepared);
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
        BeginLevel(name);
    }
}
