/*
 * Finds instance methods by name through reflection and calls them on a component. Both entry
 * points use Find, which collects the matches from the type and its base classes and caches them.
 * TryCall then picks one overload and logs whatever it throws, so true means that a method was
 * found, not that it succeeded.
 */
namespace Marchwyn.Engine.Objects;

using System.Reflection;

/// <summary>Calls methods by name, including private ones, for delayed calls, messages and animation events.</summary>
internal static class MethodInvoker
{
    private const BindingFlags DeclaredInstanceMethods =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<(Type, string), MethodInfo[]> Cache = [];

    public static bool HasParameterless(Component target, string method) =>
        Array.Exists(Find(target.GetType(), method), IsParameterless);

    /// <summary>Calls the overload that accepts the argument, or else the parameterless one.</summary>
    public static bool TryCall(Component target, string method, object? argument)
    {
        var overloads = Find(target.GetType(), method);
        // A null argument goes straight to the parameterless overload, so a method that takes one
        // parameter is never called with null.
        var overload =
            (argument is null ? null : FindAccepting(overloads, argument)) ?? Array.Find(overloads, IsParameterless);
        if (overload is null)
            return false;
        try
        {
            // Without DoNotWrapExceptions, the log would show a TargetInvocationException around
            // the real one.
            overload.Invoke(
                target,
                BindingFlags.DoNotWrapExceptions,
                null,
                IsParameterless(overload) ? null : [argument],
                null
            );
        }
        catch (Exception exception)
        {
            SafeCall.LogException(target, exception);
        }
        return true;
    }

    private static bool IsParameterless(MethodInfo method) => method.GetParameters().Length == 0;

    private static MethodInfo? FindAccepting(MethodInfo[] overloads, object argument) =>
        Array.Find(
            overloads,
            method => method.GetParameters() is [var only] && only.ParameterType.IsInstanceOfType(argument)
        );

    private static MethodInfo[] Find(Type type, string name)
    {
        if (Cache.TryGetValue((type, name), out var found))
            return found;
        var all = new List<MethodInfo>();
        // GetMethods on a derived type leaves out private methods of its base classes, hence the
        // walk. Derived types come first, so an override is kept and the base version, which
        // shares its base definition, is skipped.
        for (var current = type; current is not null && current != typeof(object); current = current.BaseType)
            foreach (var method in current.GetMethods(DeclaredInstanceMethods))
                if (
                    method.Name == name
                    && !all.Exists(existing => existing.GetBaseDefinition() == method.GetBaseDefinition())
                )
                    all.Add(method);
        return Cache[(type, name)] = [.. all];
    }
}
