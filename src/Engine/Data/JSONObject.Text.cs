/*
 * Converts between JSON text and the tree. Parse lets JsonDocument check the text, and From copies
 * its elements recursively into JSONObjects; ToText goes the other way, with Write recursing
 * through a Utf8JsonWriter. Numbers pass through as their source text in both directions, so no
 * digits are lost to rounding.
 */
namespace Marchwyn.Engine.Data;

using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

/// <summary>Parsing and serialising.</summary>
public sealed partial class JSONObject
{
    private static readonly JsonDocumentOptions Lenient = new()
    {
        AllowTrailingCommas = true,
        CommentHandling = JsonCommentHandling.Skip,
    };

    /// <summary>Parses JSON; returns null if the text is null, empty or invalid.</summary>
    public static JSONObject? Parse(string? text)
    {
        if (string.IsNullOrWhiteSpace(text))
            return null;

        try
        {
            // The parser would reject a leading byte order mark, so it is removed. The document is
            // disposed on return, so From must copy all it needs and keep no JsonElement.
            using var document = JsonDocument.Parse(text.TrimStart('\uFEFF'), Lenient);
            return From(document.RootElement);
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or ArgumentException)
        {
            // the last two are thrown for unpaired surrogates
            return null;
        }
    }

    /// <summary>Serialises to JSON, on one line or indented.</summary>
    public string ToText(bool indented = false)
    {
        using var bytes = new MemoryStream();
        var options = new JsonWriterOptions
        {
            Indented = indented,
            Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        };
        // Disposing the writer flushes its last output to the stream, so this block must end
        // before the bytes are read.
        using (var writer = new Utf8JsonWriter(bytes, options))
            Write(writer);
        // GetBuffer gives the stream's whole array, which may be longer than what was written, so
        // the length has to be passed along.
        return Encoding.UTF8.GetString(bytes.GetBuffer(), 0, (int)bytes.Length);
    }

    public override string ToString() => ToText();

    /// <summary>
    /// The recursion is bounded, because JsonDocument by default rejects nesting deeper than 64
    /// levels, and Parse then returns null.
    /// </summary>
    private static JSONObject From(JsonElement element)
    {
        switch (element.ValueKind)
        {
            case JsonValueKind.Object:
                var created = new JSONObject();
                foreach (var member in element.EnumerateObject())
                    created[member.Name] = From(member.Value);
                return created;
            case JsonValueKind.Array:
                return CreateArray(element.EnumerateArray().Select(From));
            case JsonValueKind.String:
                return new(JSONKind.Text, element.GetString() ?? "");
            case JsonValueKind.Number:
                // The raw text keeps the number as written, for example 1.10 or an integer too
                // long for a double.
                return new(JSONKind.Number, element.GetRawText());
            case JsonValueKind.True:
            case JsonValueKind.False:
                // The bool becomes a JSONObject through an implicit conversion.
                return element.GetBoolean();
            default:
                return Null;
        }
    }

    /// <summary>
    /// Writes this value and everything below it. Inside an object, each name must be written just
    /// before its value.
    /// </summary>
    private void Write(Utf8JsonWriter writer)
    {
        switch (Kind)
        {
            case JSONKind.Object:
                writer.WriteStartObject();
                foreach (var (name, value) in members!) // an object always has its members
                {
                    writer.WritePropertyName(name);
                    value.Write(writer);
                }
                writer.WriteEndObject();
                break;
            case JSONKind.Array:
                writer.WriteStartArray();
                foreach (var item in this)
                    item.Write(writer);
                writer.WriteEndArray();
                break;
            case JSONKind.Text:
                writer.WriteStringValue(Scalar);
                break;
            case JSONKind.Number:
                // The text is written unchecked, so Scalar must already be a valid JSON number, as
                // it is when it comes from From.
                writer.WriteRawValue(Scalar, skipInputValidation: true);
                break;
            case JSONKind.True or JSONKind.False:
                writer.WriteBooleanValue(Kind == JSONKind.True);
                break;
            default:
                writer.WriteNullValue();
                break;
        }
    }
}
