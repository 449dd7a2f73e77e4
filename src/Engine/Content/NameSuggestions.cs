namespace Marchwyn.Engine.Content;

/// <summary>Suggests a name for a misspelled one in error messages.</summary>
internal static class NameSuggestions
{
    /// <summary>The end of an error message, which names the candidate with the longest common prefix.</summary>
    public static string Expected(string misspelled, IEnumerable<string> candidates) =>
        $"expected a name such as '{Closest(misspelled, candidates)}'";

    private static string? Closest(string misspelled, IEnumerable<string> candidates) =>
        candidates.Order(StringComparer.Ordinal).MaxBy(name => CommonPrefixLength(misspelled, name));

    private static int CommonPrefixLength(string a, string b)
    {
        int count = 0;
        while (
            count < a.Length && count < b.Length && char.ToLowerInvariant(a[count]) == char.ToLowerInvariant(b[count])
        )
            count++;
        return count;
    }
}
