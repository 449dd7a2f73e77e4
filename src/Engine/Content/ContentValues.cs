/*
 * Converts attribute text to typed values through a table that gives each type a parser and a
 * phrase for the valid format. TryRead looks the type up; for an unknown one, CreateReader
 * composes a parser, recursing for nullable and item types, and the table keeps it. A parser
 * signals invalid text by returning null, which TryRead turns into false, so that the caller can
 * report the phrase with a location. Other code adds its own types with Register.
 */
namespace Marchwyn.Engine.Content;

using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Parses the attribute values of content files.</summary>
public static class ContentValues
{
    private static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;
    /// <summary>
    /// GetOrAdd runs its factory outside the dictionary's locks, so CreateReader may call GetOrAdd
    /// again for an inner type. Since null means failure, a parser can't yield null as a valid
    /// value.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, (Func<string, object?> Read, string Expected)> Readers = new()
    {
        [typeof(string)] = (static text => text, "a text"),
        [typeof(float)] = (static text => InvariantNumber.TryParse(text, out float number) ? number : null, "a number"),
        [typeof(double)] = (
            static text => InvariantNumber.TryParse(text, out float number) ? (double)number : null,
            "a number"
        ),
        [typeof(bool)] = (
            static text =>
                text switch
                {
                    "true" => true,
                    "false" => false,
                    _ => null,
                },
            "true or false"
        ),
        [typeof(Vector2)] = (
            static text => ParseNumbers(text, 2) is [var x, var y] ? new Vector2(x, y) : null,
            "two numbers"
        ),
        [typeof(Vector3)] = (
            static text => ParseNumbers(text, 3) is [var x, var y, var z] ? new Vector3(x, y, z) : null,
            "three numbers"
        ),
        [typeof(Vector4)] = (
            static text => ParseNumbers(text, 4) is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : null,
            "four numbers"
        ),
        [typeof(Quaternion)] = (
            static text =>
                ParseNumbers(text, 3) is [var x, var y, var z] ? Angles.ToRotation(new Vector3(x, y, z)) : null,
            "three angles in degrees"
        ),
    };

    /// <summary>Registers a parser for a type that isn't a plain value, such as a sprite referenced by name.</summary>
    public static void Register(Type type, Func<string, object?> read, string expected) =>
        Readers[type] = (read, expected);

    /// <summary>
    /// Parses text as this type; <paramref name="expected"/> describes the valid format for error messages.
    /// </summary>
    public static bool TryRead(Type type, string text, out object? value, out string expected)
    {
        (var read, expected) = Readers.GetOrAdd(type, CreateReader);
        value = read(text);
        return value is not null;
    }

    /// <summary>Asks a type how it is written; that is slow, so it happens once for each.</summary>
    private static (Func<string, object?> Read, string Expected) CreateReader(Type type)
    {
        // A nullable float uses the parser for float, because a boxed float can be assigned to a
        // member of either type.
        if (Nullable.GetUnderlyingType(type) is { } underlying)
            return Readers.GetOrAdd(underlying, CreateReader);
        if (type.IsEnum)
            return (text => ReadEnum(type, text), "one of " + string.Join(", ", Enum.GetNames(type)));
        // A name without a file gives null and so counts as invalid text.
        if (type.GetCustomAttribute<ContentFolderAttribute>() is { } folder)
            return (
                text => World.Current.Content.FindRecord(type, text),
                $"the name of a file in content/{folder.Folder}"
            );
        if (GetItemType(type) is { } item)
            return (
                text => ReadList(type, item, text),
                $"a list, each {Readers.GetOrAdd(item, CreateReader).Expected}"
            );
        // float, double and bool have their own entries above, so the primitives that get here are
        // mainly whole numbers.
        string? expected = type.GetCustomAttribute<ExpectedAttribute>()?.Description;
        return (CreateParser(type), expected ?? (type.IsPrimitive ? "a whole number" : $"a {type.Name}"));
    }

    /// <summary>
    /// Gives the item type of an array, or of a generic type with one argument that a List can be
    /// assigned to. That is int for an int array, a List of int or an IReadOnlyList of int, but
    /// null for a HashSet of int.
    /// </summary>
    internal static Type? GetItemType(Type type)
    {
        if (type.IsArray)
            return type.GetElementType();
        return
            type.IsGenericType
            && type.GetGenericArguments() is [var item]
            && type.IsAssignableFrom(typeof(List<>).MakeGenericType(item))
            ? item
            : null;
    }

    /// <summary>Creates a list or an array, depending on the member's type.</summary>
    internal static object CreateList(Type type, Type item, IReadOnlyList<object?> values)
    {
        if (type.IsArray)
        {
            // The item type is known only at run time, so the non-generic Array and IList do the
            // filling.
            var array = Array.CreateInstance(item, values.Count);
            for (int i = 0; i < values.Count; i++)
                array.SetValue(values[i], i);
            return array;
        }
        // lists have such a constructor
        var list = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(item))!;
        foreach (object? value in values)
            list.Add(value);
        return list;
    }

    /// <summary>Accepts names, never numbers; several names only for flags enums.</summary>
    private static object? ReadEnum(Type type, string text)
    {
        var names = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        bool isAllowed = names.Length == 1 || type.IsDefined(typeof(FlagsAttribute));
        // Enum.TryParse alone would accept a number such as 3, so each word must first match a
        // name. For a flags enum, "Fire Ice" becomes "Fire,Ice", the form in which TryParse
        // combines names. Blank text has no names and is rejected for both kinds of enum.
        return
            isAllowed
            && names.All(name => Enum.GetNames(type).Contains(name, StringComparer.OrdinalIgnoreCase))
            && Enum.TryParse(type, string.Join(',', names), ignoreCase: true, out object? value)
            ? value
            : null;
    }

    /// <summary>
    /// One invalid item makes the whole list invalid. Text without any items gives an empty list,
    /// which counts as a success.
    /// </summary>
    private static object? ReadList(Type type, Type item, string text)
    {
        // strings and vectors contain spaces, so they are separated by bars
        var parts = text.Split(
            item == typeof(string) || item == typeof(Vector2) || item == typeof(Vector3) ? '|' : ' ',
            StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries
        );
        // With two-number vectors, "1 0 | 0 1" has the parts "1 0" and "0 1", and the item type's
        // own parser then reads each part.
        var values = new List<object?>(parts.Length);
        foreach (string part in parts)
        {
            if (!TryRead(item, part, out object? value, out _))
                return null;
            values.Add(value);
        }
        return CreateList(type, item, values);
    }

    /// <summary>
    /// Succeeds only with exactly this count, so "1 2" gives null where three numbers are needed.
    /// The list patterns in the table depend on that length.
    /// </summary>
    private static float[]? ParseNumbers(string text, int count)
    {
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!InvariantNumber.TryParse(parts[i], out numbers[i]))
                return null;
        return numbers.Length == count ? numbers : null;
    }

    /// <summary>
    /// Reflection binds Parse to the type once, and the delegate then calls it directly for each
    /// value. A type that isn't parsable gets a parser that rejects any text, so the error comes
    /// when a value is read, where its location is known.
    /// </summary>
    private static Func<string, object?> CreateParser(Type type)
    {
        bool isParsable = type.GetInterfaces()
            .Any(static candidate =>
                candidate.IsGenericType && candidate.GetGenericTypeDefinition() == typeof(IParsable<>)
            );
        return isParsable
            ? typeof(ContentValues)
                .GetMethod(nameof(Parse), BindingFlags.Static | BindingFlags.NonPublic)! // the method below
                .MakeGenericMethod(type)
                .CreateDelegate<Func<string, object?>>()
            : static _ => null;
    }

    /// <summary>
    /// The invariant culture keeps the result independent of the machine's regional settings.
    /// </summary>
    private static object? Parse<T>(string text)
        where T : IParsable<T> => T.TryParse(text, Invariant, out var parsed) ? parsed : null;
}
