/*
 * Collects name and value pairs in one growing string, escaping both when they are added, so that
 * a '&' or '=' inside a value can't be taken for a separator.
 */
namespace Marchwyn.Engine.Data;

using System.Globalization;
using System.Text;

/// <summary>A URL-encoded form body, with fields in insertion order.</summary>
public sealed class WebForm
{
    private readonly StringBuilder encoded = new();

    public WebForm Add(string name, string value)
    {
        if (encoded.Length > 0)
            encoded.Append('&');
        encoded.Append(Uri.EscapeDataString(name)).Append('=').Append(Uri.EscapeDataString(value));
        return this;
    }

    public WebForm Add(string name, long value) => Add(name, value.ToString(CultureInfo.InvariantCulture));

    public WebForm AddUnlessEmpty(string name, string value) => value.Length > 0 ? Add(name, value) : this;

    /// <summary>
    /// ASCII loses nothing here, since escaping has already turned 'é' into %C3%A9.
    /// </summary>
    public byte[] ToBytes() => Encoding.ASCII.GetBytes(encoded.ToString());
}
