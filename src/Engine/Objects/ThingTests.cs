namespace Marchwyn.Engine.Objects;

using System.Diagnostics.CodeAnalysis;

public static class ThingTests
{
    /// <summary>False for null and for anything destroyed. Use this instead of a null check.</summary>
    public static bool Exists([NotNullWhen(true)] this Thing? thing) => thing is { IsGone: false };

    /// <summary>The target itself, or null if it was destroyed, for use with <c>?.</c> and <c>??</c>.</summary>
    public static T? OrNull<T>(this T? thing)
        where T : Thing => thing.Exists() ? thing : null;
}
