namespace Marchwyn.Server.Rooms;

using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Lobby;

/// <summary>
/// The UDP port: lets clients in and hands their messages to their sessions, on the network's own threads.
/// It opens last: the other port, which two servers can't share, has decided by then which of them stays.
/// </summary>
internal sealed class ClientGate : INetEventListener, IHostedLifecycleService, INetLogger, IDisposable
{
    private readonly ServerSettings settings;
    private readonly Sessions sessions;
    private readonly Matchmaker matchmaker;
    private readonly Presence presence;
    private readonly QuietLog log;
    private readonly NetManager[] networks;

    public ClientGate(
        ServerSettings settings,
        Sessions sessions,
        Matchmaker matchmaker,
        Presence presence,
        QuietLog log
    )
    {
        this.settings = settings;
        this.sessions = sessions;
        this.matchmaker = matchmaker;
        this.presence = presence;
        this.log = log;
        networks = [.. Enumerable.Range(0, CountSockets()).Select(_ => CreateNetwork())];
        NetDebug.Logger = this;
    }

    public Task StartedAsync(CancellationToken cancellationToken)
    {
        if (!networks.All(Open))
            throw new ServerFault($"UDP port {settings.Port} is taken; --port chooses another one");
        return Task.CompletedTask;
    }

    public Task StoppingAsync(CancellationToken cancellationToken)
    {
        foreach (var network in networks)
            network.DisconnectAll([(byte)ConnectionFailure.ServerClosed]);
        return Task.CompletedTask;
    }

    public void Dispose()
    {
        foreach (var network in networks)
            network.Stop();
    }

    public void OnConnectionRequest(ConnectionRequest request)
    {
        var greeting = Greeting.Read(request.Data.GetRemainingBytesSpan());
        if (greeting is null)
            request.RejectForce([(byte)ConnectionFailure.WrongVersion]);
        else if (
            sessions.Count >= settings.Limits.Players
            || sessions.CountFrom(request.RemoteEndPoint.Address) >= settings.Limits.PlayersPerAddress
        )
            request.RejectForce([(byte)ConnectionFailure.ServerFull]);
        else
            Welcome(request, greeting);
    }

    private void Welcome(ConnectionRequest request, Greeting greeting)
    {
        string region = settings.Region >= 0 ? "" : settings.Regions.ElementAtOrDefault(greeting.Region) ?? "";
        string lobby = $"{greeting.Application}/{greeting.GameVersion}/{region}";
        var peer = request.Accept();
        var session = new Session(peer, greeting, lobby, matchmaker, settings.Limits, log);
        peer.Tag = session;
        sessions.Add(session);
        presence.Enter();
    }

    public void OnPeerConnected(NetPeer peer) { }

    public void OnPeerDisconnected(NetPeer peer, DisconnectInfo disconnectInfo)
    {
        if (peer.Tag is not Session session)
            return;
        session.Close();
        sessions.Remove(session);
        presence.Leave();
    }

    public void OnNetworkReceive(
        NetPeer peer,
        NetPacketReader reader,
        byte channelNumber,
        DeliveryMethod deliveryMethod
    ) => (peer.Tag as Session)?.Receive(reader.GetRemainingBytesSpan());

    /// <summary>A client measures how near this server is.</summary>
    public void OnNetworkReceiveUnconnected(
        IPEndPoint remoteEndPoint,
        NetPacketReader reader,
        UnconnectedMessageType messageType
    )
    {
        var packet = reader.GetRemainingBytesSpan();
        if (Probe.TryRead(packet, out _))
            networks[0].SendUnconnectedMessage(packet, remoteEndPoint);
    }

    public void OnNetworkError(IPEndPoint endPoint, SocketError socketError) => log.Write($"{endPoint}: {socketError}");

    public void OnNetworkLatencyUpdate(NetPeer peer, int latency) { }

    void INetLogger.WriteNet(NetLogLevel level, string str, params object[] args) =>
        log.Write(args.Length == 0 ? str : string.Format(str, args));

    private int CountSockets() =>
        // elsewhere, sockets that share a port don't share the work
        settings.Embedded || !OperatingSystem.IsLinux()
            ? 1
        : settings.Sockets > 0 ? settings.Sockets
        : Math.Clamp(Environment.ProcessorCount / 2, 1, 4);

    private NetManager CreateNetwork()
    {
        var network = new NetManager(this);
        Transport.Configure(network);
        network.UnsyncedEvents = true;
        network.AutoRecycle = true;
        network.EnableStatistics = false;
        network.UseNativeSockets = true;
        network.PacketPoolSize = 2_000;
        return network;
    }

    private bool Open(NetManager network)
    {
        network.ReuseAddress = networks.Length > 1;
        network.IPv6Enabled = settings.Address.Length == 0;
        return settings.Address.Length > 0
                ? network.Start(IPAddress.Parse(settings.Address), IPAddress.IPv6Loopback, settings.Port)
            : settings.Embedded ? network.Start(IPAddress.Loopback, IPAddress.IPv6Loopback, settings.Port)
            : network.Start(settings.Port);
    }

    Task IHostedService.StartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    Task IHostedLifecycleService.StartingAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    Task IHostedService.StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    Task IHostedLifecycleService.StoppedAsync(CancellationToken cancellationToken) => Task.CompletedTask;
}
