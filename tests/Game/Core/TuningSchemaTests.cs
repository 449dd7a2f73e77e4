/*
 * Builds a JSON schema from the Balancing class by reflection and compares it with the file in the
 * content folder. Write describes the members of the table; each member goes through Refer, which
 * gives an array or a reference to a named definition, and Define fills that definition, going
 * back to DescribeMembers for types with members of their own. The definitions gather in one field
 * during this walk and are printed after it. If the file differs, the test replaces it and fails,
 * so the next run passes with the new text.
 */
namespace Marchwyn.Tests.Game.Core;

using System.Collections;
using System.ComponentModel.DataAnnotations;
using System.Numerics;
using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Marchwyn.Core;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Rendering;
using Xunit;

/// <summary>
/// Keeps <c>content/tuning/schema.json</c> in step with <see cref="Balancing"/>: the server, which doesn't know the
/// game's classes, checks a host's tuning file with it.
/// </summary>
public sealed class TuningSchemaTests
{
    /// <summary>
    /// Matches numbers such as 5, -1.5 and 1e-7.
    /// </summary>
    private const string Number = @"-?[\d.]+(e-?\d+)?";

    private static readonly JsonSerializerOptions Format = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>How the records that may also be a text are written.</summary>
    private static readonly Dictionary<Type, (string Pattern, string Description)> Texts = new()
    {
        [typeof(Vector2)] = ($"^{Number} {Number}$", "a pair such as {\"x\": 1, \"y\": 5}"),
        [typeof(Color)] = ("^#([0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})$", "a colour such as \"#ffcc00\""),
        [typeof(Curve)] = (
            $"^((smooth )?{Number}:{Number}( {Number}:{Number})*|{Number})$",
            "points such as \"0:1 10:5.5\" or \"smooth 0:1 10:5.5\""
        ),
    };

    /// <summary>
    /// Sorted by ordinal name, so the text depends neither on the order in which types are met nor
    /// on the machine's culture.
    /// </summary>
    private readonly SortedDictionary<string, JsonObject> definitions = new(StringComparer.Ordinal);

    [Fact]
    public void The_servers_schema_lists_the_games_values()
    {
        string file = Path.Combine(ContentLocator.Find(), "tuning", "schema.json");
        string schema = Write(typeof(Balancing));
        bool isCurrent = File.Exists(file) && File.ReadAllText(file) == schema;

        if (!isCurrent)
            File.WriteAllText(file, schema);

        Assert.True(isCurrent, $"{file} was out of date, and has been written again");
    }

    /// <summary>Each value and each type has a line.</summary>
    private string Write(Type table)
    {
        // This has to run before the text below is put together, because it fills the definitions
        // that the text lists.
        var values = DescribeMembers(table);
        return $$"""
            {
              "type": "object",
              "properties": {
            {{WriteLines(values)}}
              },
              "$defs": {
            {{WriteLines(definitions.Select(type => KeyValuePair.Create(type.Key, (JsonNode?)type.Value)))}}
              }
            }

            """;
    }

    private static string WriteLines(IEnumerable<KeyValuePair<string, JsonNode?>> members) =>
        string.Join(",\n", members.Select(member => $"    \"{member.Key}\": {member.Value!.ToJsonString(Format)}"));

    private JsonObject DescribeMembers(Type type)
    {
        const BindingFlags AnyCase = BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase;
        var members = new JsonObject();
        // The names are those the game itself writes for a new instance, so each described type
        // needs a constructor without parameters.
        foreach (string name in JsonFields.Write(Activator.CreateInstance(type)!).Names)
        {
            // The written names may differ in case from the members, so the lookup ignores it.
            var member = type.GetMember(name, AnyCase)[0];
            members[name] = Refer((member as PropertyInfo)?.PropertyType ?? ((FieldInfo)member).FieldType);
            if (member.GetCustomAttribute<MinLengthAttribute>() is { } limit)
                members[name]!["minItems"] = limit.Length;
        }
        return members;
    }

    private JsonObject Refer(Type type)
    {
        if (typeof(IList).IsAssignableFrom(type))
        {
            // An array knows its element type; a list gives it as its generic argument.
            var item = type.GetElementType() ?? type.GetGenericArguments()[0];
            return new() { ["type"] = "array", ["items"] = Refer(item) };
        }
        // The key is the type's short name, so two tuning types must not share one. Define
        // describes member types on its way, so they are entered before the type that holds them.
        if (!definitions.ContainsKey(type.Name))
            definitions[type.Name] = Define(type);
        return new() { ["$ref"] = $"#/$defs/{type.Name}" };
    }

    /// <summary>
    /// The order of the checks matters: float and bool are primitive too, and would otherwise be
    /// taken for whole numbers.
    /// </summary>
    private JsonObject Define(Type type)
    {
        if (type == typeof(string))
            return new() { ["type"] = "string", ["description"] = "a text" };
        if (type == typeof(bool))
            return new() { ["type"] = "boolean", ["description"] = "true or false" };
        if (type == typeof(float))
            return new() { ["type"] = "number", ["description"] = "a number" };
        if (type.IsEnum)
            return DefineEnum(type);
        if (type.IsPrimitive)
            return DefineWholeNumber(type);
        // These types get no "type" entry, because both forms are allowed: a schema applies
        // "pattern" to texts and "properties" to objects, and each ignores the other.
        return Texts.TryGetValue(type, out var text)
            ? new()
            {
                ["properties"] = DescribeMembers(type),
                ["pattern"] = text.Pattern,
                ["description"] = text.Description,
            }
            : new()
            {
                ["type"] = "object",
                ["properties"] = DescribeMembers(type),
                ["description"] = "an object in { }",
            };
    }

    private static JsonObject DefineEnum(Type type)
    {
        string[] names = Enum.GetNames(type);
        // A value may be given by name or by number, so an enum with A = 0 and B = 1 allows "A",
        // "B", 0 and 1.
        var numbers = Enum.GetValues(type).Cast<object>().Select(value => (JsonNode)Convert.ToInt64(value));
        return new()
        {
            ["enum"] = new JsonArray([.. names.Select(name => (JsonNode)name), .. numbers]),
            ["description"] = $"one of {string.Join(", ", names)}",
        };
    }

    private static JsonObject DefineWholeNumber(Type type)
    {
        // For byte this gives 0 and 255. The limits must fit into a long, or the conversion
        // throws.
        long min = Convert.ToInt64(type.GetField("MinValue")!.GetValue(null)); // all number types have both
        long max = Convert.ToInt64(type.GetField("MaxValue")!.GetValue(null));
        return new()
        {
            ["type"] = "integer",
            ["minimum"] = min,
            ["maximum"] = max,
            ["description"] = type == typeof(int) ? "a whole number" : $"a whole number from {min} to {max}",
        };
    }
}
