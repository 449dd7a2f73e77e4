namespace Marchwyn.Desktop;

using Marchwyn.Engine.Data;

/// <summary>
/// Reserves a profile's folder for one window. A second window gets another profile, since two games would overwrite
/// each other's save and a player can't meet himself in a room.
/// </summary>
internal sealed class ProfileLock : IDisposable
{
    private const int MaxWindows = 32;

    /// <summary>For a window that is closing: 10 s in all.</summary>
    private const int MaxWaits = 200;
    private const int WaitMilliseconds = 50;

    private readonly FileStream? lockFile;

    private ProfileLock(string folder, FileStream? lockFile)
    {
        (Folder, this.lockFile) = (folder, lockFile);
        Try(() => File.Create(GetPlayedPath(folder)).Dispose());
    }

    public string Folder { get; }

    /// <summary>The name by which this profile can be chosen.</summary>
    public string Name => Path.GetFileName(Folder);

    /// <summary>
    /// Locks the given profile, or the first of "NAME-2", "NAME-3" … that no other window uses. If its window is just
    /// closing, it waits for that: an empty profile would look as if all were lost.
    /// </summary>
    /// <param name="wait">Tests replace the waiting.</param>
    /// <param name="createFile">Tests replace the disk.</param>
    /// <exception cref="ProfileException">Progress could not be saved, so the game must not start.</exception>
    public static ProfileLock Acquire(string profile, Action? wait = null, Action<string>? createFile = null)
    {
        int waits = 0;
        for (int number = 1; number <= MaxWindows; number++)
        {
            string folder = Preferences.GetProfileFolder("Marchwyn", number == 1 ? profile : $"{profile}-{number}");
            try
            {
                CheckWritable(folder, createFile ?? CreateFile);
                do
                {
                    if (TryLock(folder, out var lockFile))
                        return new ProfileLock(folder, lockFile);
                    if (File.Exists(GetPlayedPath(folder)))
                        break;
                    (wait ?? (static () => Thread.Sleep(WaitMilliseconds)))();
                } while (++waits < MaxWaits);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                throw new ProfileException(
                    $"The game can't save your progress, because the folder {folder} can't be written to.",
                    exception
                );
            }
        }
        throw new ProfileException($"{MaxWindows} windows of the profile \"{profile}\" are open already.");
    }

    /// <summary>The window closes. The profile stays locked until all is saved, and the next start waits for it.</summary>
    public void AnnounceEnd() => Try(() => File.Delete(GetPlayedPath(Folder)));

    public void Dispose() => lockFile?.Dispose();

    // a file that must be deleted rather than written, because the disk may be full by then
    private static string GetPlayedPath(string folder) => Path.Combine(folder, "played");

    private static void Try(Action access)
    {
        try
        {
            access();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // only the waiting of a second window depends on it
        }
    }

    /// <summary>A read-only disk throws the same exception as a held lock, so it is ruled out first.</summary>
    private static void CheckWritable(string folder, Action<string> createFile)
    {
        try
        {
            createFile(folder);
        }
        catch (Exception exception) when (DiskSpace.IsFull(exception))
        {
            // it may get room again: the game starts, and says on the screen that nothing is saved
        }
    }

    private static void CreateFile(string folder)
    {
        Directory.CreateDirectory(folder);
        File.Create(Path.Combine(folder, Path.GetRandomFileName()), 1, FileOptions.DeleteOnClose).Dispose();
    }

    /// <summary>Returns false while another window has the profile.</summary>
    /// <param name="lockFile">Null if the disk is full and has no such file yet.</param>
    private static bool TryLock(string folder, out FileStream? lockFile)
    {
        string path = Path.Combine(folder, "taken");
        try
        {
            lockFile = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.None);
            return true;
        }
        catch (IOException)
        {
            lockFile = null;
            return !File.Exists(path);
        }
    }
}
