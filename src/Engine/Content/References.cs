/*
 * Resolves references written in attributes in two steps. Read and ReadOne parse the text into a
 * Reference, report bad syntax and mention the reference to the PlanReader; the function they
 * return runs during a Making, when it can find the real objects. From the target object, Find
 * picks a component and Bind builds a delegate, and either one's null becomes an error that says
 * what the target lacks.
 */
namespace Marchwyn.Engine.Content;

using System.Reflection;
using System.Xml.Linq;
using Marchwyn.Engine.Objects;

/// <summary>
/// Reads references to other objects of the same file. <c>#name</c> is the object, or its component of the member's
/// type. <c>#name.Component.Action</c> is a method, with an optional argument in parentheses. <c>#outer/name</c>
/// selects a descendant where several objects have the name.
/// </summary>
internal static class References
{
    public static bool IsReference(Type type) =>
        type == typeof(SceneObject)
        || typeof(Component).IsAssignableFrom(type)
        || typeof(Delegate).IsAssignableFrom(type)
        || (ContentValues.ItemType(type) is { } item && IsReference(item));

    /// <summary>
    /// A list attribute is split at spaces, so "#a #b" gives two parts, and an attribute with only
    /// spaces gives an empty list.
    /// </summary>
    public static Func<Making, object?> Read(PlanReader file, Member member, XAttribute attribute)
    {
        var type = member.Type;
        if (ContentValues.ItemType(type) is { } item)
        {
            var parts = attribute
                .Value.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(part => ReadOne(file, item, attribute, part))
                .ToList();
            // The parts are resolved anew for each Making, so the items are those found in that
            // run.
            return making => ContentValues.MakeList(type, item, parts.ConvertAll(part => part(making)));
        }
        return ReadOne(file, type, attribute, attribute.Value);
    }

    private static Func<Making, object?> ReadOne(PlanReader file, Type type, XAttribute attribute, string text)
    {
        // This must come before the Reference is constructed, since its constructor drops the
        // first character without looking at it.
        if (!text.StartsWith('#'))
            throw file.Fault(
                attribute,
                $"{attribute.Name.LocalName} is \"{text}\", expected #name of an object in this file"
            );
        // For a delegate member, "#door.Door.Open(3)" gives the way "door", component "Door",
        // action "Open" and argument "3". "#door.Open" has just two parts, so the component is
        // null and a component of any class with an Open method fits.
        var reference = new Reference(text, type);
        if (reference is { IsAction: true, Action: null })
            throw file.Fault(attribute, $"{attribute.Name.LocalName} is \"{text}\", expected #name.Component.Action");
        file.Mention(attribute, reference);
        return making =>
        {
            var target = making.Find(file, reference.Way[0])!; // references were validated when the file was read
            // The first name was looked up in the file; the others narrow it down, so
            // "#outer/name" ends at the descendant called name.
            foreach (string name in reference.Way.Skip(1))
                target = target.Descendant(name) ?? throw file.Lacks(attribute, target.Name, $"{name} below it");
            return type == typeof(SceneObject)
                ? target
                : (reference.IsAction ? Bind(target, type, reference) : Find(target, reference))
                    ?? throw file.Lacks(attribute, target.Name, reference.Wanted);
        };
    }

    /// <summary>
    /// Where several components fit, the first in the object's order is taken.
    /// </summary>
    private static object? Find(SceneObject target, Reference reference) =>
        target.Components.FirstOrDefault(component => reference.Fits(component.GetType()));

    /// <summary>
    /// Fits only promises that a method of that name exists. Whether its signature suits the
    /// delegate is settled by TryBind, which is why the search goes on after a null.
    /// </summary>
    private static object? Bind(SceneObject target, Type type, Reference reference)
    {
        foreach (var owner in target.Components)
            if (reference.Fits(owner.GetType()))
                foreach (var method in reference.ActionsOf(owner.GetType()))
                    if (TryBind(type, owner, method, reference.Argument) is { } bound)
                        return bound;
        return null;
    }

    private static Delegate? TryBind(Type type, Component owner, MethodInfo method, string? argument)
    {
        // For a member of type Action<float>, a method Stop() can't be bound directly, so it is
        // wrapped and the event's number is dropped.
        if (argument is null)
            return Delegate.CreateDelegate(type, owner, method, throwOnBindFailure: false)
                ?? (method.GetParameters().Length == 0 ? Wrap(type, owner, method, null) : null);
        if (
            method.GetParameters() is not [var only]
            || !ContentValues.TryRead(only.ParameterType, argument, out object? value, out _)
        )
            return null;
        // The constant is converted once, here, and passed on each call in place of whatever the
        // event supplies.
        return Wrap(type, owner, method, [value]);
    }

    /// <summary>Adapts a method that ignores the event's argument, or takes a constant from the file.</summary>
    private static Delegate? Wrap(Type type, Component owner, MethodInfo method, object?[]? arguments)
    {
        var wrapper = new Wrapper(owner, method, arguments);
        var invoke = type.GetMethod("Invoke")!; // every delegate type has one
        // GetMethods returns public methods only, so both Call overloads must stay public to be
        // found.
        var handler = typeof(Wrapper)
            .GetMethods()
            .FirstOrDefault(found =>
                found.Name == nameof(Wrapper.Call)
                && found.GetParameters().Length == invoke.GetParameters().Length
                && invoke.ReturnType == typeof(void)
            );
        if (handler is null)
            return null;
        if (handler.IsGenericMethodDefinition)
            handler = handler.MakeGenericMethod([
                .. invoke.GetParameters().Select(static parameter => parameter.ParameterType),
            ]);
        return Delegate.CreateDelegate(type, wrapper, handler);
    }

    private sealed record Wrapper(Component Owner, MethodInfo Method, object?[]? Arguments)
    {
        public void Call()
        {
            // Nothing is called once the owner no longer exists. A method's return value is
            // discarded.
            if (Owner.Exists())
                Method.Invoke(Owner, BindingFlags.DoNotWrapExceptions, null, Arguments, null);
        }

        /// <summary>
        /// Generic because a delegate with a value-type parameter, such as Action&lt;float&gt;,
        /// binds only to a method with exactly that parameter type.
        /// </summary>
        public void Call<T>(T told) => Call();
    }
}
