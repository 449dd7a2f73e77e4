namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomsClient
{
    private readonly NetworkStatistics emptyStatistics = new();
    private IServerConnection? connection;
    private Task<Region?>? regionSearch;
    private int requestedRegion;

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
        if (State == ClientState.Connecting && region == requestedRegion)
            return;

        CloseConnection();
        State = ClientState.Connecting;
        RegionCode = requestedRegion = region;
        if (region != Region.Best)
        {
            Open(region);
            return;
        }
        if (settings.NearestRegion is { } nearest)
            Open(nearest);
        else if (GetMeasurableRegions().Length > 1)
            regionSearch = FindNearestRegionAsync();
        else
            Open(settings.HomeRegion);
    }

    /// <summary>Measures the round trips to all regions; null when none replies.</summary>
    public Task<Region?> FindNearestRegionAsync() => RegionFinder.FindNearestAsync(GetMeasurableRegions());

    /// <summary>Ends the connection; <see cref="Disconnected"/> follows between frames.</summary>
    public void Disconnect()
    {
        if (IsOffline || State == ClientState.Disconnected)
            return;
        CloseConnection();
        pending.Enqueue(() => Raise(Disconnected));
    }

    /// <summary>
    /// Switches to offline mode, where the client is ready at once, or back, which leaves it disconnected.
    /// </summary>
    public void PlayOffline(bool isOffline)
    {
        if (isOffline == IsOffline)
            return;
        CloseConnection();
        IsOffline = isOffline;
        if (!isOffline)
            return;
        connection = new OfflineConnection(LocalPlayer.UserId, this, offlineTime, log);
        State = ClientState.Connected;
        clock.Start(offlineTime, 1);
        pending.Enqueue(() => Raise(Connected));
    }

    private void Open(int code)
    {
        RegionCode = code;
        var region = WithHost(
            settings.Regions.Find(candidate => candidate.Code == code) ?? new Region(code, $"region {code}")
        );
        var request = ConnectRequest.Create(settings.Application, settings.GameVersion, code, settings.Secret);
        connection = new UdpConnection(
            region,
            request,
            settings.Secret,
            settings.CanSimulateNetwork ? Conditions : null,
            this
        );
    }

    /// <summary>Regions without their own host share the home server, so only one of them is measured.</summary>
    private Region[] GetMeasurableRegions() =>
        [
            .. settings
                .Regions.Where(region => region.Host.Length > 0 || region.Code == settings.HomeRegion)
                .Select(WithHost),
        ];

    private Region WithHost(Region region) =>
        region.Host.Length > 0 ? region : region with { Host = settings.Host, Port = settings.Port };

    private void FinishRegionSearch()
    {
        if (regionSearch is not { IsCompleted: true })
            return;
        var nearest = regionSearch.IsCompletedSuccessfully ? regionSearch.Result : null;
        regionSearch = null;
        if (nearest is null)
            ((IConnectionListener)this).OnClosed(ConnectionFailure.Unreachable);
        else
            Open(nearest.Code);
    }

    private void CloseConnection()
    {
        regionSearch = null;
        connection?.Dispose();
        connection = null;
        State = ClientState.Disconnected;
        ClearDeferred();
    }

    void IConnectionListener.OnOpened() => EnterLobby();

    void IConnectionListener.OnClosed(ConnectionFailure cause)
    {
        bool wasConnected = IsConnected;
        if (!wasConnected)
            settings.NearestRegion = null;
        CloseConnection();
        Raise(ConnectionFailed, cause);
        if (wasConnected)
            Raise(Disconnected);
    }

    private void EnterLobby()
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
