/*
 * Walks the tuning JSON and its schema side by side, and collects every mismatch instead of
 * stopping at the first. FindMistakes creates an instance whose constructor does the whole walk:
 * CheckValue and CheckMembers call each other down the tree and share one reader, passed by
 * reference, so each must leave it at the end of its value. The text has to be valid JSON already,
 * or the reader throws.
 */
namespace Marchwyn.Server;

using System.Text.Json;
using System.Text.RegularExpressions;

/// <summary>
/// Finds the mistakes in a tuning file. <c>content/tuning/schema.json</c> lists the values that the game knows, in JSON
/// Schema; a test of the game writes it from the class <c>Balancing</c>, and uses only the keywords that are read here.
/// </summary>
internal sealed class TuningSchema
{
    private const string TypePrefix = "#/$defs/";

    private readonly byte[] json;
    private readonly string schemaPath = ContentFiles.Find("tuning/schema.json");
    private readonly JsonElement types;
    private readonly List<string> mistakes = [];

    private TuningSchema(byte[] json)
    {
        this.json = json;
        var schema = JsonElement.Parse(File.ReadAllBytes(schemaPath));
        types = schema.GetProperty("$defs");
        var reader = new Utf8JsonReader(json);
        // A new reader stands before the first token, but CheckValue expects to stand on one.
        reader.Read();
        CheckValue(ref reader, schema, "");
    }

    /// <summary>The mistakes in a JSON text, each after its line.</summary>
    public static IReadOnlyList<string> FindMistakes(byte[] json) => new TuningSchema(json).mistakes;

    /// <summary>Checks the value at which the reader stands, and leaves the reader at its end.</summary>
    private void CheckValue(ref Utf8JsonReader reader, JsonElement expected, string name)
    {
        // A reference such as #/$defs/Color is replaced by the entry Color of the shared types.
        // One step is followed, not a chain.
        if (expected.TryGetProperty("$ref", out var type))
            expected = types.GetProperty(type.ToString()[TypePrefix.Length..]);
        // Kept now because the reader moves on before a mistake is known. A value whose shape
        // differs from the schema, such as an object for a number, falls through to the last
        // branch, which consumes it whole and reports it once.
        long start = reader.TokenStartIndex;
        if (reader.TokenType == JsonTokenType.StartObject && expected.TryGetProperty("properties", out var members))
            CheckMembers(ref reader, members, name);
        else if (reader.TokenType == JsonTokenType.StartArray && expected.TryGetProperty("items", out var item))
        {
            int count = 0;
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                CheckValue(ref reader, item, $"{name}[{count++}]");
            // With a minItems of 3, [1, 2] ends with a count of 2 and is reported at the line of
            // its opening bracket.
            if (expected.TryGetProperty("minItems", out var length) && count < length.GetInt32())
                Report(start, $"{name} is too short, expected {length} values");
        }
        else if (JsonElement.ParseValue(ref reader) is var value && !Fits(value, expected))
            Report(start, $"{name} is {Describe(value)}, expected {DescribeExpected(expected)}");
    }

    private void CheckMembers(ref Utf8JsonReader reader, JsonElement members, string name)
    {
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            string member = reader.GetString()!; // a property has a name
            string path = name.Length > 0 ? $"{name}.{member}" : member;
            // The position of the name, for unknown members; a wrong value is reported at its own
            // line, which may be a later one.
            long start = reader.TokenStartIndex;
            reader.Read();
            if (members.TryGetProperty(member, out var expected))
                CheckValue(ref reader, expected, path);
            else
            {
                // Passes over a whole object or list, so that its inner names aren't taken for
                // members of this one.
                reader.Skip();
                Report(start, $"{path} is unknown; {schemaPath} lists the names");
            }
        }
    }

    private void Report(long offset, string message) =>
        mistakes.Add($"{1 + json.AsSpan(0, (int)offset).Count((byte)'\n')}: {message}");

    private static string Describe(JsonElement value) =>
        value.ValueKind switch
        {
            JsonValueKind.Object => "an object",
            JsonValueKind.Array => "a list",
            _ => value.GetRawText(),
        };

    private static string DescribeExpected(JsonElement expected) =>
        expected.TryGetProperty("description", out var description) ? description.ToString() : "a list";

    private static bool Fits(JsonElement value, JsonElement expected)
    {
        // A list of known values decides alone. Raw texts are compared without case, quotes
        // included: "red" fits "RED", but 1 doesn't fit "1".
        if (expected.TryGetProperty("enum", out var known))
            return known
                .EnumerateArray()
                .Any(item => item.GetRawText().Equals(value.GetRawText(), StringComparison.OrdinalIgnoreCase));
        // A pattern decides for a string without a look at its type. Null, and an object or list
        // that gets here, never fit.
        return value.ValueKind switch
        {
            JsonValueKind.String when expected.TryGetProperty("pattern", out var pattern) => Regex.IsMatch(
                value.ToString(),
                pattern.ToString()
            ),
            JsonValueKind.String => IsOfType("string"),
            JsonValueKind.True or JsonValueKind.False => IsOfType("boolean"),
            JsonValueKind.Number => IsOfType("number") || (IsOfType("integer") && IsWholeNumber(value, expected)),
            _ => false,
        };

        bool IsOfType(string type) => expected.TryGetProperty("type", out var name) && name.ValueEquals(type);
    }

    /// <summary>
    /// Judges by value, not spelling: 3.0 is whole, 2.5 isn't, and 1e40 fails as too large for a
    /// decimal. Both bounds are inclusive, and an integer in the schema must have both, or
    /// GetProperty throws.
    /// </summary>
    private static bool IsWholeNumber(JsonElement value, JsonElement expected) =>
        value.TryGetDecimal(out decimal number)
        && decimal.IsInteger(number)
        && number >= expected.GetProperty("minimum").GetDecimal()
        && number <= expected.GetProperty("maximum").GetDecimal();
}
