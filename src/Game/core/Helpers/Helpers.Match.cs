namespace Marchwyn.Core;

public static partial class Helpers
{
    /// <summary>Whether the camera sees the position; false outside a match, where no HUD is loaded.</summary>
    public static bool EventOnScreen(Vector3 worldPosition) =>
        SwarmIndicatorController.Instance.Exists()
        && SwarmIndicatorController.Instance.IsWithingCameraBounds(worldPosition);

    /// <summary>The room time in seconds.</summary>
    public static double GetNetworkServerTime() => Multiplayer.Client.TimeInSeconds;
}
