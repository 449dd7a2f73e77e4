namespace Marchwyn.Rooms.Protocol;

using System.Text;

/// <summary>Caches the names that recur in messages, so that reading one allocates nothing.</summary>
internal static class NameCache
{
    // peers choose names too, so a full cache is cleared instead of growing without bound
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
