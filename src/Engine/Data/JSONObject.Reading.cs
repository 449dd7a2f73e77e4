/*
 * Reads typed values from a JSON tree. Each Get method looks up a member by name and passes it to
 * the matching As method, which converts it according to its Kind. Numbers are kept as text in
 * Scalar and parsed on each read, whole ones by ParseInteger and the others by TryParseReal.
 */
namespace Marchwyn.Engine.Data;

using System.Globalization;

/// <summary>
/// Typed getters. A value that is missing, null or of another kind gives the caller's default. Numbers and numeric
/// strings convert to each other.
/// </summary>
public sealed partial class JSONObject
{
    /// <summary>
    /// The default is given twice: the inner one covers a value of the wrong kind, the outer one a
    /// missing member.
    /// </summary>
    public string GetText(string name, string defaultValue = "") => this[name]?.AsText(defaultValue) ?? defaultValue;

    public bool GetBool(string name, bool defaultValue = false) => this[name]?.AsBool(defaultValue) ?? defaultValue;

    public int GetInt(string name, int defaultValue = 0) => this[name]?.AsInt(defaultValue) ?? defaultValue;

    public uint GetUInt(string name, uint defaultValue = 0) => this[name]?.AsUInt(defaultValue) ?? defaultValue;

    public long GetLong(string name, long defaultValue = 0) => this[name]?.AsLong(defaultValue) ?? defaultValue;

    public float GetFloat(string name, float defaultValue = 0) => this[name]?.AsFloat(defaultValue) ?? defaultValue;

    public double GetDouble(string name, double defaultValue = 0) => this[name]?.AsDouble(defaultValue) ?? defaultValue;

    public string AsText(string defaultValue = "") => Kind is JSONKind.Text or JSONKind.Number ? Scalar : defaultValue;

    /// <summary>
    /// Strings are not converted here, so "true" in quotes gives the default.
    /// </summary>
    public bool AsBool(bool defaultValue = false) =>
        Kind switch
        {
            JSONKind.True => true,
            JSONKind.False => false,
            JSONKind.Number => AsDouble() != 0,
            _ => defaultValue,
        };

    /// <summary>
    /// The cast can't overflow, since ParseInteger returns either a value within the limits or the
    /// default.
    /// </summary>
    public int AsInt(int defaultValue = 0) => (int)ParseInteger(int.MinValue, int.MaxValue, defaultValue);

    public uint AsUInt(uint defaultValue = 0) => (uint)ParseInteger(uint.MinValue, uint.MaxValue, defaultValue);

    public long AsLong(long defaultValue = 0) => (long)ParseInteger(long.MinValue, long.MaxValue, defaultValue);

    public float AsFloat(float defaultValue = 0) => TryParseReal(out float value) ? value : defaultValue;

    public double AsDouble(double defaultValue = 0) => TryParseReal(out double value) ? value : defaultValue;

    // a decimal holds every digit of a 64-bit number, which a double does not
    private decimal ParseInteger(decimal min, decimal max, decimal defaultValue)
    {
        if (!decimal.TryParse(NumberText, NumberStyles.Float, CultureInfo.InvariantCulture, out decimal value))
            return defaultValue;

        // Fractions are cut towards zero before the range check, so 2.9 gives 2 and -2.9 gives -2.
        // A value out of range gives the default and is not clamped: 3000000000 is the default as
        // an int, but fits a uint.
        value = decimal.Truncate(value);
        return value >= min && value <= max ? value : defaultValue;
    }

    /// <summary>
    /// The finite check turns overflow into the default: 1e39 is too large for a float but fine as
    /// a double. It also rejects the string "NaN", which would parse.
    /// </summary>
    private bool TryParseReal<T>(out T value)
        where T : struct, System.Numerics.IFloatingPoint<T> =>
        T.TryParse(NumberText, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && T.IsFinite(value);

    private string NumberText => Kind is JSONKind.Number or JSONKind.Text ? Scalar : "";
}
