namespace Marchwyn.Network;

/// <summary>Debug panel with traffic statistics and a button that claims the master role.</summary>
public sealed class NetworkStats : Component
{
    public delegate void OnSwitchToHostHandler();

    public static event OnSwitchToHostHandler? OnSwitchToHost;

    private long lastBytesIn;
    private long lastBytesOut;

    public Text StatsText { get; set; }

    public void SwitchToHost()
    {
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

    private string Format(RoomsClient client, NetworkStatistics now)
    {
        long newOut = now.BytesOut - lastBytesOut;
        long newIn = now.BytesIn - lastBytesIn;
        (lastBytesOut, lastBytesIn) = (now.BytesOut, now.BytesIn);
        return $"""
            Messages: {now.MessagesOut} out, {now.MessagesIn} in, {now.MessagesOut + now.MessagesIn} in all
            Packets: {now.PacketsOut} out, {now.PacketsIn} in
            Out: {now.BytesOut >> 10} KB, {newOut} bytes a second
            In: {now.BytesIn >> 10} KB, {newIn} bytes a second
            Status: {(client.IsMaster ? "Host" : "Client")}
            Clients: {client.Room.Players.Count}, here for {client.SecondsInRoom} s
            """;
    }
}
