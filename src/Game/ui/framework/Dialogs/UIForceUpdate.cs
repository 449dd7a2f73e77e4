namespace Marchwyn.UI;

/// <summary>Tells that this version can no longer be played.</summary>
public sealed class UIForceUpdate : UIFeedbackPanelBase
{
    public static void QuitForUpdate()
    {
        // a desktop has no store to open
        DebugController.LogError($"Force Update for platform: {System.Environment.OSVersion.Platform} not set!");
        ExitController.Instance.QuitGame();
    }

    public void ActionForceUpdate() => QuitForUpdate();
}
