namespace Marchwyn.Core;

/// <summary>
/// The tuning values. They come from the bundled file and are replaced by the server's; the file's keys are the
/// property names.
/// </summary>
public sealed partial class Balancing : Component
{
    private int goldToGlobesExchangePrice = 2500;
    private int rubiesToGlobesExchangePrice = 2;

    public static Balancing Instance { get; private set; }

    /// <summary>The server's file has been applied.</summary>
    public static bool IsBalancingLoaded { get; private set; }

    public int GoldToGlobesExchangePrice() => goldToGlobesExchangePrice;

    public int RubiesToGlobesExchangePrice() => rubiesToGlobesExchangePrice;

    protected override void Created()
    {
        Instance = this;
        if (World.Current.Settings.ContentFolder is { } content)
            ReadBundledFile(content);
        RemoteSettings.Updated += HandleRemoteSettingsUpdated;
    }

    protected override void Destroyed() => RemoteSettings.Updated -= HandleRemoteSettingsUpdated;

    private void HandleRemoteSettingsUpdated()
    {
        goldToGlobesExchangePrice = RemoteSettings.GetInt("GoldToGlobesExchangePrice", goldToGlobesExchangePrice);
        rubiesToGlobesExchangePrice = RemoteSettings.GetInt("RubiesToGlobesExchangePrice", rubiesToGlobesExchangePrice);
    }
}
