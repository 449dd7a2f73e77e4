/*
 * Decides in every fixed step whether the table of connection indicators is visible, and updates
 * its entries. The table shows when the conditions in isWanted hold and at least one entry has
 * something to display.
 */
namespace Marchwyn.UI;

/// <summary>In debug builds: the ping, and warnings of a low frame rate and of a slow connection.</summary>
public sealed class GuiConnectionIndicators : Component
{
    /// <summary>
    /// Starts at a value that no measured ping has, so the first one is written.
    /// </summary>
    private int shownPing = -1;

    public SceneObject Table { get; set; }
    public Text? PingText { get; set; }
    public Image? PaketLoss { get; set; }
    public Image? LowFps { get; set; }
    public Image? ClientLatency { get; set; }

    protected override void FixedStep()
    {
        var network = NetworkController.Instance;
        bool isWanted =
            DebugController.Verbose
            && network.ShowConnectionIndicators
            && !Multiplayer.Client.IsOffline
            && TimeController.Instance.IsGameRunning;
        // The single | evaluates all four calls, which matters because they also update their
        // indicators; || would stop at the first true one and leave the others stale.
        Table.SetActive(
            isWanted
                && (
                    ShowPing()
                    | Show(LowFps, network.IsLowFps())
                    | Show(PaketLoss, false)
                    | Show(ClientLatency, network.IsConnectionLatencyHigh)
                )
        );
    }

    private static bool Show(Image? warning, bool isShown)
    {
        warning?.Object.SetActive(isShown);
        return isShown && warning is not null;
    }

    private bool ShowPing()
    {
        int ping = Multiplayer.Client.Statistics.RoundTripMilliseconds;
        if (ping != shownPing)
            PingText?.Value = $"Ping {ping}";
        shownPing = ping;
        // With a ping text assigned, the table stays visible as long as it is wanted, even without
        // warnings.
        return PingText is not null;
    }
}
