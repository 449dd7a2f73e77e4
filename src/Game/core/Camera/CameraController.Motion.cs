namespace Marchwyn.Core;

/// <summary>Where the camera goes in each frame, once everything else stands.</summary>
public sealed partial class CameraController
{
    private const float TabletZoom = 1.3f;
    private const float AimingSize = 45;

    /// <summary>From so far off the camera doesn't fly to an army that has just come: it is there at once.</summary>
    private const float FarAway = 60;

    private Vector3 velocity;
    private bool hasArmyCome;
    private float cameraTargetSize;

    protected override void LateFrame()
    {
        // an army without swarms is nowhere
        if (
            followSwarm
            && FollowSwarmTarget.Exists()
            && CurrentFollowSwarmTarget.Exists()
            && CurrentFollowSwarmTarget.IsAlive()
        )
            Follow(CurrentFollowSwarmTarget, FollowSwarmTarget);
        else if (followTerrorGoat && currentTerrorGoat.Exists())
            Follow(currentTerrorGoat);
        else
        {
            if (deathMovement)
            {
                Zoom();
                MoveTo(deathTargetPosition);
            }
            if (!viewStaticArea || staticTargetPos is not { } place)
            {
                // what comes next begins from rest
                velocity = deathMovement ? velocity : Vector3.Zero;
                return;
            }
            MoveTo(new Vector3(place.X, Height, place.Z - Behind));
        }
        Zoom();
    }

    private void Follow(SwarmGroupController army, SwarmGroupController own)
    {
        var center = army.GetGroupCenter();
        var target = new Vector3(center.X, Height + SwarmCameraYOffset, center.Z - Behind) - enemyOffset;
        if (hasArmyCome && Vector3.Distance(Object.Position, target) > FarAway)
            (Object.Position, velocity) = (target, Vector3.Zero);
        hasArmyCome = false;
        bool isStanding = army.IsSwarmAtTarget();
        MoveTo(
            isStanding ? target : target + army.GetSwarmDirection() * Balancing.Instance.LookForwardToSwarmDirection
        );
        cameraTargetSize = SizeFor(own, isStanding) * (GetIsTabletAspect() ? TabletZoom : 1);
    }

    private void Follow(TerrorGoat goat)
    {
        var place = goat.GetPosition();
        MoveTo(
            new Vector3(place.X - 10, Height, place.Z - Behind)
                + goat.GetDirection() * Balancing.Instance.LookForwardToSwarmDirection
        );
        cameraTargetSize = Balancing.Instance.DefaultZoom;
    }

    private float SizeFor(SwarmGroupController own, bool isStanding)
    {
        if (rangeAttackIsActive || teleporterIsActive)
            return AimingSize + 2 * zoomMultiplier;
        float size = own.GetSwarmCount() == 1 ? Balancing.Instance.DefaultZoom : Balancing.Instance.MaxZoom;
        float[] more = Balancing.Instance.StandingZoomOut;
        return isStanding ? size + more[Math.Clamp(own.GetGroupStrength(), 0, more.Length - 1)] : size;
    }

    private void MoveTo(Vector3 target) =>
        Object.Position = Engine.Objects.Motion.Damp(
            Object.Position,
            target,
            ref velocity,
            Balancing.Instance.CameraInterpolationSpeed,
            Time.Delta
        );

    private void Zoom() =>
        currentCamera.Size = float.Lerp(currentCamera.Size, cameraTargetSize, Math.Clamp(Time.Delta, 0, 1));
}
