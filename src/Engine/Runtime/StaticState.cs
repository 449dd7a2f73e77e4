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
    private static readonly Dictionary<Assembly, StaticState> Known = [];

    private readonly List<Action> restorers = [];

    public static StaticState Note(IEnumerable<Assembly> assemblies)
    {
        var together = new StaticState();
        foreach (var assembly in assemblies)
        {
            if (!Known.TryGetValue(assembly, out var state))
                Known[assembly] = state = Read(assembly);
            together.restorers.AddRange(state.restorers);
        }
        return together;
    }

    public void Restore()
    {
        foreach (var restore in restorers)
            restore();
    }

    private static StaticState Read(Assembly assembly)
    {
        var state = new StaticState();
        var types = assembly
            .GetTypes()
            .SelectMany(WithBases)
            .Where(static type => !type.ContainsGenericParameters && !IsGenerated(type))
            .Distinct()
            .ToArray();
        foreach (var type in types)
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        foreach (var type in types)
        foreach (
            var field in type.GetFields(
                BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly
            )
        )
            if (!field.IsLiteral)
                state.Note(field);
        return state;
    }

    /// <summary>A generic base class has static fields of its own for each class that derives from it.</summary>
    private static IEnumerable<Type> WithBases(Type type)
    {
        for (Type? place = type; place?.Assembly == type.Assembly; place = place.BaseType)
            yield return place;
    }

    private static bool IsGenerated(Type type) =>
        type.Name.StartsWith("<>c", StringComparison.Ordinal)
        || type.Name.StartsWith("<PrivateImpl", StringComparison.Ordinal);

    private void Note(FieldInfo field)
    {
        object? value = field.GetValue(null);
        if (!field.IsInitOnly)
            restorers.Add(() => field.SetValue(null, value));
        if (value is Array { Rank: 1 } array)
        {
            var items = (Array)array.Clone();
            restorers.Add(() => items.CopyTo(array, 0));
        }
        else if (value is IDictionary { IsReadOnly: false } dictionary)
            NoteDictionary(dictionary);
        else if (value is IList { IsReadOnly: false, IsFixedSize: false } list)
            NoteList(list);
        else if (value is IEnumerable and not string)
            NoteOther(value);
    }

    private void NoteList(IList list)
    {
        object?[] items = [.. list.Cast<object?>()];
        restorers.Add(() =>
        {
            list.Clear();
            foreach (object? item in items)
                list.Add(item);
        });
    }

    private void NoteDictionary(IDictionary dictionary)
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
    private void NoteOther(object collection)
    {
        var type = collection.GetType();
        if (type.GetMethod("Clear", []) is not { } clear)
            return;
        object?[] items = [.. ((IEnumerable)collection).Cast<object?>()];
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
