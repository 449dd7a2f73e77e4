namespace Marchwyn.Core;

/// <summary>
/// The numbers by which the game plays. It begins with the file that is shipped with it, and takes a newer one from the
/// server when there is one; keys of that file are the names of the properties.
/// </summary>
public sealed partial class Balancing : Component
{
    private int goldToGlobesExchangePrice = 2500;
    private int rubiesToGlobesExchangePrice = 2;

    public static Balancing Instance { get; private set; }

    /// <summary>The server's file is in force.</summary>
    public static bool IsBalancingLoaded { get; private set; }

    public int GoldToGlobesExchangePrice() => goldToGlobesExchangePrice;

    public int RubiesToGlobesExchangePrice() => rubiesToGlobesExchangePrice;

    protected override void Created()
    {
        Instance = this;
        ReadShippedFile();
        RemoteSettings.Updated += HandleRemoteSettingsUpdated;
    }

    protected override void Destroyed() => RemoteSettings.Updated -= HandleRemoteSettingsUpdated;

    private void HandleRemoteSettingsUpdated()
    {
        goldToGlobesExchangePrice = RemoteSettings.GetInt("GoldToGlobesExchangePrice", goldToGlobesExchangePrice);
        rubiesToGlobesExchangePrice = RemoteSettings.GetInt("RubiesToGlobesExchangePrice", rubiesToGlobesExchangePrice);
    }
}
