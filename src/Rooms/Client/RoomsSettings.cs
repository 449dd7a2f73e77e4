namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

/// <summary>The server addresses and the identity of a <see cref="RoomsClient"/>.</summary>
public sealed class RoomsSettings
{
    /// <summary>Which game this is; players of different applications never meet.</summary>
    public string Application { get; set; } = "";
    public string GameVersion { get; set; } = "";

    /// <summary>The server for regions without their own host.</summary>
    public string Host { get; set; } = "127.0.0.1";
    public int Port { get; set; } = Transport.DefaultPort;
    public List<Region> Regions { get; set; } = Region.Defaults();

    /// <summary>The region that <see cref="Host"/> represents in the search for the nearest one.</summary>
    public int HomeRegion { get; set; }

    /// <summary>
    /// The region that <see cref="Region.Best"/> connects to without measuring again. It is forgotten when it can't be
    /// reached.
    /// </summary>
    public int? NearestRegion { get; set; }

    /// <summary>
    /// The seed of the player's signing key; never sent. The game stores it, so that the user id stays the same.
    /// </summary>
    public byte[] Secret { get; set; } = UserSecret.Create();

    /// <summary>Streams are written this often.</summary>
    public int StreamsPerSecond { get; set; } = 2;

    /// <summary>
    /// The time source of online rooms. It must pass like the server's; a test that plays faster than real time gives
    /// both the same one.
    /// </summary>
    public TimeProvider RoomTime { get; set; } = TimeProvider.System;

    /// <summary>Routes the traffic through a <see cref="PacketRelay"/>, for tests and debug builds.</summary>
    public bool CanSimulateNetwork { get; set; }
}
