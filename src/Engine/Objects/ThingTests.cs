namespace Marchwyn.Engine.Objects;

using System.Diagnostics.CodeAnalysis;

public static class ThingTests
{
    /// <summary>The one test for "is it there": false for null and for everything destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this Thing? thing) => thing is { IsGone: false };

    /// <summary>The thing itself, or null when it was destroyed, for use with <c>?.</c> and <c>??</c>.</summary>
    public static T? OrNull<T>(this T? thing)
        where T : Thing => thing.Exists() ? thing : null;
}
