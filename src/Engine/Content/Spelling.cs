namespace Marchwyn.Engine.Content;

/// <summary>Helps whoever has mistyped a name.</summary>
internal static class Spelling
{
    /// <summary>The known name that begins most like the wrong one, in quotation marks.</summary>
    public static string Closest(string wrong, IEnumerable<string> known) =>
        $"'{known.Order(StringComparer.Ordinal).MaxBy(name => CountSame(wrong, name))}'";

    private static int CountSame(string a, string b)
    {
        int count = 0;
        while (
            count < a.Length && count < b.Length && char.ToLowerInvariant(a[count]) == char.ToLowerInvariant(b[count])
        )
            count++;
        return count;
    }
}
