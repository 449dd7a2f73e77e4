namespace Marchwyn.Tests.Game;

using System.Numerics;
using Marchwyn.Network;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Marchwyn.SwarmLogic;

/// <summary>A real client without a game behind it, which sends whatever a test wants.</summary>
internal sealed class HostilePlayer : INetworkObjects, IDisposable
{
    /// <param name="secret">Of the account that it uses; null for one of its own.</param>
    public HostilePlayer(RoomsSettings game, byte[]? secret = null) =>
        Client = new RoomsClient(
            new RoomsSettings
            {
                Port = game.Port,
                Application = game.Application,
                GameVersion = game.GameVersion,
                Secret = secret ?? UserSecret.Create(),
            },
            this
        );

    public RoomsClient Client { get; }
    public int Actor => Client.LocalPlayer.Actor;

    // view ids of its own first army and swarm
    public int Army { get; private set; }
    public List<int> Swarms { get; } = [];

    public List<RemoteCall> ReceivedCalls { get; } = [];

    /// <summary>What it streams for one of its swarms, the first by default.</summary>
    public Action<NetworkStream>? Stream { get; set; }

    public int StreamedSwarm { get; set; }

    /// <summary>The creation data of an honest player's army and first swarm.</summary>
    public UnitValues Values(Action<UnitValues>? change = null)
    {
        var values = new UnitValues
        {
            OwnerID = Actor,
            PlayerType = 1,
            BoidCount = 10,
            HeroID = 100,
            IsActive = true,
            SpawnPosition = new Vector2(40, -60),
        };
        change?.Invoke(values);
        return values;
    }

    public int Create(string template, UnitValues values) =>
        Client.CreateObject(template, Vector3.Zero, Quaternion.Identity, values.WriteBytes());

    public void CreateBot(int id)
    {
        byte[] values = Values(bot => (bot.OwnerID, bot.PlayerType) = (id, 2)).WriteBytes();
        Client.CreateRoomObject("SwarmGroup", Vector3.Zero, Quaternion.Identity, values);
    }

    /// <summary>Creates an army with its four swarms and announces it, as the game does.</summary>
    public void CreateArmy(Action<UnitValues>? change = null, Action<SwarmPackage>? changeState = null)
    {
        var values = Values(change);
        Army = Create("SwarmGroup", values);
        Swarms.Clear();
        Swarms.Add(StreamedSwarm = Create("Swarm", values));
        Announce(Swarms[0], values.BoidCount, changeState);
        (values.IsActive, values.BoidCount) = (false, 0);
        for (int i = 0; i < 3; i++)
            Swarms.Add(Create("Swarm", values));
    }

    public void Announce(int swarm, ushort soldiers, Action<SwarmPackage>? change = null) =>
        Call(Army, "OnInitGroupUpdate", State(swarm, soldiers, change).WriteBytes(), -1);

    public GroupPackage State(int swarm, ushort soldiers, Action<SwarmPackage>? change = null)
    {
        var package = new SwarmPackage
        {
            SwarmID = swarm,
            BoidCount = soldiers,
            SwarmAtTarget = true,
            SubSwarmState = SwarmController.SubSwarmState.Normal,
        };
        change?.Invoke(package);
        return new GroupPackage { Timestamp = Client.TimeInSeconds, SwarmPackages = [package] };
    }

    public void Call(int id, string method, params object?[] arguments) =>
        Client.Call(id, method, CallTarget.Others, arguments);

    public void Dispose() => Client.Dispose();

    void INetworkObjects.Create(ObjectRecord created, in MessageInfo info) { }

    void INetworkObjects.Destroy(int id) { }

    void INetworkObjects.Call(in RemoteCall call, in MessageInfo info) => ReceivedCalls.Add(call);

    void INetworkObjects.WriteStreams(StreamBatch batch)
    {
        if (Stream is null)
            return;
        Stream(batch.Begin());
        batch.End(StreamedSwarm);
    }

    void INetworkObjects.ReadStream(int id, NetworkStream stream, in MessageInfo info) { }

    void INetworkObjects.LoadLevel(string name) => Client.LevelLoaded(name);
}
