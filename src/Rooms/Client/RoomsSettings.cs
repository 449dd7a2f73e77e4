namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

/// <summary>How a client reaches the rooms service, and as whom.</summary>
public sealed class RoomsSettings
{
    /// <summary>Which game this is; players of different applications never meet.</summary>
    public string Application { get; set; } = "";
    public string GameVersion { get; set; } = "";

    /// <summary>Where regions are served that have no host of their own.</summary>
    public string Host { get; set; } = "127.0.0.1";
    public int Port { get; set; } = Transport.DefaultPort;
    public List<Region> Regions { get; set; } = Region.Defaults();

    /// <summary>The region that the home address stands for when the nearest one is wanted.</summary>
    public int HomeRegion { get; set; }

    /// <summary>Kept by the game, it gives the player the same public id each time.</summary>
    public byte[] Secret { get; set; } = UserSecret.Create();

    /// <summary>Streams are written this often.</summary>
    public int StreamsPerSecond { get; set; } = 2;

    /// <summary>Leads the traffic through a relay that can delay and lose it: for tests and debug builds.</summary>
    public bool CanSimulateNetwork { get; set; }
}
