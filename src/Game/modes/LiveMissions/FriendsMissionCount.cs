namespace Marchwyn.LiveMission;

/// <summary>
/// How many missions a room of friends has finished. All of them use this count, whenever they joined, so that they
/// also go home together. In a public room it stays 0, because each client counts its own three.
/// </summary>
internal static class FriendsMissionCount
{
    internal const string Key = "FinishedMissions";

    public static int Value =>
        NetworkController.IsInFriendsRoom
            ? Math.Clamp(Client.Room.Properties.Get(Key, 0), 0, LiveMissionController.MissionsPerMatch)
            : 0;

    private static RoomsClient Client => Multiplayer.Client;

    /// <summary>Only the master's call counts. After the last mission nobody can enter any more.</summary>
    public static void Share(int finished)
    {
        if (!NetworkController.IsInFriendsRoom || !Client.IsMaster || finished <= Value)
            return;
        Client.SetRoomProperties(new PropertyTable { [Key] = finished });
        if (finished >= LiveMissionController.MissionsPerMatch)
            NetworkController.Instance.CloseRoom();
    }
}
