namespace Marchwyn.Engine.Data;

public static class ListExtensions
{
    /// <summary>The first match, or null. Unlike a capturing lambda, a static one with a key doesn't allocate.</summary>
    public static T? Find<T, TKey>(this IReadOnlyList<T> items, TKey key, Func<T, TKey, bool> matches)
        where T : class
    {
        for (int i = 0; i < items.Count; i++)
            if (matches(items[i], key))
                return items[i];
        return null;
    }
}
