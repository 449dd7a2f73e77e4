namespace Marchwyn.Engine.Data;

using System.Globalization;

/// <summary>
/// Numbers as all files of the game write them: 1.5. The language's own reader would take 1,5 for fifteen, because a
/// comma may part thousands.
/// </summary>
public static class PlainNumber
{
    public static bool TryRead(ReadOnlySpan<char> text, out float value) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);
}
