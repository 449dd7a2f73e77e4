namespace Marchwyn.Engine.Data;

using System.Text;
using System.Text.Json;

/// <summary>Finds the lines of a JSON text that an error message names. They count from 1.</summary>
public static class JsonLines
{
    private static readonly JsonReaderOptions Lenient = new()
    {
        AllowTrailingCommas = true,
        CommentHandling = JsonCommentHandling.Skip,
    };

    /// <summary>
    /// The line of the value to which these member names and list indices lead, or of the end where it would stand.
    /// </summary>
    public static int Find(string text, params IEnumerable<object> path)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text.TrimStart('\uFEFF'));
        var reader = new Utf8JsonReader(bytes, Lenient);
        reader.Read();
        foreach (object place in path)
        {
            // into the object or list, and past the values before this one
            reader.Read();
            for (int i = 0; !IsAt(reader, place, i); i++)
            {
                reader.Skip();
                reader.Read();
            }
            if (reader.TokenType == JsonTokenType.PropertyName)
                reader.Read();
        }
        return 1 + bytes.AsSpan(0, (int)reader.TokenStartIndex).Count((byte)'\n');
    }

    /// <summary>What is wrong with a text that is no JSON, after its line.</summary>
    public static string DescribeSyntaxError(string text)
    {
        try
        {
            var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text.TrimStart('\uFEFF')), Lenient);
            while (reader.Read()) { }
            return "1: expected JSON";
        }
        catch (JsonException exception)
        {
            return $"{exception.LineNumber + 1}: {exception.Message.Split(" LineNumber:")[0]}";
        }
    }

    private static bool IsAt(in Utf8JsonReader reader, object place, int index) =>
        reader.TokenType is JsonTokenType.EndObject or JsonTokenType.EndArray
        || (place is string name ? reader.ValueTextEquals(name) : (int)place == index);
}
