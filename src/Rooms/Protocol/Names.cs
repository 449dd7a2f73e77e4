namespace Marchwyn.Rooms.Protocol;

using System.Text;

/// <summary>Strings of names that come again and again in messages, so that reading one makes no garbage.</summary>
internal static class Names
{
    // strangers choose names too: a full table is started anew instead of growing for ever
    private const int MostKept = 1024;

    [ThreadStatic]
    private static Dictionary<string, string>? known;

    public static string Get(ReadOnlySpan<byte> utf8)
    {
        if (utf8.IsEmpty)
            return "";
        Span<char> characters = stackalloc char[Limits.Name];
        var name = characters[..Encoding.UTF8.GetChars(utf8, characters)];

        known ??= new(StringComparer.Ordinal);
        var lookup = known.GetAlternateLookup<ReadOnlySpan<char>>();
        if (lookup.TryGetValue(name, out string? text))
            return text;
        if (known.Count >= MostKept)
            known.Clear();
        text = name.ToString();
        known.Add(text, text);
        return text;
    }
}
