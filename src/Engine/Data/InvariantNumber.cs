namespace Marchwyn.Engine.Data;

using System.Globalization;

/// <summary>
/// Parses finite numbers such as 1.5. The default number style allows thousands separators, and would read 1,5 as
/// fifteen.
/// </summary>
public static class InvariantNumber
{
    public static bool TryParse(ReadOnlySpan<char> text, out float value) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);
}
