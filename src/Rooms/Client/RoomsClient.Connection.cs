namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomsClient
{
    private readonly NetworkStatistics noStatistics = new();
    private ILink? link;
    private Task<Region?>? search;
    private int askedRegion;

    /// <summary>Code of the region that the client is connected to, or connects to.</summary>
    public int RegionCode { get; private set; } = Region.Best;

    /// <summary>The server is simulated on this device, and nobody else can join the room.</summary>
    public bool IsOffline { get; private set; }

    /// <summary>Applies when <see cref="RoomsSettings.CanSimulateNetwork"/> was set before connecting.</summary>
    public NetworkConditions Conditions { get; } = new();

    /// <summary>Connects to a region by its code, or to the nearest with <see cref="Region.Best"/>.</summary>
    public void Connect(int region = Region.Best)
    {
        if (IsOffline || IsConnected)
        {
            log("Connect ignored: " + (IsOffline ? "the client is offline" : "already connected"));
            return;
        }
        if (State == ClientState.Connecting && region == askedRegion)
            return;

        CloseLink();
        State = ClientState.Connecting;
        RegionCode = askedRegion = region;
        if (region != Region.Best)
        {
            Open(region);
            return;
        }
        // regions without their own host share the home server, so only one of them is measured
        var candidates = settings
            .Regions.Where(candidate => candidate.Host.Length > 0 || candidate.Code == settings.HomeRegion)
            .ToArray();
        if (candidates.Length > 1)
            search = RegionFinder.NearestAsync(Array.ConvertAll(candidates, Locate));
        else
            Open(settings.HomeRegion);
    }

    /// <summary>Ends the connection; <see cref="Disconnected"/> follows between frames.</summary>
    public void Disconnect()
    {
        if (IsOffline || State == ClientState.Disconnected)
            return;
        CloseLink();
        pending.Enqueue(() => Raise(Disconnected));
    }

    /// <summary>
    /// Switches to offline mode, where the client is ready at once, or back, which leaves it disconnected.
    /// </summary>
    public void PlayOffline(bool isOffline)
    {
        if (isOffline == IsOffline)
            return;
        CloseLink();
        IsOffline = isOffline;
        if (!isOffline)
            return;
        link = new OfflineLink(LocalPlayer.UserId, this, offlineTime, log);
        State = ClientState.Connected;
        clock.Start(offlineTime, 1);
        pending.Enqueue(() => Raise(Connected));
    }

    private void Open(int code)
    {
        RegionCode = code;
        var region = Locate(
            settings.Regions.Find(candidate => candidate.Code == code) ?? new Region(code, $"region {code}")
        );
        var request = ConnectRequest.Create(settings.Application, settings.GameVersion, code, settings.Secret);
        link = new NetworkLink(region, request, settings.Secret, settings.CanSimulateNetwork ? Conditions : null, this);
    }

    private Region Locate(Region region) =>
        region.Host.Length > 0 ? region : region with { Host = settings.Host, Port = settings.Port };

    private void FinishSearch()
    {
        if (search is not { IsCompleted: true })
            return;
        var nearest = search.IsCompletedSuccessfully ? search.Result : null;
        search = null;
        if (nearest is null)
            ((ILinkListener)this).Closed(ConnectionFailure.Unreachable);
        else
            Open(nearest.Code);
    }

    private void CloseLink()
    {
        search = null;
        link?.Dispose();
        link = null;
        State = ClientState.Disconnected;
        ClearDeferred();
    }

    void ILinkListener.Opened() => ReachLobby();

    void ILinkListener.Closed(ConnectionFailure cause)
    {
        bool wasConnected = IsConnected;
        CloseLink();
        Raise(ConnectionFailed, cause);
        if (wasConnected)
            Raise(Disconnected);
    }

    private void ReachLobby()
    {
        State = ClientState.Connected;
        Raise(Connected);
        // a handler may have asked for a room already, and offline there is no lobby
        if (State != ClientState.Connected || IsOffline)
            return;
        State = ClientState.InLobby;
        Raise(LobbyJoined);
    }
}
