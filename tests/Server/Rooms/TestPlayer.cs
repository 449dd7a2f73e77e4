namespace Marchwyn.Tests.Server;

using System.Globalization;
using System.Numerics;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>A real client with a stub game that records its events in order.</summary>
internal sealed class TestPlayer : INetworkObjects, IDisposable
{
    public TestPlayer(RoomsSettings? settings = null, TimeProvider? offlineTime = null)
    {
        Client = new RoomsClient(settings ?? new RoomsSettings(), this, Log.Add, offlineTime);
        Client.Connected += () => Events.Add("connected");
        Client.LobbyJoined += () => Events.Add("lobby");
        Client.Disconnected += () => Events.Add("disconnected");
        Client.ConnectionFailed += cause => Events.Add($"failed {cause}");
        Client.RoomCreated += () => Events.Add("created");
        Client.RoomJoined += () => Events.Add("joined");
        Client.JoinFailed += cause => Events.Add($"no join {cause}");
        Client.RandomJoinFailed += cause => Events.Add($"no random join {cause}");
        Client.RoomLeft += () => Events.Add("left");
        Client.PlayerJoined += player => Events.Add($"+{player.Actor}");
        Client.PlayerLeft += player => Events.Add($"-{player.Actor}");
        Client.MasterChanged += player => Events.Add($"master {player.Actor}");
    }

    public RoomsClient Client { get; }
    public List<string> Events { get; } = [];
    public List<string> Log { get; } = [];
    public Dictionary<string, Action<object?[]>> Methods { get; } = [];
    public Action<int>? CreationHook { get; set; }

    /// <summary>A level stays loading until the test reports it as loaded.</summary>
    public bool AreLevelsSlow { get; set; }
    public HashSet<int> Streamed { get; } = [];

    public string EventText => string.Join(", ", Events);

    /// <summary>The events since the last call.</summary>
    public string TakeEventText()
    {
        string story = EventText;
        Events.Clear();
        return story;
    }

    public void Dispose() => Client.Dispose();

    void INetworkObjects.Create(ObjectRecord created, in MessageInfo info)
    {
        Events.Add(
            string.Create(CultureInfo.InvariantCulture, $"make {created.Template}({string.Join(' ', created.Values)})")
        );
        CreationHook?.Invoke(created.Id);
    }

    void INetworkObjects.Destroy(int id) => Events.Add($"destroy {id}");

    void INetworkObjects.Call(in RemoteCall call, in MessageInfo info)
    {
        Events.Add($"{info.Sender.Actor}:{call.Method}({string.Join(' ', call.Arguments)})");
        if (Methods.TryGetValue(call.Method, out var method))
            method(call.Arguments);
    }

    void INetworkObjects.WriteStreams(StreamBatch batch)
    {
        foreach (int id in Streamed)
        {
            var stream = batch.Begin();
            stream.Write(new Vector2(id, Client.Time));
            stream.Write((byte)7);
            batch.End(id);
        }
    }

    void INetworkObjects.ReadStream(int id, NetworkStream stream, in MessageInfo info) =>
        Events.Add($"stream {id}: {stream.Remaining} {stream.ReadVector2().X} {stream.ReadByte()} {stream.Remaining}");

    void INetworkObjects.LoadLevel(string name)
    {
        Events.Add($"level {name}");
        if (!AreLevelsSlow)
            Client.LevelLoaded(name);
    }
}
