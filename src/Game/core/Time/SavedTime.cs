namespace Marchwyn.Core;

/// <summary>
/// Reads the times of saves and replies. They are written with <see cref="Helpers.UnixTimestampFromDateTime"/>, whose
/// 32 bits turn negative in 2038; read without a sign, they last until 2106.
/// </summary>
public static class SavedTime
{
    /// <summary>Null if there is none, which is also written as 0 or -1.</summary>
    public static DateTime? Find(long seconds) =>
        seconds is 0 or -1 ? null : DateTime.UnixEpoch.AddSeconds(unchecked((uint)seconds));

    public static DateTime? Find(JSONObject record, string name) => Find(record.GetLong(name));
}
