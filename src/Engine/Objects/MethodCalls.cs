/*
 * Looks methods up by reflection on the component's runtime type and caches the overloads per type
 * and name. TryCall picks one overload from that list and invokes it, while Knows only checks for
 * a parameterless one.
 */
namespace Marchwyn.Engine.Objects;

using System.Reflection;

/// <summary>Calls methods by name, including private ones, for delayed calls, messages and animation events.</summary>
internal static class MethodCalls
{
    /// <summary>
    /// DeclaredOnly makes Find visit each class separately, because reflection on a derived type
    /// omits the private methods of its bases.
    /// </summary>
    private const BindingFlags Anywhere =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<(Type, string), MethodInfo[]> Known = [];

    public static bool Knows(Component target, string method) => Array.Exists(Find(target.GetType(), method), IsPlain);

    /// <summary>Calls the overload that accepts the argument, or else the parameterless one.</summary>
    public static bool TryCall(Component target, string method, object? argument)
    {
        var overloads = Find(target.GetType(), method);
        // A null argument has no type to match, so it goes straight to the parameterless overload.
        var fitting = (argument is null ? null : FindTaking(overloads, argument)) ?? Array.Find(overloads, IsPlain);
        if (fitting is null)
            return false;
        try
        {
            // Without this flag the log would show a TargetInvocationException around the method's
            // own exception.
            fitting.Invoke(target, BindingFlags.DoNotWrapExceptions, null, IsPlain(fitting) ? null : [argument], null);
        }
        catch (Exception fault)
        {
            Guard.Report(target, fault);
        }
        // True means a method was found and invoked, even if it threw.
        return true;
    }

    private static bool IsPlain(MethodInfo method) => method.GetParameters().Length == 0;

    private static MethodInfo? FindTaking(MethodInfo[] overloads, object argument) =>
        Array.Find(
            overloads,
            method => method.GetParameters() is [var only] && only.ParameterType.IsInstanceOfType(argument)
        );

    private static MethodInfo[] Find(Type type, string name)
    {
        if (Known.TryGetValue((type, name), out var found))
            return found;
        var all = new List<MethodInfo>();
        // Goes from derived to base, so an override is added first and the base version, sharing
        // its base definition, is skipped.
        for (var place = type; place is not null && place != typeof(object); place = place.BaseType)
            foreach (var method in place.GetMethods(Anywhere))
                if (
                    method.Name == name
                    && !all.Exists(known => known.GetBaseDefinition() == method.GetBaseDefinition())
                )
                    all.Add(method);
        // Empty results are cached too, so a missing name is searched for once per type.
        return Known[(type, name)] = [.. all];
    }
}
