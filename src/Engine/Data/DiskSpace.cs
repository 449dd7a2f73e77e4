namespace Marchwyn.Engine.Data;

/// <summary>The last space on a disk is for the player's save, so caches and records ask here before they write.</summary>
public static class DiskSpace
{
    private const long Reserve = 64 << 20;

    // ENOSPC and EDQUOT on Linux, EDQUOT on macOS, ERROR_HANDLE_DISK_FULL and ERROR_DISK_FULL on Windows
    private static readonly int[] FullDiskErrors =
    [
        28,
        122,
        69,
        unchecked((int)0x80070027),
        unchecked((int)0x80070070),
    ];

    /// <summary>Whether a file could not be written because its disk, or the user's share of it, is full.</summary>
    public static bool IsFull(Exception exception) => FullDiskErrors.Contains(exception.HResult);

    /// <summary>Whether little is left on this folder's disk; false if that is unknown.</summary>
    public static bool IsScarce(string folder)
    {
        try
        {
            // only Windows insists on the drive itself
            string place = OperatingSystem.IsWindows() ? Path.GetPathRoot(Path.GetFullPath(folder)) ?? folder : folder;
            return new DriveInfo(place).AvailableFreeSpace < Reserve;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return false;
        }
    }
}
