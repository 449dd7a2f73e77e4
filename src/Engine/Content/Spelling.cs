namespace Marchwyn.Engine.Content;

/// <summary>Suggests a name for a misspelled one in error messages.</summary>
internal static class Spelling
{
    /// <summary>The candidate with the longest common prefix, in quotes.</summary>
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
