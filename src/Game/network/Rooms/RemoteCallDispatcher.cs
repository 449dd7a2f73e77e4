/*
 * Turns a call's method name into an invocation on one of the view's components. Dispatch walks
 * the components in order, looks the name up in the table that GetMethods builds once per
 * component type, and takes the first overload that accepts the arguments. Only then is the sender
 * checked, and the call ends there whether it was allowed or not.
 */
namespace Marchwyn.Network;

using System.Reflection;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>Finds the component method that a remote call names, checks sender and arguments, and invokes it.</summary>
internal sealed class RemoteCallDispatcher
{
    private const BindingFlags DeclaredInstanceMembers =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly Dictionary<Type, Dictionary<string, List<RemoteMethod>>> methodsByType = [];

    public void Dispatch(NetworkView view, in RemoteCall call, in MessageInfo info)
    {
        // Keeps the last overload that had the name but not the fitting arguments, for the warning
        // at the end. A later overload or component can still take the call.
        RemoteMethod? refused = null;
        var components = view.Object.Components;
        for (int i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (!component.Exists() || !GetMethods(component.GetType()).TryGetValue(call.Method, out var methods))
                continue;
            foreach (var method in methods)
            {
                if (!method.Accepts(call.Arguments))
                {
                    refused = method;
                    continue;
                }
                if (IsAllowed(method, info))
                    method.Invoke(component, call.Arguments, info);
                else
                    Log.Warning($"{call.Method} on {view.Name} is ignored: {info.Sender} may not call it");
                // One call runs at most one method, even if another component has the same name.
                return;
            }
        }
        string reason = refused?.DescribeMistake(call.Arguments) ?? "no component has it";
        Log.Warning($"{call.Method} on {view.Name} is ignored: {reason}");
    }

    /// <summary>
    /// Anybody falls through to the default and is let in.
    /// </summary>
    private static bool IsAllowed(RemoteMethod method, in MessageInfo info) =>
        method.From switch
        {
            Sender.Master => info.IsFromMaster,
            Sender.Owner => info.IsFromOwner,
            _ => true,
        };

    private Dictionary<string, List<RemoteMethod>> GetMethods(Type type)
    {
        if (methodsByType.TryGetValue(type, out var methods))
            return methods;
        methods = [];
        // Climbs from the concrete type to just below Component. Reading the declared methods
        // level by level also finds private methods of base classes, which a lookup on the derived
        // type would leave out, and puts a derived class's overloads first.
        for (
            var declaringType = type;
            declaringType is not null && declaringType != typeof(Component);
            declaringType = declaringType.BaseType
        )
        {
            foreach (var method in declaringType.GetMethods(DeclaredInstanceMembers))
            {
                if (method.GetCustomAttribute<RemoteCallAttribute>() is not { } attribute)
                    continue;
                if (!methods.TryGetValue(method.Name, out var overloads))
                    methods[method.Name] = overloads = [];
                overloads.Add(new RemoteMethod(method, attribute.From));
            }
        }
        return methodsByType[type] = methods;
    }
}
