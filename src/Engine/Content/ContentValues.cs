namespace Marchwyn.Engine.Content;

using System.Collections;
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
    private static readonly Dictionary<Type, (Func<string, object?> Read, string Expected)> Readers = new()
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
        type = Nullable.GetUnderlyingType(type) ?? type;
        expected = Describe(type);
        value = null;
        if (Readers.TryGetValue(type, out var reader))
            value = reader.Read(text);
        else if (type.IsEnum)
            value = ReadEnum(type, text);
        else if (type.GetCustomAttribute<ContentFolderAttribute>() is not null)
            value = World.Current.Content.FindRecord(type, text);
        else if (GetItemType(type) is { } item)
            value = ReadList(type, item, text);
        else
            value = Parse(type, text);
        return value is not null;
    }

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
        return
            isAllowed
            && names.All(name => Enum.GetNames(type).Contains(name, StringComparer.OrdinalIgnoreCase))
            && Enum.TryParse(type, string.Join(',', names), ignoreCase: true, out object? value)
            ? value
            : null;
    }

    private static object? ReadList(Type type, Type item, string text)
    {
        // strings and vectors contain spaces, so they are separated by bars
        var parts = text.Split(
            item == typeof(string) || item == typeof(Vector2) || item == typeof(Vector3) ? '|' : ' ',
            StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries
        );
        var values = new List<object?>(parts.Length);
        foreach (string part in parts)
        {
            if (!TryRead(item, part, out object? value, out _))
                return null;
            values.Add(value);
        }
        return CreateList(type, item, values);
    }

    private static string Describe(Type type)
    {
        if (Readers.TryGetValue(type, out var reader))
            return reader.Expected;
        if (type.GetCustomAttribute<ExpectedAttribute>() is { } attribute)
            return attribute.Description;
        if (type.GetCustomAttribute<ContentFolderAttribute>() is { } folder)
            return $"the name of a file in content/{folder.Folder}";
        if (type.IsEnum)
            return "one of " + string.Join(", ", Enum.GetNames(type));
        if (GetItemType(type) is { } item)
            return $"a list, each {Describe(item)}";
        return type.IsPrimitive ? "a whole number" : $"a {type.Name}";
    }

    private static float[]? ParseNumbers(string text, int count)
    {
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!InvariantNumber.TryParse(parts[i], out numbers[i]))
                return null;
        return numbers.Length == count ? numbers : null;
    }

    private static object? Parse(Type type, string text)
    {
        if (
            !type.GetInterfaces()
                .Any(candidate =>
                    candidate.IsGenericType && candidate.GetGenericTypeDefinition() == typeof(IParsable<>)
                )
        )
            return null;
        object?[] arguments = [text, Invariant, null];
        bool isParsed = (bool)
            typeof(ContentValues)
                .GetMethod(nameof(ParseAs), BindingFlags.Static | BindingFlags.NonPublic)!
                .MakeGenericMethod(type)
                .Invoke(null, arguments)!; // a method of this class that returns a bool
        return isParsed ? arguments[2] : null;
    }

    private static bool ParseAs<T>(string text, IFormatProvider provider, out object? value)
        where T : IParsable<T>
    {
        bool isParsed = T.TryParse(text, provider, out var parsed);
        value = parsed;
        return isParsed;
    }
}
