namespace Marchwyn.Engine.Data;

using System.Globalization;

/// <summary>
/// Typed getters. A value that is missing, null or of another kind gives the caller's default. Numbers and numeric
/// strings convert to each other.
/// </summary>
public sealed partial class JSONObject
{
    public string GetText(string name, string missing = "") => this[name]?.AsText(missing) ?? missing;

    public bool GetBool(string name, bool missing = false) => this[name]?.AsBool(missing) ?? missing;

    public int GetInt(string name, int missing = 0) => this[name]?.AsInt(missing) ?? missing;

    public uint GetUInt(string name, uint missing = 0) => this[name]?.AsUInt(missing) ?? missing;

    public long GetLong(string name, long missing = 0) => this[name]?.AsLong(missing) ?? missing;

    public float GetFloat(string name, float missing = 0) => this[name]?.AsFloat(missing) ?? missing;

    public double GetDouble(string name, double missing = 0) => this[name]?.AsDouble(missing) ?? missing;

    public string AsText(string missing = "") => Kind is JSONKind.Text or JSONKind.Number ? scalar : missing;

    public bool AsBool(bool missing = false) =>
        Kind switch
        {
            JSONKind.True => true,
            JSONKind.False => false,
            JSONKind.Number => AsDouble() != 0,
            _ => missing,
        };

    public int AsInt(int missing = 0) => (int)Whole(int.MinValue, int.MaxValue, missing);

    public uint AsUInt(uint missing = 0) => (uint)Whole(uint.MinValue, uint.MaxValue, missing);

    public long AsLong(long missing = 0) => (long)Whole(long.MinValue, long.MaxValue, missing);

    public float AsFloat(float missing = 0) => IsReal(out float value) ? value : missing;

    public double AsDouble(double missing = 0) => IsReal(out double value) ? value : missing;

    // a decimal holds every digit of a 64-bit number, which a double does not
    private decimal Whole(decimal least, decimal most, decimal missing)
    {
        if (!decimal.TryParse(Digits, NumberStyles.Float, CultureInfo.InvariantCulture, out decimal value))
            return missing;

        value = decimal.Truncate(value);
        return value >= least && value <= most ? value : missing;
    }

    private bool IsReal<T>(out T value)
        where T : struct, System.Numerics.IFloatingPoint<T> =>
        T.TryParse(Digits, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && T.IsFinite(value);

    private string Digits => Kind is JSONKind.Number or JSONKind.Text ? scalar : "";
}
