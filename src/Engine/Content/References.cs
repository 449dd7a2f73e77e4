namespace Marchwyn.Engine;

using System.Reflection;
using System.Xml.Linq;

/// <summary>
/// Values that point to other objects of the same file: <c>#name</c> is the object or its component of the wanted
/// class, <c>#name.Component.Action</c> a method that a button calls, with a value in brackets if it takes one.
/// Where several objects have the name, <c>#outer/name</c> is the one somewhere below another.
/// </summary>
internal static class References
{
    public static bool IsReference(Type type) =>
        type == typeof(SceneObject) || typeof(Component).IsAssignableFrom(type) || typeof(Delegate).IsAssignableFrom(type)
        || (ContentValues.ItemType(type) is { } item && IsReference(item));

    public static Func<Making, object?> Read(PlanReader file, Member member, XAttribute attribute)
    {
        var type = member.Type;
        if (ContentValues.ItemType(type) is { } item)
        {
            var parts = attribute.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(part => ReadOne(file, item, attribute, part)).ToList();
            return making => ContentValues.MakeList(type, item, parts.ConvertAll(part => part(making)));
        }
        return ReadOne(file, type, attribute, attribute.Value);
    }

    private static Func<Making, object?> ReadOne(PlanReader file, Type type, XAttribute attribute, string text)
    {
        if (!text.StartsWith('#'))
            throw file.Fault(attribute, $"{attribute.Name.LocalName} is \"{text}\", expected #name of an object in this file");
        bool isAction = typeof(Delegate).IsAssignableFrom(type);
        string[] parts = text[1..].Split('.', isAction ? 3 : 2);
        string[] way = parts[0].Split('/');
        file.Mention(attribute, way[0]);
        if (isAction && parts.Length < 2)
            throw file.Fault(attribute, $"{attribute.Name.LocalName} is \"{text}\", expected #name.Component.Action");
        var place = new Place(file, attribute, text);
        return making =>
        {
            var target = making.Find(file, way[0])!; // mentioned names were checked when the file was read
            foreach (string name in way.Skip(1))
                target = target.Descendant(name) ?? throw place.Fault($"there is no {name} below {target.Name}");
            if (isAction)
                return Bind(place, target, type, parts[^1], parts.Length == 3 ? parts[1] : null);
            return type == typeof(SceneObject) ? target : FindComponent(place, target, type, parts.Length == 2 ? parts[1] : null);
        };
    }

    private static Component FindComponent(Place place, SceneObject target, Type type, string? name)
    {
        foreach (var component in target.Components)
            if (type.IsInstanceOfType(component) && (name is null || component.GetType().Name == name))
                return component;
        throw place.Fault($"{target.Name} has no {name ?? type.Name}");
    }

    private static Delegate Bind(Place place, SceneObject target, Type type, string action, string? component)
    {
        int bracket = action.IndexOf('(');
        string name = bracket < 0 ? action : action[..bracket];
        string? argument = bracket < 0 ? null : action[(bracket + 1)..].TrimEnd(')');
        foreach (var owner in target.Components)
        {
            if (component is not null && !IsNamed(owner.GetType(), component))
                continue;
            foreach (var method in owner.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
                if (method.Name == name && TryBind(type, owner, method, argument) is { } bound)
                    return bound;
        }
        throw place.Fault($"{target.Name} has no action '{action}' that fits");
    }

    private static bool IsNamed(Type? type, string name)
    {
        for (; type is not null; type = type.BaseType)
            if (type.Name == name)
                return true;
        return false;
    }

    private static Delegate? TryBind(Type type, Component owner, MethodInfo method, string? argument)
    {
        if (argument is null)
            return Delegate.CreateDelegate(type, owner, method, throwOnBindFailure: false)
                ?? (method.GetParameters().Length == 0 ? Wrap(type, owner, method, null) : null);
        if (method.GetParameters() is not [var only] || !ContentValues.TryRead(only.ParameterType, argument, out object? value, out _))
            return null;
        return Wrap(type, owner, method, [value]);
    }

    /// <summary>For handlers that take less than the event tells, or a value from the file.</summary>
    private static Delegate? Wrap(Type type, Component owner, MethodInfo method, object?[]? arguments)
    {
        var wrapper = new Wrapper(owner, method, arguments);
        var invoke = type.GetMethod("Invoke")!; // every delegate type has one
        var handler = typeof(Wrapper).GetMethods().FirstOrDefault(found => found.Name == nameof(Wrapper.Call)
            && found.GetParameters().Length == invoke.GetParameters().Length && invoke.ReturnType == typeof(void));
        if (handler is null)
            return null;
        if (handler.IsGenericMethodDefinition)
            handler = handler.MakeGenericMethod([.. invoke.GetParameters().Select(static parameter => parameter.ParameterType)]);
        return Delegate.CreateDelegate(type, wrapper, handler);
    }

    private sealed record Wrapper(Component Owner, MethodInfo Method, object?[]? Arguments)
    {
        public void Call()
        {
            if (Owner.Exists())
                Method.Invoke(Owner, BindingFlags.DoNotWrapExceptions, null, Arguments, null);
        }

        public void Call<T>(T told) => Call();
    }

    private readonly record struct Place(PlanReader File, XAttribute Attribute, string Text)
    {
        public ContentException Fault(string what) => File.Fault(Attribute, $"{Attribute.Name.LocalName} is \"{Text}\", but {what}");
    }
}
