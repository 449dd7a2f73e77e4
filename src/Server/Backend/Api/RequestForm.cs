namespace Marchwyn.Server.Backend.Api;

using System.Globalization;
using System.Text;
using Microsoft.AspNetCore.WebUtilities;
using Microsoft.Extensions.Primitives;

/// <summary>A request's URL-encoded fields, checked as they are read. The game's PUT has no content type.</summary>
internal sealed class RequestForm(Dictionary<string, StringValues> fields)
{
    private const int MaxBytes = 16 * 1024;

    /// <summary>The game sends about ten. Thousands of empty ones would take half a megabyte while the request waits.</summary>
    private const int MaxFields = 50;

    public static async Task<RequestForm> ReadAsync(HttpRequest request)
    {
        while (true)
        {
            var read = await request.BodyReader.ReadAsync();
            string? text =
                read.IsCompleted && read.Buffer.Length <= MaxBytes ? Encoding.UTF8.GetString(read.Buffer) : null;
            bool isTooLong = read.Buffer.Length > MaxBytes;
            request.BodyReader.AdvanceTo(text == null ? read.Buffer.Start : read.Buffer.End, read.Buffer.End);
            if (isTooLong || text?.Count('&') >= MaxFields)
                throw new RefusalException("the form is too large");
            if (text != null)
                return new RequestForm(QueryHelpers.ParseQuery(text));
        }
    }

    public static int? ParseId(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int id) ? id : null;

    /// <summary>The field as it came; null if it is missing.</summary>
    public string? Find(string name) =>
        !fields.TryGetValue(name, out var values) ? null
        : values.Count == 1 ? values[0]
        : throw new RefusalException($"{name} is given twice");

    public string? FindText(string name, int maxLength) =>
        Find(name) is var text && (text == null || (text.Length <= maxLength && !text.Any(char.IsControl)))
            ? text
            : throw new RefusalException($"{name}: expected a text of at most {maxLength} letters");

    public long? FindNumber(string name, long min, long max) =>
        Find(name) is not { } text ? null
        : long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long number)
        && number >= min
        && number <= max
            ? number
        : throw new RefusalException($"{name}: expected a number from {min} to {max}");

    public string GetText(string name, int maxLength) =>
        FindText(name, maxLength) is { Length: > 0 } text ? text : throw Missing(name);

    public long GetNumber(string name, long min, long max) => FindNumber(name, min, max) ?? throw Missing(name);

    private static RefusalException Missing(string name) => new($"{name} is missing");
}
