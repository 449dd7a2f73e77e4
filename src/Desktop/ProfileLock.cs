namespace Marchwyn.Desktop;

using Marchwyn.Engine.Data;

/// <summary>
/// Reserves a profile's folder for one window. A second window gets another profile, since two games would overwrite
/// each other's save and a player can't meet himself in a room.
/// </summary>
internal sealed class ProfileLock : IDisposable
{
    private const int MaxWindows = 32;

    private readonly FileStream lockFile;

    private ProfileLock(string folder, FileStream lockFile)
    {
        Folder = folder;
        this.lockFile = lockFile;
    }

    public string Folder { get; }

    /// <summary>Locks the given profile, or the first of "NAME-2", "NAME-3" … that no other window uses.</summary>
    /// <exception cref="ProfileException">Progress could not be saved, so the game must not start.</exception>
    public static ProfileLock Acquire(string profile)
    {
        for (int number = 1; number <= MaxWindows; number++)
        {
            string folder = Preferences.GetProfileFolder("Marchwyn", number == 1 ? profile : $"{profile}-{number}");
            try
            {
                CheckWritable(folder);
                if (TryLock(folder) is { } lockFile)
                    return new ProfileLock(folder, lockFile);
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

    public void Dispose() => lockFile.Dispose();

    /// <summary>A full or read-only disk throws the same exception as a held lock, so it is ruled out first.</summary>
    private static void CheckWritable(string folder)
    {
        Directory.CreateDirectory(folder);
        using var probe = File.Create(Path.Combine(folder, Path.GetRandomFileName()), 0, FileOptions.DeleteOnClose);
        probe.WriteByte(0);
    }

    private static FileStream? TryLock(string folder)
    {
        try
        {
            return new FileStream(Path.Combine(folder, "taken"), FileMode.Create, FileAccess.Write, FileShare.None);
        }
        catch (IOException)
        {
            return null;
        }
    }
}
