namespace Marchwyn.Server.Rooms;

using System.Diagnostics;
using LiteNetLib;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Lobby;

/// <summary>A connected client: in the lobby, or in a room.</summary>
internal sealed partial class Session : Connection
{
    /// <summary>A client who is further behind than that can't play.</summary>
    private const int MaxUnansweredChecks = 3;

    /// <summary>
    /// An honest client acknowledges something between two pings. To one who doesn't, packets are resent only so often:
    /// many of them would otherwise fill the server's line.
    /// </summary>
    private const int MaxPingsWithoutAcknowledgement = 2;
    private const int SlowResendMilliseconds = 2_000;

    /// <summary>Long enough to ask his friends whether it is they, and shorter than a match.</summary>
    private static readonly TimeSpan OwnerMemory = TimeSpan.FromMinutes(3);

    private readonly NetPeer peer;
    private readonly Matchmaker matchmaker;
    private readonly ClientLimits limits;
    private readonly SendBacklog backlog;
    private readonly ThrottledLog log;
    private int refusalCount;
    private volatile IRoomHandle? room;
    private volatile bool isClosed;
    private volatile bool isAbandoned;
    private int waitingPackets;
    private int waitingInRoom;
    private int unansweredChecks;
    private int pingsWithoutAcknowledgement;
    private long lastMessageAt = Stopwatch.GetTimestamp();
    private long? toldAt;

    public Session(
        NetPeer peer,
        PacketSigner signer,
        string userId,
        string lobby,
        Matchmaker matchmaker,
        ClientLimits limits,
        SendBacklog backlog,
        ThrottledLog log
    )
        : base(Guid.NewGuid(), peer.Address)
    {
        this.peer = peer;
        Signer = signer;
        this.matchmaker = matchmaker;
        this.limits = limits;
        this.backlog = backlog;
        this.log = log;
        UserId = userId;
        Lobby = lobby;
    }

    /// <summary>Signs the packets of the connection (<see cref="PacketFilter"/>).</summary>
    public PacketSigner Signer { get; }

    public string UserId { get; }

    /// <summary>What he and the others behind his address do.</summary>
    public AddressUse AddressUse => limits.Address;

    /// <summary>The key of the client's lobby; only players of the same lobby meet.</summary>
    public string Lobby { get; }

    /// <summary>The client has asked for the room list, and not yet got it.</summary>
    public bool WantsRoomList { get; set; }

    /// <summary>
    /// He has just heard that others use the room of his friends' code. If he opens it all the same, he gets another,
    /// whatever they have done since. Later he hears of them anew: they may be his friends.
    /// </summary>
    public bool IsOwnerTold
    {
        get => toldAt is { } time && Stopwatch.GetElapsedTime(time) < OwnerMemory;
        set => toldAt = value ? Stopwatch.GetTimestamp() : null;
    }

    /// <summary>The room that the client is in or is entering.</summary>
    public IRoomHandle? Room
    {
        get => room;
        set => room = value;
    }

    public bool IsInLobby => room is null && !isClosed;

    public bool IsClosed => isClosed;

    /// <summary>The client is in the lobby and waits for no room.</summary>
    public bool IsIdle => IsInLobby && Volatile.Read(ref pendingRequests) == 0;

    /// <summary>When he last sent a message, or came.</summary>
    public long LastMessageAt => Volatile.Read(ref lastMessageAt);

    /// <summary>One reliable message at a time is watched until the client acknowledges it.</summary>
    public bool IsWatching { get; private set; }

    public void Receive(ReadOnlySpan<byte> message)
    {
        Volatile.Write(ref lastMessageAt, Stopwatch.GetTimestamp());
        string? refusal =
            !HasValidSize(message) ? "invalid message size"
            : !limits.MayReceive(message.Length) ? "rate limit exceeded"
            : message[0] < (byte)ClientMessage.LeaveRoom ? QueueRequest(message)
            // without a room the message is dropped: it was sent before the client knew that it had left
            : room?.Receive(this, message);
        if (refusal != null)
            Refuse(refusal);
    }

    public override void Send(ReadOnlySpan<byte> message, bool isReliable)
    {
        if (message[0] == (byte)ServerMessage.Left)
            room = null;
        if (isAbandoned)
            return;
        try
        {
            if (isReliable)
                SendReliably(message);
            else
                peer.Send(message, 0, DeliveryMethod.Unreliable);
        }
        catch (TooBigPacketException) when (!isReliable)
        {
            log.Write($"{this}: a message of {message.Length} bytes is too large to send");
        }
        catch (TooBigPacketException)
        {
            // without it the client would wait forever, or disagree with its room
            Abandon($"cannot be sent a message of {message.Length} bytes", ConnectionFailure.Unknown);
        }
    }

    public override void OnEntered(HostedRoom room) => this.room = room;

    public override void OnLeft() => waitingInRoom = 0;

    public override void HandleWaiting(int bytes)
    {
        waitingInRoom = bytes / SendBacklog.PacketBytes;
        CountWaitingPackets();
    }

    /// <summary>Whether a packet may make so much work (<see cref="PacketFilter"/>).</summary>
    public bool MayWork(int amount) => limits.MayWork(amount);

    /// <summary>Counts a refused message, and disconnects a client that sends too many of them.</summary>
    public void Refuse(string reason)
    {
        bool isOverLimit = !limits.MayRefuse();
        if (isOverLimit)
            Disconnect(ConnectionFailure.Misbehaved);
        if (refusalCount++ == 0 || isOverLimit)
            log.Write($"{this} {(isOverLimit ? $"disconnected after {refusalCount} refusals" : "refused")}: {reason}");
    }

    public void Disconnect(ConnectionFailure reason) => peer.Disconnect([(byte)reason]);

    /// <summary>The client has acknowledged the watched message.</summary>
    public void HandleAcknowledgement()
    {
        unansweredChecks = pingsWithoutAcknowledgement = 0;
        IsWatching = false;
    }

    /// <summary>Called for every ping that the client has answered.</summary>
    public void HandlePing(int latency)
    {
        if (IsWatching && ++pingsWithoutAcknowledgement > MaxPingsWithoutAcknowledgement)
            peer.ResendFixedDelay = SlowResendMilliseconds;
        else
            Transport.AdjustResendDelay(peer, latency);
    }

    /// <summary>
    /// Called every few seconds. A client who acknowledges nothing would otherwise keep his share of the backlog for as
    /// long as he stays.
    /// </summary>
    public void CheckAcknowledgement()
    {
        if (IsWatching && ++unansweredChecks > MaxUnansweredChecks && !isAbandoned)
            Abandon("acknowledges nothing", ConnectionFailure.TimedOut);
        CountWaitingPackets();
    }

    /// <summary>Called when the connection has ended, from either side.</summary>
    public void Close()
    {
        isClosed = true;
        UpdateWaiting(0);
        room?.Leave(this);
    }

    private static bool HasValidSize(ReadOnlySpan<byte> message) =>
        !message.IsEmpty
        && message.Length <= (message[0] == (byte)ClientMessage.Stream ? Limits.StreamMessage : Limits.Message);

    private void SendReliably(ReadOnlySpan<byte> message)
    {
        if (IsWatching)
            peer.Send(message, 0, DeliveryMethod.ReliableOrdered);
        else
        {
            IsWatching = true;
            peer.SendWithDeliveryEvent(message, 0, DeliveryMethod.ReliableOrdered, this);
        }
        CountWaitingPackets();
    }

    private void CountWaitingPackets()
    {
        int packets = waitingInRoom + peer.GetPacketsCountInReliableQueue(0, ordered: true);
        // another thread may close the session between the two lines
        bool areTooMany = !UpdateWaiting(packets);
        if (isClosed)
            UpdateWaiting(0);
        else if (areTooMany && !isAbandoned)
            Abandon("does not acknowledge its messages", ConnectionFailure.TimedOut);
    }

    private bool UpdateWaiting(int packets) => backlog.TryUpdate(ref waitingPackets, packets, AddressUse);

    private void Abandon(string reason, ConnectionFailure cause)
    {
        isAbandoned = true;
        log.Write($"{this} {reason}");
        // a room is in the middle of sending, and must not lose a player until it has finished
        Task.Run(() => Disconnect(cause));
    }

    public override string ToString() => $"{UserId[..8]} at {Address}";
}
