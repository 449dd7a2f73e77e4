namespace Marchwyn.Engine.Data;

using System.Collections;
using System.Reflection;
using Marchwyn.Engine.Objects;

/// <summary>
/// Maps JSON to and from an object's public fields and properties by exact name. Enums are numbers or, for reading, also
/// names; lists are replaced whole, <c>[MinLength]</c> bounds them, and records are merged by member. One-letter names
/// (x, y, r, g) are lowercase in JSON.
/// </summary>
public static partial class JsonFields
{
    /// <summary>
    /// Overwrites the members that the JSON names and ignores unknown names. Returns whether all values were valid; an
    /// invalid one is skipped.
    /// </summary>
    public static bool Overwrite(object target, JSONObject json)
    {
        var check = new JsonCheck(allowsUnknownNames: true, allowsPartialValues: true);
        Write(target, Read(target, json, check));
        return check.Mistake is null;
    }

    /// <summary>
    /// Overwrites the members that the text names, but for those with a mistake anywhere in them. Returns the first
    /// mistake with its line, such as <c>12: Prizes[1].Size is "huge", expected one of Small, Large</c>.
    /// </summary>
    public static string? OverwriteValid(object target, string text, bool allowsUnknownNames)
    {
        if (JSONObject.Parse(text) is not { } json)
            return JsonLines.DescribeSyntaxError(text);
        var check = new JsonCheck(allowsUnknownNames, allowsPartialValues: false);
        Write(target, Read(target, json, check));
        return check.Mistake is { } mistake ? $"{JsonLines.Find(text, mistake.Path)}: {mistake.Message}" : null;
    }

    /// <summary>The object's public fields and properties as a JSON object.</summary>
    public static JSONObject Write(object source)
    {
        var json = new JSONObject();
        foreach (var member in GetMembers(source.GetType()))
            json[GetJsonName(member)] = ToJson(Get(member, source));
        return json;
    }

    /// <summary>A deep copy of the public fields and properties.</summary>
    public static T Copy<T>(T source)
        where T : class, new()
    {
        var copy = new T();
        Overwrite(copy, Write(source));
        return copy;
    }

    private static JSONObject? ToJson(object? value) =>
        value switch
        {
            null => null,
            JSONObject json => json,
            string text => text,
            bool flag => flag,
            float real => real,
            double real => real,
            ulong integer => integer,
            Enum or byte or sbyte or short or ushort or int or uint or long => Convert.ToInt64(value),
            IEnumerable list => JSONObject.CreateArray(
                list.Cast<object?>().Select(item => ToJson(item) ?? JSONObject.Null)
            ),
            _ => Write(value),
        };

    private static IEnumerable<MemberInfo> GetMembers(Type type)
    {
        const BindingFlags PublicInstance = BindingFlags.Public | BindingFlags.Instance;
        var fields = type.GetFields(PublicInstance).Where(field => !field.IsInitOnly);
        var properties = type.GetProperties(PublicInstance)
            .Where(property =>
                property.GetMethod is { IsPublic: true }
                && property.SetMethod is { IsPublic: true }
                && property.GetIndexParameters().Length == 0
            );

        // the Component base class's properties are not data
        return fields
            .Concat<MemberInfo>(properties)
            .Where(member =>
                member.DeclaringType != typeof(Component) && !typeof(Delegate).IsAssignableFrom(GetMemberType(member))
            );
    }

    private static string GetJsonName(MemberInfo member) =>
        member.Name.Length == 1 ? member.Name.ToLowerInvariant() : member.Name;

    private static Type GetMemberType(MemberInfo member) =>
        member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;

    private static object? Get(MemberInfo member, object target) =>
        member is FieldInfo field ? field.GetValue(target) : ((PropertyInfo)member).GetValue(target);

    private static void Write(object target, List<(MemberInfo Member, object? Value)> writes)
    {
        foreach (var (member, value) in writes)
        {
            if (member is FieldInfo field)
                field.SetValue(target, value);
            else
                ((PropertyInfo)member).SetValue(target, value);
        }
    }
}
