namespace Marchwyn.Desktop;

using Marchwyn.Engine.Data;

/// <summary>A player's place at this machine. While a window has it, the next one becomes somebody else, for a player can't meet himself.</summary>
internal sealed class PlayerSeat : IDisposable
{
    private const int MostSeats = 32;

    private readonly FileStream? taken;

    private PlayerSeat(string profile, FileStream? taken)
    {
        Profile = profile;
        this.taken = taken;
    }

    public string Profile { get; }

    /// <summary>The profile that was asked for, or the first of "NAME-2", "NAME-3" … that nobody plays with.</summary>
    public static PlayerSeat Take(string profile)
    {
        for (int number = 1; number <= MostSeats; number++)
        {
            string name = number == 1 ? profile : $"{profile}-{number}";
            string folder = Directory.CreateDirectory(Preferences.FolderOf("Marchwyn", name)).FullName;
            try
            {
                return new PlayerSeat(
                    name,
                    new FileStream(Path.Combine(folder, "taken"), FileMode.Create, FileAccess.Write, FileShare.None)
                );
            }
            catch (IOException)
            {
                // a window of this player is open
            }
        }
        return new PlayerSeat(profile, null);
    }

    public void Dispose() => taken?.Dispose();
}
