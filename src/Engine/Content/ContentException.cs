namespace Marchwyn.Engine.Content;

using System.Xml;
using System.Xml.Linq;

/// <summary>A mistake in a content file: says where, what, and what was expected.</summary>
public sealed class ContentException(string message) : Exception(message)
{
    internal static ContentException At(string file, XObject place, string what) =>
        new($"{file}:{((IXmlLineInfo)place).LineNumber}: {what}");
}
