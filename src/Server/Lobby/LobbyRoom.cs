namespace Marchwyn.Server.Lobby;

using Marchwyn.Rooms.Protocol;

/// <summary>A room as its lobby remembers it.</summary>
internal sealed class LobbyRoom(RoomReport report)
{
    private readonly RoomOptions options = ReadOptions(report.Options);

    public long Stamp => report.Stamp;

    /// <summary>Players in it, and those who have been sent there since the last report.</summary>
    public int PlayerCount { get; private set; } = report.PlayerCount;

    public bool IsVisible => options.IsVisible;

    public RoomListing Listing =>
        new(
            report.Name,
            PlayerCount,
            options.MaxPlayers,
            options.IsOpen,
            new PropertyTable(options.Properties.Where(property => options.LobbyProperties.Contains(property.Key)))
        );

    public bool Suits(byte maxPlayers, PropertyTable expected) =>
        PlayerCount < options.MaxPlayers && options.Matches(maxPlayers, expected);

    public void SendOnePlayer() => PlayerCount++;

    public bool IsSame(RoomReport other) =>
        PlayerCount == other.PlayerCount && report.Options.AsSpan().SequenceEqual(other.Options);

    private static RoomOptions ReadOptions(byte[] written)
    {
        var reader = new MessageReader(written);
        return RoomOptions.Read(ref reader);
    }
}
