/*
 * Gives readers of drawings typed attribute values, or a ContentException at the element when one
 * is missing or malformed. ReadPoint relies on ReadNumbers, and that on ReadText and ParseNumber.
 */
namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;
using System.Xml.Linq;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;

/// <summary>XML helpers for puppet files, which report errors with file and line.</summary>
internal static class PuppetXml
{
    /// <summary>
    /// Returns the exception for the caller to throw, which suits ?? and conditional expressions.
    /// The node must come from a document loaded with its base URI, as an empty string makes no
    /// valid Uri.
    /// </summary>
    public static ContentException Error(XObject node, string message) =>
        ContentException.At(
            Path.GetRelativePath(Environment.CurrentDirectory, new Uri(node.BaseUri).LocalPath),
            node,
            message
        );

    public static string ReadText(XElement element, string attribute) =>
        element.Attribute(attribute)?.Value
        ?? throw Error(element, $"<{element.Name.LocalName}> needs \"{attribute}\"");

    /// <summary>
    /// The node only locates the error; the text is passed separately, so one word of a list can be
    /// parsed too.
    /// </summary>
    public static float ParseNumber(XObject node, string text) =>
        InvariantNumber.TryParse(text, out float number) ? number : throw Error(node, $"\"{text}\" should be a number");

    /// <summary>Reads exactly this many space-separated numbers.</summary>
    public static float[] ReadNumbers(XElement element, string attribute, int count)
    {
        string text = ReadText(element, attribute);
        var tokens = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // The count is checked before any parsing, so "0 0 64" for a count of 4 is reported as a
        // whole.
        return tokens.Length == count
            ? tokens.Select(token => ParseNumber(element, token)).ToArray()
            : throw Error(element, $"{attribute} is \"{text}\", expected {count} numbers");
    }

    public static Vector2 ReadPoint(XElement element, string attribute) => new(ReadNumbers(element, attribute, 2));
}
