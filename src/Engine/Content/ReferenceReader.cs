/*
 * Turns attribute text into a function that yields the referenced object, component or delegate.
 * The work has two phases: Read and ReadOne check the text and register each reference while the
 * file is being read, and the function they return looks the target up later, through the
 * Instantiator it is given. Members of a delegate type go through Bind, TryBind and perhaps Wrap;
 * component members go through Find.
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
internal static class ReferenceReader
{
    /// <summary>
    /// A collection type counts as a reference type when its items do, which the recursion on the
    /// item type decides.
    /// </summary>
    public static bool IsReference(Type type) =>
        type == typeof(SceneObject)
        || typeof(Component).IsAssignableFrom(type)
        || typeof(Delegate).IsAssignableFrom(type)
        || (ContentValues.GetItemType(type) is { } item && IsReference(item));

    public static Func<Instantiator, object?> Read(DefinitionReader file, ContentMember member, XAttribute attribute)
    {
        var type = member.Type;
        if (ContentValues.GetItemType(type) is { } item)
        {
            // ToList runs ReadOne on each part now, so malformed text fails during reading and
            // each reference is registered once, however often the list is created later.
            var parts = attribute
                .Value.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(part => ReadOne(file, item, attribute, part))
                .ToList();
            return instantiator => ContentValues.CreateList(type, item, parts.ConvertAll(part => part(instantiator)));
        }
        return ReadOne(file, type, attribute, attribute.Value);
    }

    private static Func<Instantiator, object?> ReadOne(
        DefinitionReader file,
        Type type,
        XAttribute attribute,
        string text
    )
    {
        if (!text.StartsWith('#'))
            throw file.Error(
                attribute,
                $"{attribute.Name.LocalName} is \"{text}\", expected #name of an object in this file"
            );
        var reference = new ObjectReference(text, type);
        // A delegate member needs a method to call, so naming just the object is an error here.
        if (reference is { IsAction: true, Action: null })
            throw file.Error(attribute, $"{attribute.Name.LocalName} is \"{text}\", expected #name.Component.Action");
        // The first lookup in the function below has no null check, so it depends on this
        // registration and the validation that follows from it.
        file.AddReference(attribute, reference);
        return instantiator =>
        {
            // references were validated when the file was read
            var target = instantiator.Find(file, reference.Path[0])!;
            // Each further name is searched below the object found so far; the error therefore
            // names the last object that was reached.
            foreach (string name in reference.Path.Skip(1))
                target =
                    target.FindDescendant(name)
                    ?? throw file.MissingTargetError(attribute, target.Name, $"{name} below it");
            // The throw belongs to the component and delegate branch alone, because ?? binds
            // tighter than the conditional operator.
            return type == typeof(SceneObject)
                ? target
                : (reference.IsAction ? Bind(target, type, reference) : Find(target, reference))
                    ?? throw file.MissingTargetError(attribute, target.Name, reference.ExpectedTarget);
        };
    }

    private static object? Find(SceneObject target, ObjectReference reference) =>
        target.Components.FirstOrDefault(component => reference.Matches(component.GetType()));

    /// <summary>
    /// The first method that binds wins, in component order. One that doesn't fit is skipped, so
    /// another overload or a later component can still match.
    /// </summary>
    private static object? Bind(SceneObject target, Type type, ObjectReference reference)
    {
        foreach (var owner in target.Components)
            if (reference.Matches(owner.GetType()))
                foreach (var method in reference.FindActions(owner.GetType()))
                    if (TryBind(type, owner, method, reference.Argument) is { } bound)
                        return bound;
        return null;
    }

    /// <summary>
    /// Without an argument, a method with a compatible signature is bound directly, and a
    /// parameterless one is wrapped. With an argument, the method must have exactly one parameter
    /// whose type can be read from the text.
    /// </summary>
    private static Delegate? TryBind(Type type, Component owner, MethodInfo method, string? argument)
    {
        if (argument is null)
            return Delegate.CreateDelegate(type, owner, method, throwOnBindFailure: false)
                ?? (method.GetParameters().Length == 0 ? Wrap(type, owner, method, null) : null);
        if (
            method.GetParameters() is not [var only]
            || !ContentValues.TryRead(only.ParameterType, argument, out object? value, out _)
        )
            return null;
        return Wrap(type, owner, method, [value]);
    }

    /// <summary>Adapts a method that ignores the event's argument, or takes a constant from the file.</summary>
    private static Delegate? Wrap(Type type, Component owner, MethodInfo method, object?[]? arguments)
    {
        var adapter = new ActionAdapter(owner, method, arguments);
        var invoke = type.GetMethod("Invoke")!; // every delegate type has one
        // The overload of Call is chosen by the delegate's parameter count. Delegates with a
        // return value or with more than one parameter find none and give null.
        var handler = typeof(ActionAdapter)
            .GetMethods()
            .FirstOrDefault(found =>
                found.Name == nameof(ActionAdapter.Call)
                && found.GetParameters().Length == invoke.GetParameters().Length
                && invoke.ReturnType == typeof(void)
            );
        if (handler is null)
            return null;
        // A delegate can't be created from an open generic method, so T is first set to the
        // delegate's parameter type.
        if (handler.IsGenericMethodDefinition)
            handler = handler.MakeGenericMethod([
                .. invoke.GetParameters().Select(static parameter => parameter.ParameterType),
            ]);
        return Delegate.CreateDelegate(type, adapter, handler);
    }

    private sealed record ActionAdapter(Component Owner, MethodInfo Method, object?[]? Arguments)
    {
        public void Call()
        {
            // DoNotWrapExceptions lets an exception from the method reach the caller as it was
            // thrown, not inside a TargetInvocationException.
            if (Owner.Exists())
                Method.Invoke(Owner, BindingFlags.DoNotWrapExceptions, null, Arguments, null);
        }

        public void Call<T>(T ignored) => Call();
    }
}
