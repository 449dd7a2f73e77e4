namespace Marchwyn.UI;

/// <summary>The spectator's button: each tap moves the camera to the next army that is still standing.</summary>
public sealed class UILiveMissionLastManStandingButton : Component
{
    public void ActionOnLiveMissionLastManStandingClicked()
    {
        var armies = SwarmsController.Instance.GetAllSwarmGroups();
        int followed = armies.FindIndex(static army => army == CameraController.Instance.FollowSwarmTarget);
        if (armies.Skip(followed + 1).Concat(armies).FirstOrDefault(static army => army.IsAlive()) is { } next)
            CameraController.Instance.FollowSwarm(next, false);
    }
}
