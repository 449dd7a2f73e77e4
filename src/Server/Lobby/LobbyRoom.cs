namespace Marchwyn.Server.Lobby;

using Marchwyn.Rooms.Protocol;

/// <summary>A room as its lobby knows it from the last report.</summary>
/// <param name="refusedAt">When it last let nobody in although its report said so, in UTC ticks; 0: never.</param>
internal sealed class LobbyRoom(RoomReport report, long refusedAt = 0)
{
    private readonly RoomOptions options = ReadOptions(report.Options);

    public long Timestamp => report.Timestamp;

    public long RefusedAt { get; set; } = refusedAt;

    /// <summary>The reported players, plus those sent to the room since.</summary>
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

    public bool Matches(byte maxPlayers, PropertyTable expected) =>
        PlayerCount < options.MaxPlayers && options.Matches(maxPlayers, expected);

    public void ReserveSeat() => PlayerCount++;

    /// <summary>A report that came since the seat was reserved has released it already.</summary>
    public void ReleaseSeat() => PlayerCount = Math.Max(report.PlayerCount, PlayerCount - 1);

    private static RoomOptions ReadOptions(byte[] written)
    {
        var reader = new MessageReader(written);
        return RoomOptions.Read(ref reader);
    }
}
