namespace Marchwyn.Engine.Content;

using System.Xml;
using System.Xml.Linq;

internal static class XmlFile
{
    /// <summary>Loads a file's root element, with the positions that <see cref="ContentException.At"/> needs.</summary>
    public static XElement Load(string path)
    {
        try
        {
            // a loaded document has a root
            return XDocument.Load(path, LoadOptions.SetLineInfo | LoadOptions.SetBaseUri).Root!;
        }
        catch (XmlException exception)
        {
            throw new ContentException($"{path}:{exception.LineNumber}: {exception.Message}");
        }
    }
}
