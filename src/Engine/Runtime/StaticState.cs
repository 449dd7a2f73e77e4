/*
 * Turns the static fields of the given assemblies into a list of actions that put their values
 * back. World captures them before it builds its systems and restores them last when it is
 * disposed. Each assembly is read once per process and cached, so later worlds return to the state
 * of that first reading. Copies are shallow: an object held in a field or collection keeps changes
 * made to its own members.
 */
namespace Marchwyn.Engine.Runtime;

using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

/// <summary>
/// A snapshot of the game's static fields after their initialisers have run. It is restored when a world closes, so
/// that no state leaks into the next one.
/// </summary>
internal sealed class StaticState
{
    private static readonly Dictionary<Assembly, StaticState> Cache = [];

    private readonly List<Action> restorers = [];

    public static StaticState Capture(IEnumerable<Assembly> assemblies)
    {
        // A fresh instance gathers the restorers, so that the cached state of one assembly does
        // not grow by those of another.
        var combined = new StaticState();
        foreach (var assembly in assemblies)
        {
            if (!Cache.TryGetValue(assembly, out var state))
                Cache[assembly] = state = Read(assembly);
            combined.restorers.AddRange(state.restorers);
        }
        return combined;
    }

    public void Restore()
    {
        foreach (var restore in restorers)
            restore();
    }

    private static StaticState Read(Assembly assembly)
    {
        var state = new StaticState();
        // Open generic types have no static values to read; their closed forms come in through
        // WithBaseTypes. Classes that share a base yield it repeatedly, and Distinct keeps its
        // fields from being captured twice.
        var types = assembly
            .GetTypes()
            .SelectMany(WithBaseTypes)
            .Where(static type => !type.ContainsGenericParameters && !IsGenerated(type))
            .Distinct()
            .ToArray();
        // All initialisers run before the first field is read, because one may change the static
        // fields of another type.
        foreach (var type in types)
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        foreach (var type in types)
        foreach (
            var field in type.GetFields(
                BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly
            )
        )
            if (!field.IsLiteral)
                state.Capture(field);
        return state;
    }

    /// <summary>A generic base class has static fields of its own for each class that derives from it.</summary>
    private static IEnumerable<Type> WithBaseTypes(Type type)
    {
        // Stops at the first base class from another assembly, or at the end of the chain, where
        // the null assembly does not match.
        for (Type? current = type; current?.Assembly == type.Assembly; current = current.BaseType)
            yield return current;
    }

    private static bool IsGenerated(Type type) =>
        type.Name.StartsWith("<>c", StringComparison.Ordinal)
        || type.Name.StartsWith("<PrivateImpl", StringComparison.Ordinal);

    private void Capture(FieldInfo field)
    {
        object? value = field.GetValue(null);
        // Reflection cannot assign a readonly static field once its type is initialised, so for
        // those only the contents are restored. For others the old reference returns first, and
        // the contents then go into that same object.
        if (!field.IsInitOnly)
            restorers.Add(() => field.SetValue(null, value));
        if (value is Array { Rank: 1 } array)
        {
            var items = (Array)array.Clone();
            restorers.Add(() => items.CopyTo(array, 0));
        }
        else if (value is IDictionary { IsReadOnly: false } dictionary)
            CaptureDictionary(dictionary);
        else if (value is IList { IsReadOnly: false, IsFixedSize: false } list)
            CaptureList(list);
        else if (value is IEnumerable and not string)
            CaptureCollection(value);
    }

    private void CaptureList(IList list)
    {
        object?[] items = [.. list.Cast<object?>()];
        restorers.Add(() =>
        {
            list.Clear();
            foreach (object? item in items)
                list.Add(item);
        });
    }

    private void CaptureDictionary(IDictionary dictionary)
    {
        // use the dictionary enumerator: the plain one yields generic key-value pairs
        var items = new List<DictionaryEntry>();
        for (var entry = dictionary.GetEnumerator(); entry.MoveNext(); )
            items.Add(entry.Entry);
        restorers.Add(() =>
        {
            dictionary.Clear();
            foreach (var item in items)
                dictionary.Add(item.Key, item.Value);
        });
    }

    /// <summary>Sets, queues and stacks: cleared, then refilled with their initial items.</summary>
    private void CaptureCollection(object collection)
    {
        var type = collection.GetType();
        // A type without a public, parameterless Clear cannot be emptied, so its contents are left
        // alone.
        if (type.GetMethod("Clear", []) is not { } clear)
            return;
        object?[] items = [.. ((IEnumerable)collection).Cast<object?>()];
        // A stack enumerates from the top: after pushes of 1, 2, 3 it yields 3, 2, 1. Reversing
        // makes the refill push 1 first.
        if (type.Name.StartsWith("Stack", StringComparison.Ordinal))
            Array.Reverse(items);
        var add = type.GetMethod("Add") ?? type.GetMethod("Enqueue") ?? type.GetMethod("Push");
        restorers.Add(() =>
        {
            clear.Invoke(collection, null);
            foreach (object? item in items)
                add?.Invoke(collection, [item]);
        });
    }
}
