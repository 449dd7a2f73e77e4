namespace Marchwyn.Engine;

using System.Reflection;

/// <summary>Finds and calls methods by name, private ones too: for delayed calls, messages and animation events.</summary>
internal static class MethodCalls
{
    private const BindingFlags Anywhere =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<(Type, string), MethodInfo[]> Known = [];

    public static bool Knows(Component target, string method) => Find(target.GetType(), method).Length > 0;

    /// <summary>Calls the overload that fits: the one without parameters unless an argument is given.</summary>
    public static bool TryCall(Component target, string method, object? argument)
    {
        var overloads = Find(target.GetType(), method);
        var fitting = argument is null ? null : Array.Find(overloads, found => Takes(found, argument));
        fitting ??= Array.Find(overloads, static found => found.GetParameters().Length == 0);
        if (fitting is null)
            return false;
        try
        {
            object?[]? arguments = fitting.GetParameters().Length == 0 ? null : [argument];
            fitting.Invoke(target, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        }
        catch (Exception fault)
        {
            Guard.Report(target, fault);
        }
        return true;
    }

    private static bool Takes(MethodInfo method, object argument) =>
        method.GetParameters() is [var only] && only.ParameterType.IsInstanceOfType(argument);

    private static MethodInfo[] Find(Type type, string name)
    {
        if (Known.TryGetValue((type, name), out var found))
            return found;
        var all = new List<MethodInfo>();
        for (var place = type; place is not null && place != typeof(object); place = place.BaseType)
            foreach (var method in place.GetMethods(Anywhere))
                if (method.Name == name && !all.Exists(known => known.GetBaseDefinition() == method.GetBaseDefinition()))
                    all.Add(method);
        return Known[(type, name)] = [.. all];
    }
}
