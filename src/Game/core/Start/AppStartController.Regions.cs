namespace Marchwyn.Core;

public sealed partial class AppStartController
{
    /// <summary>Finds the nearest region ahead of the next connection, unless the player has chosen one.</summary>
    [PublicAPI]
    public void PingBestRegion()
    {
        if (GameServer.IsReachable && OptionController.Instance.PreferedRegion == Region.Best)
            StartRoutine(StartPing());
    }

    private static IEnumerator<Wait> StartPing()
    {
        var search = Multiplayer.Client.FindNearestRegionAsync();
        yield return Wait.Until(() => search.IsCompleted, PollSeconds);
        if (search.IsCompletedSuccessfully)
            Multiplayer.Settings.NearestRegion = search.Result?.Code;
    }
}
