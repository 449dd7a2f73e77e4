/*
 * Rewrites the statistics text once a second from a routine that starts on enabling. The client
 * reports only running totals, so Format keeps the byte counts of the previous refresh and shows
 * the differences as rates.
 */
namespace Marchwyn.Network;

/// <summary>Debug panel with traffic statistics and a button that claims the master role.</summary>
public sealed class NetworkStats : Component
{
    public delegate void OnSwitchToHostHandler();

    [PublicAPI]
    public static event OnSwitchToHostHandler? OnSwitchToHost;

    private long lastBytesIn;
    private long lastBytesOut;

    public Text StatsText { get; set; }

    public void SwitchToHost()
    {
        // Outside a room there is no role to claim, and a master already has it; in both cases the
        // event is not raised.
        if (!Multiplayer.Client.IsInRoom || Multiplayer.Client.IsMaster)
            return;
        NetworkController.Instance.GetMasterClient();
        OnSwitchToHost?.Invoke();
    }

    protected override void Enabled() => StartRoutine(Refresh());

    private IEnumerator<Wait> Refresh()
    {
        while (true)
        {
            var client = Multiplayer.Client;
            StatsText.Value = Format(client, client.Statistics);
            yield return Wait.Seconds(1);
        }
    }

    private string Format(RoomsClient client, NetworkStatistics stats)
    {
        // This is a rate per second only because Refresh waits one second between calls: 5000
        // bytes after 3800 gives 1200. The first call subtracts zero.
        long outPerSecond = stats.BytesOut - lastBytesOut;
        long inPerSecond = stats.BytesIn - lastBytesIn;
        (lastBytesOut, lastBytesIn) = (stats.BytesOut, stats.BytesIn);
        // Shifting by 10 divides by 1024 and rounds down, so 2047 bytes show as 1 KB.
        return $"""
            Messages: {stats.MessagesOut} out, {stats.MessagesIn} in, {stats.MessagesOut + stats.MessagesIn} in all
            Packets: {stats.PacketsOut} out, {stats.PacketsIn} in
            Out: {stats.BytesOut >> 10} KB, {outPerSecond} bytes a second
            In: {stats.BytesIn >> 10} KB, {inPerSecond} bytes a second
            Status: {(client.IsMaster ? "Host" : "Client")}
            Clients: {client.Room.Players.Count}, here for {client.SecondsInRoom} s
            """;
    }
}
