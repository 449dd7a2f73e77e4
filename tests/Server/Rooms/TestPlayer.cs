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
        Client.Connected += () => Notes.Add("connected");
        Client.LobbyJoined += () => Notes.Add("lobby");
        Client.Disconnected += () => Notes.Add("disconnected");
        Client.ConnectionFailed += cause => Notes.Add($"failed {cause}");
        Client.RoomCreated += () => Notes.Add("created");
        Client.RoomJoined += () => Notes.Add("joined");
        Client.JoinFailed += cause => Notes.Add($"no join {cause}");
        Client.RandomJoinFailed += cause => Notes.Add($"no random join {cause}");
        Client.RoomLeft += () => Notes.Add("left");
        Client.PlayerJoined += player => Notes.Add($"+{player.Actor}");
        Client.PlayerLeft += player => Notes.Add($"-{player.Actor}");
        Client.MasterChanged += player => Notes.Add($"master {player.Actor}");
    }

    public RoomsClient Client { get; }
    public List<string> Notes { get; } = [];
    public List<string> Log { get; } = [];
    public Dictionary<string, Action<object?[]>> Methods { get; } = [];
    public Action<int>? CreationHook { get; set; }

    /// <summary>A level stays loading until the test reports it as loaded.</summary>
    public bool AreLevelsSlow { get; set; }
    public HashSet<int> Streamed { get; } = [];

    public string Story => string.Join(", ", Notes);

    /// <summary>The events since the last call.</summary>
    public string TakeStory()
    {
        string story = Story;
        Notes.Clear();
        return story;
    }

    public void Dispose() => Client.Dispose();

    void INetworkObjects.Create(ObjectRecord created, in MessageInfo info)
    {
        Notes.Add(
            string.Create(CultureInfo.InvariantCulture, $"make {created.Template}({string.Join(' ', created.Values)})")
        );
        CreationHook?.Invoke(created.Id);
    }

    void INetworkObjects.Destroy(int id) => Notes.Add($"destroy {id}");

    void INetworkObjects.Call(in RemoteCall call, in MessageInfo info)
    {
        Notes.Add($"{info.Sender.Actor}:{call.Method}({string.Join(' ', call.Arguments)})");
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
        Notes.Add($"stream {id}: {stream.Left} {stream.ReadVector2().X} {stream.ReadByte()} {stream.Left}");

    void INetworkObjects.LoadLevel(string name)
    {
        Notes.Add($"level {name}");
        if (!AreLevelsSlow)
            Client.LevelLoaded(name);
    }
}
