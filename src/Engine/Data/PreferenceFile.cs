namespace Marchwyn.Engine.Data;

using Marchwyn.Engine.Runtime;

/// <summary>
/// One player's preferences on disk. Saving writes a temporary file and renames it, so that a kill at any moment leaves
/// either the old or the new values; the previous file is kept as a backup.
/// </summary>
internal sealed class PreferenceFile(string folder)
{
    /// <summary>
    /// Rises when earlier versions of the game would lose a part of what is saved, such as a new card: they refuse to open
    /// the file then.
    /// </summary>
    private const int Format = 1;

    private const string FormatKey = "SaveFormat";

    private readonly string currentPath = Path.Combine(folder, "preferences.json");
    private readonly string backupPath = Path.Combine(folder, "preferences.last.json");
    private readonly string tempPath = Path.Combine(folder, "preferences.next.json");
    private readonly string corruptPath = Path.Combine(folder, "preferences.broken.json");

    private Task writes = Task.CompletedTask;

    /// <summary>The newest values that no write has taken yet.</summary>
    private JSONObject? queued;

    /// <summary>A corrupt file must never replace the backup.</summary>
    private bool isCurrentValid;

    private volatile SaveProblem problem;

    public bool IsWriting => !writes.IsCompleted;

    /// <summary>What the last finished write met.</summary>
    public SaveProblem Problem => problem;

    /// <exception cref="PreferencesException">
    /// There are values, but none can be read at the moment, or a newer version of the game has saved them.
    /// </exception>
    public JSONObject Read()
    {
        Exception? readError = null;
        if (TryRead(currentPath, ref readError) is { } values)
        {
            isCurrentValid = true;
            return values;
        }
        var backup = TryRead(backupPath, ref readError);
        // a new beginning would soon overwrite both files
        if (backup is null && readError is not null)
            throw new PreferencesException($"Your progress can't be read: {readError.Message}", readError);
        if (File.Exists(currentPath))
            MoveCorruptFile();
        return backup ?? new JSONObject();
    }

    /// <summary>Writes run one after another; values that are still waiting are replaced by newer ones.</summary>
    public void QueueWrite(JSONObject values)
    {
        if (Interlocked.Exchange(ref queued, values) is null)
            writes = writes.ContinueWith(_ => WriteQueued(), TaskScheduler.Default);
    }

    public void WaitForWrites() => writes.Wait();

    private void WriteQueued()
    {
        if (Interlocked.Exchange(ref queued, null) is not { } values)
            return;
        values[FormatKey] = Format;
        try
        {
            Directory.CreateDirectory(folder);
            using (var file = new FileStream(tempPath, FileMode.Create, FileAccess.Write, FileShare.None))
            {
                file.Write(System.Text.Encoding.UTF8.GetBytes(values.ToText(indented: true)));
                file.Flush(flushToDisk: true);
            }

            WhileHeld(ReplaceCurrent);
            isCurrentValid = true;
            problem = SaveProblem.None;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // one line for each trouble, however often it is tried
            if (problem == SaveProblem.None)
                Log.Warning($"preferences were not saved: {exception.Message}");
            problem = DiskSpace.IsFull(exception) ? SaveProblem.DiskFull : SaveProblem.NotWritable;
            DeleteUnfinishedFile();
        }
    }

    private void ReplaceCurrent()
    {
        if (isCurrentValid && File.Exists(currentPath))
            File.Replace(tempPath, currentPath, backupPath);
        else
            File.Move(tempPath, currentPath, overwrite: true);
    }

    /// <summary>
    /// Tries again for up to a second. Virus scanners read a new file at once, and Windows lets nobody replace a file
    /// that is being read, or read one that a backup program has reserved.
    /// </summary>
    private static void WhileHeld(Action action)
    {
        for (int attempt = 0; ; attempt++)
        {
            try
            {
                action();
                return;
            }
            catch (Exception exception)
                when (OperatingSystem.IsWindows()
                    && attempt < 50
                    && (exception is IOException or UnauthorizedAccessException)
                )
            {
                Thread.Sleep(20);
            }
        }
    }

    /// <summary>Half a file would take the last free bytes of a full disk, also from the next start.</summary>
    private void DeleteUnfinishedFile()
    {
        try
        {
            File.Delete(tempPath);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // the next write replaces it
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

    /// <summary>Null if there is no such file, or if it is corrupt or can't be read.</summary>
    private static JSONObject? TryRead(string path, ref Exception? readError)
    {
        if (!File.Exists(path))
            return null;
        try
        {
            string text = "";
            WhileHeld(() => text = File.ReadAllText(path));
            if (JSONObject.Parse(text) is not { IsObject: true } values)
                return null;
            if (values.GetInt(FormatKey) > Format)
                throw new PreferencesException(
                    "Your progress needs the newer version of the game that has saved it: please install that one again."
                );
            return values;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            readError ??= exception;
            return null;
        }
    }
}
