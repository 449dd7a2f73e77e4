namespace Marchwyn.Server.Rooms;

using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Lobby;

/// <summary>
/// The UDP port: accepts clients and passes their messages to their sessions, on the network threads. It opens after
/// the TCP port, which two servers cannot share and which therefore decides which of them keeps running.
/// </summary>
internal sealed class UdpServer : INetEventListener, IHostedLifecycleService, INetLogger, IDisposable
{
    private readonly ServerSettings settings;
    private readonly SessionRegistry sessions;
    private readonly AddressLimits limits;
    private readonly Challenges challenges;
    private readonly Matchmaker matchmaker;
    private readonly SendBacklog backlog;
    private readonly IdleShutdown idleShutdown;
    private readonly ThrottledLog log;
    private readonly Refusals refusals;
    private readonly EphemeralKey key = new();
    private readonly NetManager[] managers;

    public UdpServer(
        ServerSettings settings,
        SessionRegistry sessions,
        AddressLimits limits,
        Challenges challenges,
        Matchmaker matchmaker,
        SendBacklog backlog,
        IdleShutdown idleShutdown,
        ThrottledLog log,
        Refusals refusals
    )
    {
        this.settings = settings;
        this.sessions = sessions;
        this.limits = limits;
        this.challenges = challenges;
        this.matchmaker = matchmaker;
        this.backlog = backlog;
        this.idleShutdown = idleShutdown;
        this.log = log;
        this.refusals = refusals;
        managers = [.. Enumerable.Range(0, CountSockets()).Select(_ => CreateManager())];
        NetDebug.Logger = this;
    }

    public Task StartedAsync(CancellationToken cancellationToken)
    {
        if (!managers.All(TryStart))
            throw new ServerStartupException($"UDP port {settings.Port} is in use; --port chooses another one");
        return Task.CompletedTask;
    }

    public Task StoppingAsync(CancellationToken cancellationToken)
    {
        foreach (var manager in managers)
            manager.DisconnectAll([(byte)ConnectionFailure.ServerClosed]);
        return Task.CompletedTask;
    }

    public void Dispose()
    {
        foreach (var manager in managers)
            manager.Stop();
        key.Dispose();
    }

    /// <summary>
    /// The sender's address may be forged until it has answered a challenge. <c>RejectForce</c> sends one packet,
    /// smaller than the request, and keeps no state; <c>Reject</c> would resend it.
    /// </summary>
    public void OnConnectionRequest(ConnectionRequest request)
    {
        var endPoint = request.RemoteEndPoint;
        if (ConnectRequest.Read(request.Data.GetRemainingBytesSpan()) is not { } client)
            request.RejectForce([(byte)ConnectionFailure.WrongVersion]);
        else if (!challenges.TryRedeem(endPoint, client.Challenge))
            request.RejectForce([.. challenges.Issue(endPoint), .. key.PublicKey]);
        else if (
            !client.HasValidSignature(key.PublicKey)
            || key.Agree(client.SessionKey, client.Challenge, isServer: true) is not { } signer
        )
            request.RejectForce([(byte)ConnectionFailure.Misbehaved]);
        else if (!HasPlaceFor(endPoint.Address))
            request.RejectForce([(byte)ConnectionFailure.ServerFull]);
        else
            Accept(request, client, signer);
    }

    private bool HasPlaceFor(IPAddress address)
    {
        var use = limits.For(address);
        bool isServerFull = sessions.Count >= settings.Limits.Players;
        if (!isServerFull && use.Connections < settings.Limits.PlayersPerAddress)
            return true;
        refusals.Report(address, $"limits:{(isServerFull ? "players" : "playersPerAddress")} is reached");
        // who only looks at his menus makes way for a neighbour, and can come back
        return !isServerFull && sessions.TryFreePlace(use, settings.Limits.PlayersPerAddress);
    }

    private void Accept(ConnectionRequest request, ConnectRequest client, PacketSigner signer)
    {
        string region = settings.Region >= 0 ? "" : settings.Regions.ElementAtOrDefault(client.Region) ?? "";
        string lobby = $"{client.Application}/{client.GameVersion}/{region}";
        var peer = PacketFilter.Accept(request, signer);
        var session = new Session(
            peer,
            signer,
            UserSecret.IdOfKey(client.PublicKey),
            lobby,
            matchmaker,
            new ClientLimits(limits.For(peer.Address), settings.Limits, TimeProvider.System),
            backlog,
            log
        );
        peer.Tag = session;
        sessions.Add(session);
        idleShutdown.AddClient();
    }

    public void OnPeerConnected(NetPeer peer) => Transport.Configure(peer);

    public void OnPeerDisconnected(NetPeer peer, DisconnectInfo disconnectInfo)
    {
        if (peer.Tag is not Session session)
            return;
        sessions.Remove(session);
        idleShutdown.RemoveClient();
        session.Close();
    }

    public void OnNetworkReceive(
        NetPeer peer,
        NetPacketReader reader,
        byte channelNumber,
        DeliveryMethod deliveryMethod
    ) => (peer.Tag as Session)?.Receive(reader.GetRemainingBytesSpan());

    public void OnNetworkReceiveUnconnected(
        IPEndPoint remoteEndPoint,
        NetPacketReader reader,
        UnconnectedMessageType messageType
    )
    {
        var packet = reader.GetRemainingBytesSpan();
        if (packet is [(byte)UnconnectedMessage.Probe, ..] && packet.Length == Probe.Size)
            SendUnconnected(UnconnectedMessage.ProbeReply, packet[1..], remoteEndPoint);
        else if (packet is [(byte)UnconnectedMessage.AddressResponse, .. var challenge])
            challenges.TryRedeem(remoteEndPoint, challenge);
    }

    public void OnNetworkError(IPEndPoint endPoint, SocketError socketError) => log.Write($"{endPoint}: {socketError}");

    public void OnMessageDelivered(NetPeer peer, object userData) => (userData as Session)?.HandleAcknowledgement();

    public void OnNetworkLatencyUpdate(NetPeer peer, int latency) => (peer.Tag as Session)?.HandlePing(latency);

    void INetLogger.WriteNet(NetLogLevel level, string str, params object[] args) =>
        log.Write(args.Length == 0 ? str : string.Format(str, args));

    private void SendAddressChallenge(IPEndPoint endPoint) =>
        SendUnconnected(UnconnectedMessage.AddressChallenge, challenges.Issue(endPoint), endPoint);

    private void SendUnconnected(UnconnectedMessage kind, ReadOnlySpan<byte> body, IPEndPoint endPoint) =>
        managers[0].SendUnconnectedMessage([(byte)kind, .. body], endPoint);

    private int CountSockets() =>
        // only Linux balances the load between sockets that share a port
        settings.Embedded || !OperatingSystem.IsLinux()
            ? 1
        : settings.Sockets > 0 ? settings.Sockets
        : Math.Clamp(Environment.ProcessorCount / 2, 1, 4);

    private NetManager CreateManager()
    {
        var filter = new PacketFilter(limits, challenges, SendAddressChallenge);
        var manager = new NetManager(this, filter);
        filter.Manager = manager;
        Transport.Configure(manager);
        manager.UnsyncedEvents = true;
        manager.UnsyncedDeliveryEvent = true;
        manager.AutoRecycle = true;
        manager.EnableStatistics = false;
        manager.UseNativeSockets = true;
        manager.PacketPoolSize = 2_000;
        return manager;
    }

    private bool TryStart(NetManager manager)
    {
        manager.ReuseAddress = managers.Length > 1;
        manager.IPv6Enabled = settings.Address.Length == 0;
        return settings.Address.Length > 0
                ? manager.Start(IPAddress.Parse(settings.Address), IPAddress.IPv6Loopback, settings.Port)
            : settings.Embedded ? manager.Start(IPAddress.Loopback, IPAddress.IPv6Loopback, settings.Port)
            : manager.Start(settings.Port);
    }

    Task IHostedService.StartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    Task IHostedLifecycleService.StartingAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    Task IHostedService.StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    Task IHostedLifecycleService.StoppedAsync(CancellationToken cancellationToken) => Task.CompletedTask;
}
