namespace Marchwyn.Rooms.Protocol;

using System.Text;

/// <summary>Strings of names that come again and again in messages, so that reading one makes no garbage.</summary>
internal static class NameCache
{
    // strangers choose names too: a full table is started anew instead of growing for ever
    private const int MaxEntries = 1024;

    [ThreadStatic]
    private static Dictionary<string, string>? cache;

    public static string Get(ReadOnlySpan<byte> utf8)
    {
        if (utf8.IsEmpty)
            return "";
        Span<char> characters = stackalloc char[Limits.Name];
        var name = characters[..Encoding.UTF8.GetChars(utf8, characters)];

        cache ??= new(StringComparer.Ordinal);
        var lookup = cache.GetAlternateLookup<ReadOnlySpan<char>>();
        if (lookup.TryGetValue(name, out string? text))
            return text;
        if (cache.Count >= MaxEntries)
            cache.Clear();
        text = name.ToString();
        cache.Add(text, text);
        return text;
    }
}
