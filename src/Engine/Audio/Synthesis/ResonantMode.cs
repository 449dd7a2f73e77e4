namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;

/// <summary>
/// One resonance of a struck body: its frequency as a multiple of the note's, its level and its decay time.
/// </summary>
[Expected("a mode such as 2.76:0.5:0.8 (multiple of the pitch:level:seconds)")]
internal readonly record struct ResonantMode(float Ratio, float Level, float Seconds) : IParsable<ResonantMode>
{
    public static ResonantMode Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var mode) ? mode : throw new FormatException($"\"{text}\" is not a mode");

    public static bool TryParse(string? text, IFormatProvider? provider, out ResonantMode result)
    {
        result = default;
        var parts = (text ?? "").Split(':');
        if (
            parts.Length != 3
            || !InvariantNumber.TryParse(parts[0], out float ratio)
            || !InvariantNumber.TryParse(parts[1], out float level)
            || !InvariantNumber.TryParse(parts[2], out float seconds)
        )
            return false;
        result = new(ratio, level, seconds);
        return true;
    }
}
