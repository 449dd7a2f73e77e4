namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

/// <summary>
/// The client's copy of a room. It keeps its last state after the client has left, so that objects that remain in the
/// level can still query it.
/// </summary>
public sealed class Room
{
    /// <summary>The placeholder before the first room: no name, no players.</summary>
    internal static Room None(RoomPlayer self) => new("", new RoomOptions { IsOpen = false, IsVisible = false }, self);

    private readonly List<RoomPlayer> players = [];
    private readonly RoomOptions options;

    internal Room(string name, RoomOptions options, RoomPlayer self)
    {
        Name = name;
        this.options = options;
        LocalActor = self.Actor;
        Master = self;
    }

    public string Name { get; }
    public bool IsOpen => options.IsOpen;
    public bool IsVisible => options.IsVisible;
    public int MaxPlayers => options.MaxPlayers;
    public PropertyTable Properties => options.Properties;

    /// <summary>In order of joining.</summary>
    public IReadOnlyList<RoomPlayer> Players => players;

    public RoomPlayer Master { get; internal set; }

    /// <summary>The local player's actor number in this room; unchanged when it joins another.</summary>
    public int LocalActor { get; }

    public bool IsLocalMaster => LocalActor != 0 && Master.Actor == LocalActor;

    /// <summary>The actor who controls an object: its owner, or the master for a room object (owner 0).</summary>
    public int ActingOwner(int owner) => owner == 0 ? Master.Actor : owner;

    public RoomPlayer? Find(int actor)
    {
        foreach (var player in players)
        {
            if (player.Actor == actor)
                return player;
        }
        return null;
    }

    internal void Add(RoomPlayer player) => players.Add(player);

    internal void Remove(RoomPlayer player) => players.Remove(player);

    internal void SetAccess(bool isOpen, bool isVisible)
    {
        options.IsOpen = isOpen;
        options.IsVisible = isVisible;
    }
}
