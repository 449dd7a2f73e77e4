namespace Marchwyn.Engine.Data;

using Marchwyn.Engine.Runtime;

/// <summary>
/// One player's preferences on disk. Saving writes a temporary file and renames it; the previous file is kept as a
/// backup.
/// </summary>
internal sealed class PreferenceFile(string folder)
{
    private readonly string currentPath = Path.Combine(folder, "preferences.json");
    private readonly string backupPath = Path.Combine(folder, "preferences.last.json");
    private readonly string tempPath = Path.Combine(folder, "preferences.next.json");
    private readonly string corruptPath = Path.Combine(folder, "preferences.broken.json");

    /// <summary>A corrupt file must never replace the backup.</summary>
    private bool isCurrentValid;

    public JSONObject Read()
    {
        if (TryRead(currentPath) is { } values)
        {
            isCurrentValid = true;
            return values;
        }
        if (File.Exists(currentPath))
            MoveCorruptFile();
        return TryRead(backupPath) ?? new JSONObject();
    }

    public void Write(JSONObject values)
    {
        try
        {
            Directory.CreateDirectory(folder);
            using (var file = new FileStream(tempPath, FileMode.Create, FileAccess.Write, FileShare.None))
            {
                file.Write(System.Text.Encoding.UTF8.GetBytes(values.ToText(indented: true)));
                file.Flush(flushToDisk: true);
            }

            if (isCurrentValid && File.Exists(currentPath))
                File.Move(currentPath, backupPath, overwrite: true);
            File.Move(tempPath, currentPath, overwrite: true);
            isCurrentValid = true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // a full disk must not end the game; the next flush tries again
            Log.Warning($"preferences were not saved: {exception.Message}");
        }
    }

    private void MoveCorruptFile()
    {
        try
        {
            File.Move(currentPath, corruptPath, overwrite: true);
            Log.Warning($"{currentPath} is corrupt: moved to {corruptPath}");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{currentPath} is corrupt and can't be moved: {exception.Message}");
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
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
