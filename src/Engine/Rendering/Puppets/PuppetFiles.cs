/*
 * Loads puppet files and reads typed values from their attributes, turning missing or malformed
 * ones into a ContentException that points at the element. Point builds on Numbers, which builds
 * on Text and Number, and their failures go through Wrong. Wrong needs the base URI that Load asks
 * the parser to keep, so elements should come from a tree loaded that way.
 */
namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;
using System.Xml;
using System.Xml.Linq;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;

/// <summary>XML helpers for puppet files, which report errors with file and line.</summary>
internal static class PuppetFiles
{
    public static XElement Load(string path)
    {
        // Only malformed XML is converted; the exception for a missing file passes through.
        try
        {
            return XDocument.Load(path, LoadOptions.SetLineInfo | LoadOptions.SetBaseUri).Root!; // without a root it does not load
        }
        catch (XmlException mistake)
        {
            throw new ContentException($"{path}: {mistake.Message}");
        }
    }

    public static ContentException Wrong(XObject where, string message) =>
        ContentException.At(
            Path.GetRelativePath(Environment.CurrentDirectory, new Uri(where.BaseUri).LocalPath),
            where,
            message
        );

    /// <summary>
    /// An empty attribute passes; only an absent one is an error.
    /// </summary>
    public static string Text(XElement element, string attribute) =>
        element.Attribute(attribute)?.Value
        ?? throw Wrong(element, $"<{element.Name.LocalName}> needs \"{attribute}\"");

    public static float Number(XObject where, string text) =>
        PlainNumber.TryRead(text, out float number) ? number : throw Wrong(where, $"\"{text}\" should be a number");

    /// <summary>Reads exactly this many space-separated numbers.</summary>
    public static float[] Numbers(XElement element, string attribute, int count)
    {
        string text = Text(element, attribute);
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // Repeated spaces count as one, but a comma doesn't separate: "3,4" is a single word and
        // fails for a count of 2.
        return words.Length == count
            ? words.Select(word => Number(element, word)).ToArray()
            : throw Wrong(element, $"{attribute} is \"{text}\", expected {count} numbers");
    }

    public static Vector2 Point(XElement element, string attribute) => new(Numbers(element, attribute, 2));
}
