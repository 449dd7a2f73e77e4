namespace Marchwyn.Engine.Objects;

using System.Diagnostics.CodeAnalysis;

public static class DestroyableExtensions
{
    /// <summary>False for null and for anything destroyed. Use this instead of a null check.</summary>
    public static bool Exists([NotNullWhen(true)] this Destroyable? target) => target is { IsDestroyed: false };

    /// <summary>The target itself, or null if it was destroyed, for use with <c>?.</c> and <c>??</c>.</summary>
    public static T? OrNull<T>(this T? target)
        where T : Destroyable => target.Exists() ? target : null;
}
