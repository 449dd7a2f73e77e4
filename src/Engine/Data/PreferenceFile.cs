namespace Marchwyn.Engine.Data;

using Marchwyn.Engine.Runtime;

/// <summary>
/// One player's preferences on disk. Saving writes a temporary file and renames it; the previous file is kept as a
/// backup.
/// </summary>
internal sealed class PreferenceFile(string folder)
{
    private readonly string current = Path.Combine(folder, "preferences.json");
    private readonly string lastGood = Path.Combine(folder, "preferences.last.json");
    private readonly string next = Path.Combine(folder, "preferences.next.json");
    private readonly string broken = Path.Combine(folder, "preferences.broken.json");

    /// <summary>A corrupt file must never replace the backup.</summary>
    private bool isCurrentGood;

    public JSONObject Read()
    {
        if (TryRead(current) is { } values)
        {
            isCurrentGood = true;
            return values;
        }
        if (File.Exists(current))
            PutAside();
        return TryRead(lastGood) ?? new JSONObject();
    }

    public void Write(JSONObject values)
    {
        try
        {
            Directory.CreateDirectory(folder);
            using (var file = new FileStream(next, FileMode.Create, FileAccess.Write, FileShare.None))
            {
                file.Write(System.Text.Encoding.UTF8.GetBytes(values.ToText(indented: true)));
                file.Flush(flushToDisk: true);
            }

            if (isCurrentGood && File.Exists(current))
                File.Move(current, lastGood, overwrite: true);
            File.Move(next, current, overwrite: true);
            isCurrentGood = true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // a full disk must not end the game; the next flush tries again
            Log.Warning($"preferences were not saved: {failure.Message}");
        }
    }

    private void PutAside()
    {
        try
        {
            File.Move(current, broken, overwrite: true);
            Log.Warning($"{current} is corrupt: moved to {broken}");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{current} is corrupt and can't be moved: {failure.Message}");
        }
    }

    private static JSONObject? TryRead(string path)
    {
        try
        {
            return File.Exists(path) && JSONObject.Parse(File.ReadAllText(path)) is { IsObject: true } values
                ? values
                : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
