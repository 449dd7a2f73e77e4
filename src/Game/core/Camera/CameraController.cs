namespace Marchwyn.Core;

/// <summary>Follows the player's army over the island.</summary>
public sealed partial class CameraController : Component
{
    private const float TabletAspect = 1.5f;

    public static CameraController Instance { get; private set; }

    public float SwarmCameraYOffset { get; set; }

    public SwarmGroupController? FollowSwarmTarget { get; private set; }

    /// <summary>Another army for a while.</summary>
    public SwarmGroupController? OverrideFollowSwarmTarget { get; private set; }

    public SwarmGroupController? CurrentFollowSwarmTarget { get; private set; }

    public void FollowSwarm(SwarmGroupController army, bool isEnemy) => FollowSwarm(army, isEnemy ? new Vector3(15, 30, 0) : Vector3.Zero);

    public void FollowSwarm(SwarmGroupController army, Vector3 offset)
    {
    }

    public void FollowSwarmAtMissionTutorial(SwarmGroupController army, bool isUseOffset)
    {
    }

    public void InitFollowSwarm(SwarmGroupController army, Vector3 position)
    {
    }

    public void OverrideFollowSwarm(SwarmGroupController? army)
    {
    }

    /// <summary>Looks at the place where the army fell.</summary>
    public void ZoomToLastSwarm(Vector3 position, bool setTargetSizeForLastTutorialStep)
    {
    }

    public void ViewStaticArea(Vector3 position, int cameraTargetSize)
    {
    }

    public void StopZoomOut()
    {
    }

    public void Reset()
    {
    }

    public bool GetIsTabletAspect() => Get<Engine.Camera>() is { } camera && camera.TargetSize.X / camera.TargetSize.Y < TabletAspect;

    public int GetCurrentSwarmCount() => FollowSwarmTarget.OrNull()?.GetSwarmCount() ?? 0;

    public int GetCurrentSwarmGroupStrength() => FollowSwarmTarget.OrNull()?.GetGroupStrength() ?? 0;

    protected override void Created() => Instance = this;
}
