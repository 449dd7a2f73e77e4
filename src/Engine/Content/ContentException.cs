namespace Marchwyn.Engine.Content;

using System.Xml;

/// <summary>An error in a content file. The message gives the location, the problem and what was expected.</summary>
public sealed class ContentException(string message) : Exception(message)
{
    internal static ContentException At(string file, IXmlLineInfo node, string message) =>
        new($"{file}:{node.LineNumber}: {message}");
}
