namespace Marchwyn.Engine.Data;

/// <summary>
/// The player's persistent key-value store. It is held in memory, and <see cref="Flush"/> writes it to disk. Without a
/// folder nothing is saved, as in tests.
/// </summary>
public static class Preferences
{
    private static JSONObject values = new();
    private static PreferenceFile? file;

    /// <summary>The player's folder, also for other per-player files; null if there is none.</summary>
    public static string? Folder { get; private set; }

    /// <summary>
    /// Everything that was flushed is on the disk. Until then no other machine may be told about it, or a kill would
    /// leave the two out of sync.
    /// </summary>
    public static bool IsSaved => file is null or { IsWriting: false, Problem: SaveProblem.None };

    /// <summary>Why the last write failed. The values stay in memory, and the next flush tries again.</summary>
    public static SaveProblem Problem => file?.Problem ?? SaveProblem.None;

    /// <summary>Whether a profile may have this name: letters, digits, - and _.</summary>
    public static bool IsValidProfileName(string name) =>
        name.Length > 0 && name.All(character => char.IsAsciiLetterOrDigit(character) || character is '-' or '_');

    /// <summary>The default folder of a profile. Each has its own, so that two processes can be two players.</summary>
    public static string GetProfileFolder(string game, string profile)
    {
        string data = Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData,
            Environment.SpecialFolderOption.DoNotVerify
        );
        return Path.Combine(data, game, profile);
    }

    /// <summary>Loads the preferences from this folder; null starts empty and in memory only.</summary>
    /// <exception cref="PreferencesException">There are values, but they can't be used; the message says why.</exception>
    public static void Open(string? folder)
    {
        file?.WaitForWrites();
        Folder = folder;
        file = folder == null ? null : new PreferenceFile(folder);
        values = file?.Read() ?? new JSONObject();
    }

    public static string GetText(string key, string defaultValue = "") => values.GetText(key, defaultValue);

    public static bool GetBool(string key, bool defaultValue = false) => values.GetBool(key, defaultValue);

    public static int GetInt(string key, int defaultValue = 0) => values.GetInt(key, defaultValue);

    public static uint GetUInt(string key, uint defaultValue = 0) => values.GetUInt(key, defaultValue);

    public static long GetLong(string key, long defaultValue = 0) => values.GetLong(key, defaultValue);

    [PublicAPI]
    public static float GetFloat(string key, float defaultValue = 0) => values.GetFloat(key, defaultValue);

    /// <summary>Stores a number or a boolean.</summary>
    public static void Set(string key, JSONObject value) => values[key] = value;

    public static void Set(string key, string value) => values[key] = value;

    /// <summary>Stores a record as text. It can't be changed any more, because another thread may write it.</summary>
    public static void SetRecord(string key, JSONObject record) => values[key] = JSONObject.TextOf(record);

    public static bool Has(string key) => values.Has(key);

    public static void Delete(string key) => values[key] = null;

    /// <summary>Writes the values as they are now, and waits until they are on disk.</summary>
    public static void Flush()
    {
        FlushInBackground();
        file?.WaitForWrites();
    }

    /// <summary>Writes the values as they are now on another thread; later changes are not part of that write.</summary>
    public static void FlushInBackground() => file?.QueueWrite(Snapshot());

    /// <summary>A copy of all values.</summary>
    public static JSONObject Snapshot() => Copy(values);

    /// <summary>Replaces all values with those of a snapshot.</summary>
    public static void Restore(JSONObject snapshot) => values = Copy(snapshot);

    // shallow, because texts, numbers and booleans are immutable
    private static JSONObject Copy(JSONObject source)
    {
        var copy = new JSONObject();
        foreach (string key in source.Names)
            copy[key] = source[key];
        return copy;
    }
}
