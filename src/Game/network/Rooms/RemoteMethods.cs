/*
 * Picks the method for a named call among the components of a view. Call asks Of for the methods
 * of each component's type, which are read by reflection once and then kept in known. The first
 * overload whose parameters fit decides the outcome: it is invoked if the sender may call it, and
 * otherwise the call is refused with a warning.
 */
namespace Marchwyn.Network;

using System.Reflection;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>Brings a call by name to the component that has the method.</summary>
internal sealed class RemoteMethods
{
    private const BindingFlags Own =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly Dictionary<Type, Dictionary<string, List<RemoteMethod>>> known = [];

    public void Call(NetworkView view, in RemoteCall call, in MessageInfo info)
    {
        // Tells the two failures apart in the final warning: the name was found but no arguments
        // fitted, or no component has the name.
        bool hasName = false;
        var components = view.Object.Components;
        for (int i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (!component.Exists() || !Of(component.GetType()).TryGetValue(call.Method, out var methods))
                continue;
            hasName = true;
            foreach (var method in methods)
            {
                if (!method.Accepts(call.Arguments))
                    continue;
                if (IsAllowed(method, info))
                    method.Invoke(component, call.Arguments, info);
                else
                    Log.Warning($"{call.Method} on {view.Name} is ignored: {info.Sender} may not call it");
                // A refused sender ends the search too, so no other overload or component is tried
                // for him.
                return;
            }
        }
        Log.Warning(
            $"{call.Method} on {view.Name} is ignored: " + (hasName ? "its arguments don't fit" : "no component has it")
        );
    }

    private static bool IsAllowed(RemoteMethod method, in MessageInfo info) =>
        method.From switch
        {
            Sender.Master => info.IsFromMaster,
            Sender.Owner => info.IsFromOwner,
            _ => true,
        };

    private Dictionary<string, List<RemoteMethod>> Of(Type type)
    {
        if (known.TryGetValue(type, out var methods))
            return methods;
        methods = [];
        // Each level lists just its own methods, so the climb is what brings in inherited ones,
        // private ones included. Component's own methods are left out.
        for (var place = type; place is not null && place != typeof(Component); place = place.BaseType)
        {
            foreach (var method in place.GetMethods(Own))
            {
                if (method.GetCustomAttribute<RemoteCallAttribute>() is not { } mark)
                    continue;
                // Overloads share one list, those of the most derived class first, and Call tries
                // them in that order.
                if (!methods.TryGetValue(method.Name, out var overloads))
                    methods[method.Name] = overloads = [];
                overloads.Add(new RemoteMethod(method, mark.From));
            }
        }
        return known[type] = methods;
    }
}
