namespace Marchwyn.Core;

public static partial class Helpers
{
    /// <summary>The player can see the place.</summary>
    public static bool EventOnScreen(Vector3 worldPosition) =>
        SwarmIndicatorController.Instance.Exists()
        && SwarmIndicatorController.Instance.IsWithingCameraBounds(worldPosition);

    /// <summary>Seconds of the clock that all players of a room share.</summary>
    public static double GetNetworkServerTime() => Multiplayer.Client.TimeInSeconds;
}
