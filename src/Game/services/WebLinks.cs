namespace Marchwyn.Services;

/// <summary>Opens web pages in the system's browser, and new mails in its mail program.</summary>
public static class WebLinks
{
    /// <summary>Supplied by the program that has a desktop; null where there is no browser.</summary>
    public static Action<Uri>? Browser { get; set; }

    /// <summary>Only web addresses qualify: the system would also start programs and open files.</summary>
    public static bool CanOpen(string url) =>
        Browser is not null
        && Uri.TryCreate(url, UriKind.Absolute, out var address)
        && address.Scheme is "http" or "https";

    public static void Open(string url)
    {
        if (CanOpen(url))
            Browser?.Invoke(new Uri(url));
    }

    /// <summary>Adds a query to an address, which may have a query and a fragment of its own.</summary>
    /// <param name="path">Continues the address's path.</param>
    public static string Extend(string url, string query, string path = "")
    {
        string[] parts = url.Split('#', 2);
        string[] page = parts[0].Split('?', 2);
        string start = path.Length > 0 ? page[0].TrimEnd('/') + path : page[0];
        string ownQuery = page.ElementAtOrDefault(1)?.TrimEnd('&') is { Length: > 0 } own ? own + '&' : "";
        string fragment = parts.Length > 1 ? '#' + parts[1] : "";
        return $"{start}?{ownQuery}{query}{fragment}";
    }

    public static bool CanMail(string address) =>
        Browser is not null
        && System.Net.Mail.MailAddress.TryCreate(address, out var parsed)
        && parsed.Address == address
        && Uri.CheckHostName(parsed.Host) == UriHostNameType.Dns;

    /// <summary>Opens a new mail in the system's mail program.</summary>
    public static void OpenMail(string address, string subject, string body)
    {
        if (!CanMail(address))
            return;
        string recipient = Uri.EscapeDataString(address).Replace("%40", "@");
        Browser?.Invoke(
            new Uri($"mailto:{recipient}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}")
        );
    }
}
