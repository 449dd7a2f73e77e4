namespace Marchwyn.Profile;

/// <summary>
/// The backend of this run. The game keeps one account for each address, so that a friend's server can neither learn
/// nor wipe the account at home.
/// </summary>
public static class BackendAddress
{
    private static string tunedUrl = "";

    /// <summary>The base of all requests; empty before the save is loaded, or if there is no backend.</summary>
    public static string Url => ToBase(GameServer.Address);

    /// <summary>The preference key under which a value of this backend is saved.</summary>
    public static string GetKey(string key) => GetKey(key, ToBase(GameServer.AccountAddress));

    /// <summary>The preference key of a value that belongs to the server at this URL.</summary>
    public static string GetKey(string key, string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var uri))
            return key;
        // the tuning file travels unencrypted: a forged one must not get a TLS account's key sent as plain text
        string scheme = uri.Scheme == Uri.UriSchemeHttps ? "https://" : "";
        return $"{key}@{scheme}{(uri.IsLoopback ? "localhost" : uri.IdnHost.ToLowerInvariant())}:{uri.Port}";
    }

    /// <summary>Called once, before the account is loaded: a later tuning file must not send its key elsewhere.</summary>
    internal static void ReadFromTuning()
    {
        string url = DebugController.Verbose
            ? Balancing.Instance.DevBackendServerUrl
            : Balancing.Instance.BackendServerUrl;
        // without the server's file, the bundled address would lead to a second account
        string lastUrlKey = GetKey("BackendUrl", GameServer.AccountAddress);
        if (Balancing.IsBalancingLoaded)
            Preferences.Set(lastUrlKey, url);
        else
            url = Preferences.GetText(lastUrlKey, url);
        tunedUrl = url;
    }

    // a query or a missing slash would turn the appended path into another request, or into a part of the host
    private static string ToBase(string gameServer) =>
        Uri.TryCreate(tunedUrl.StartsWith('/') ? gameServer + tunedUrl : tunedUrl, UriKind.Absolute, out var uri)
            ? uri.GetLeftPart(UriPartial.Path).TrimEnd('/') + "/"
            : "";
}
