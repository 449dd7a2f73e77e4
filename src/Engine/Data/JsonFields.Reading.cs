/*
 * Converts parsed JSON into values of the types that a target's members declare, using reflection.
 * Read collects the member and value pairs without changing the target, and Write applies them
 * afterwards. Each value passes through the TryRead that tracks its place, then the one that picks
 * a conversion by type; records lead back to Read, so nesting is handled by recursion. One
 * JsonCheck accompanies the whole descent, holding the current path, the first mistake and the
 * mistake count.
 */
namespace Marchwyn.Engine.Data;

using System.Collections;
using System.ComponentModel.DataAnnotations;
using System.Globalization;
using System.Reflection;
using Marchwyn.Engine.Content;

/// <summary>Converts JSON values to typed values.</summary>
public static partial class JsonFields
{
    /// <summary>
    /// The method is protected, so it takes reflection to call it from here. The copy is shallow:
    /// nested objects are still shared with the source.
    /// </summary>
    private static readonly MethodInfo MemberwiseCloneMethod = typeof(object).GetMethod(
        "MemberwiseClone",
        BindingFlags.NonPublic | BindingFlags.Instance
    )!; // every object has it

    private static List<(MemberInfo Member, object? Value)> Read(object target, JSONObject json, JsonCheck check)
    {
        var writes = new List<(MemberInfo, object?)>();
        // No return is needed: a value that is no object has neither names nor members, so the
        // list stays empty.
        if (!json.IsObject)
            check.ReportValue(json, target.GetType());
        var members = GetMembers(target.GetType()).ToList();
        check.ReportUnknownNames(json, target.GetType(), members.Select(GetJsonName));
        foreach (var member in members)
        {
            string name = GetJsonName(member);
            // A record counts as read even if a member inside it was wrong, so only the count
            // reveals that. With partial values disallowed, a bad Prizes[1].Size raises it from 0
            // to 1 and all of Prizes is left out.
            int mistakes = check.MistakeCount;
            if (
                json[name] is { } value
                && TryRead(name, value, GetMemberType(member), Get(member, target), check, out object? parsed)
                && IsLongEnough(member, name, parsed, check)
                && (check.AllowsPartialValues || check.MistakeCount == mistakes)
            )
                writes.Add((member, parsed));
        }
        return writes;
    }

    /// <summary>
    /// Null counts as too short, so a JSON null can't get round the limit.
    /// </summary>
    private static bool IsLongEnough(MemberInfo member, string name, object? value, JsonCheck check)
    {
        if (
            member.GetCustomAttribute<MinLengthAttribute>() is not { } limit
            || value is ICollection list && list.Count >= limit.Length
        )
            return true;
        check.ReportLength(name, limit.Length);
        return false;
    }

    /// <param name="place">The name or index of the value.</param>
    private static bool TryRead(
        object place,
        JSONObject json,
        Type type,
        object? current,
        JsonCheck check,
        out object? value
    )
    {
        check.Enter(place);
        bool isValid = TryRead(json, type, current, check, out value);
        // Reported before leaving, while the path still includes this place. For [1, "x"] as
        // int[], item 1 reports first and the list again after it; the check keeps the first, more
        // precise message.
        if (!isValid)
            check.ReportValue(json, type);
        check.Leave();
        return isValid;
    }

    private static bool TryRead(JSONObject json, Type type, object? current, JsonCheck check, out object? value)
    {
        value = null;
        // Comes before the null test, so that such a member receives a JSON null as a value and
        // not as C# null.
        if (type == typeof(JSONObject))
        {
            value = json;
            return true;
        }
        if (json.IsNull)
            return !type.IsValueType || Nullable.GetUnderlyingType(type) != null;

        type = Nullable.GetUnderlyingType(type) ?? type;
        // The order matters: bool is a primitive too and would otherwise be read as a number. In
        // these branches null means a wrong kind, as a valid null has already returned.
        if (type == typeof(string))
            value = json.Kind == JSONKind.Text ? json.AsText() : null;
        else if (type == typeof(bool))
            value = json.Kind is JSONKind.True or JSONKind.False ? json.AsBool() : null;
        else if (type.IsEnum)
            value = ReadEnum(json, type);
        else if (type.IsPrimitive)
            value = ReadNumber(json, type);
        else if (type.IsArray || typeof(IList).IsAssignableFrom(type))
            return TryReadList(json, type, check, out value);
        else if (json.Kind == JSONKind.Text)
            return ContentValues.TryRead(type, json.AsText(), out value, out _); // a curve or colour in content syntax
        else
            return TryReadRecord(json, type, current, check, out value);
        return value != null;
    }

    private static object? ReadEnum(JSONObject json, Type type)
    {
        if (json.Kind == JSONKind.Text)
            return ContentValues.TryRead(type, json.AsText(), out object? named, out _) ? named : null;
        if (ReadNumber(json, Enum.GetUnderlyingType(type)) is not { } number)
            return null;

        object value = Enum.ToObject(type, number);
        // Flags may be combined, so 3 is accepted for 1 and 2 without a name of its own; other
        // enums need a defined value.
        return Enum.IsDefined(type, value) || type.IsDefined(typeof(FlagsAttribute)) ? value : null;
    }

    private static object? ReadNumber(JSONObject json, Type type)
    {
        if (json.Kind != JSONKind.Number)
            return null;

        try
        {
            if (type == typeof(float))
                return json.AsFloat(float.NaN) is var real && float.IsFinite(real) ? real : null;
            if (type == typeof(double))
                return json.AsDouble(double.NaN) is var exact && double.IsFinite(exact) ? exact : null;

            // Decimal holds every long and ulong exactly, which double can't. 2.0 and 1e3 pass as
            // integers, 2.5 gives null, and 300 for a byte overflows and gives null as well.
            decimal number = decimal.Parse(json.AsText(), NumberStyles.Float, CultureInfo.InvariantCulture);
            return decimal.IsInteger(number) ? Convert.ChangeType(number, type, CultureInfo.InvariantCulture) : null;
        }
        catch (OverflowException)
        {
            return null;
        }
    }

    private static bool TryReadList(JSONObject json, Type type, JsonCheck check, out object? value)
    {
        value = null;
        if (!json.IsArray)
            return false;

        var itemType = type.GetElementType() ?? type.GetGenericArguments()[0];
        var items = new object?[json.Count];
        for (int index = 0; index < items.Length; index++)
        {
            // Items get no current value, so records in a list start from a new instance instead
            // of merging with the old item.
            if (!TryRead(index, json[index]!, itemType, null, check, out items[index])) // the index is below the count
                return false;
        }

        // The list constructor needs an array of the item type, which object?[] is not. Declared
        // as Array, it is passed as one argument rather than spread over several.
        var array = Array.CreateInstance(itemType, items.Length);
        items.CopyTo(array, 0);
        value = type.IsArray ? array : Activator.CreateInstance(type, array);
        return true;
    }

    // An existing record keeps the members that the JSON omits. It is changed on a copy, because another object may
    // share it and the whole write may still be rejected.
    private static bool TryReadRecord(JSONObject json, Type type, object? current, JsonCheck check, out object? value)
    {
        value = null;
        // A class without a public parameterless constructor can only be merged into an existing
        // record.
        if (!json.IsObject || (current == null && !type.IsValueType && type.GetConstructor(Type.EmptyTypes) == null))
            return false;

        // only Nullable<T> gives null
        value = (current != null ? MemberwiseCloneMethod.Invoke(current, null) : Activator.CreateInstance(type))!;
        Write(value, Read(value, json, check));
        return true;
    }
}
