namespace Marchwyn.Core;

/// <summary>Camera movement, in the late frame after the armies have moved.</summary>
public sealed partial class CameraController
{
    private const float TabletZoom = 1.3f;
    private const float AimingSize = 45;

    /// <summary>Beyond this distance the camera snaps to a newly spawned army.</summary>
    private const float SnapDistance = 60;

    /// <summary>The share of half the view that the camera's centre stays inside the field's edges.</summary>
    private const float ShoreMargin = 0.25f;

    /// <summary>From an army's ring to the top of its label.</summary>
    private const float LabelHeight = 9;

    /// <summary>What the mission's panel and clock cover at the top of the screen.</summary>
    private const float TopBarHeight = 7;

    private Vector3 velocity;
    private bool hasArmySpawned;
    private float cameraTargetSize;

    protected override void LateFrame()
    {
        // an army without swarms has no position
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
            if (!viewStaticArea || staticTargetPos is not { } position)
            {
                // the next movement starts from rest
                velocity = deathMovement ? velocity : Vector3.Zero;
                return;
            }
            MoveTo(new Vector3(position.X, Height, position.Z - BackOffset));
        }
        Zoom();
    }

    private void Follow(SwarmGroupController army, SwarmGroupController ownArmy)
    {
        var center = army.GetGroupCenter();
        bool isStanding = army.IsSwarmAtTarget();
        var ahead = isStanding
            ? Vector3.Zero
            : army.GetSwarmDirection() * Balancing.Instance.LookForwardToSwarmDirection;
        var lead = KeepBelowTopBar(army, KeepOverLand(center + ahead) - center);
        var target = new Vector3(center.X, Height + SwarmCameraYOffset, center.Z - BackOffset) - KeepInView(army, lead);
        if (hasArmySpawned && Vector3.Distance(Object.Position, target) > SnapDistance)
        {
            (Object.Position, velocity) = (target, Vector3.Zero);
            StartRoutine(ShowArmies());
        }
        hasArmySpawned = false;
        MoveTo(target + lead);
        cameraTargetSize = GetTargetSize(ownArmy, isStanding) * (GetIsTabletAspect() ? TabletZoom : 1);
    }

    /// <summary>By themselves, the armies at the new place would be empty rings until their next fixed step.</summary>
    private static IEnumerator<Wait> ShowArmies()
    {
        yield return Wait.EndOfFrame;
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
        foreach (var swarm in army.GetSwarms())
            if (swarm.Exists() && swarm.Object.IsActive)
                swarm.CheckVisible();
    }

    private void Follow(TerrorGoat goat)
    {
        var position = goat.GetPosition();
        MoveTo(
            new Vector3(position.X - 10, Height, position.Z - BackOffset)
                + goat.GetDirection() * Balancing.Instance.LookForwardToSwarmDirection
        );
        cameraTargetSize = Balancing.Instance.DefaultZoom;
    }

    /// <summary>The lead, shortened if a large army that marches down would leave the screen behind it.</summary>
    private Vector3 KeepBelowTopBar(SwarmGroupController army, Vector3 lead) =>
        lead with
        {
            Z = Math.Max(lead.Z, -Math.Max(GetRoomAbove(army) - TopBarHeight / Foreshortening, 0)),
        };

    /// <summary>How far an army in the middle of the screen could move up before its name leaves the screen.</summary>
    private float GetRoomAbove(SwarmGroupController army) =>
        (currentCamera.Size - LabelHeight) / Foreshortening - army.GetWholeSwarmGroupRadius();

    /// <summary>The offset, lowered if the army's name would leave the screen: it is large, or marches down.</summary>
    private Vector3 KeepInView(SwarmGroupController army, Vector3 lead) =>
        enemyOffset with
        {
            Y = Math.Min(enemyOffset.Y, Math.Max(GetRoomAbove(army) + lead.Z, 0)),
        };

    /// <summary>Moves a point to look at away from the field's edges, where the view would be mostly sea.</summary>
    private Vector3 KeepOverLand(Vector3 focus)
    {
        if (EnvironmentController.Instance.OrNull() is not { } field)
            return focus;
        var screen = currentCamera.TargetSize;
        var halfView = new Vector3(screen.X / screen.Y, 0, 1 / Foreshortening) * currentCamera.Size;
        var middle = (field.BottomLeftEdge + field.TopRightEdge) / 2;
        var reach = Vector3.Max(field.TopRightEdge - middle - halfView * ShoreMargin, Vector3.Zero);
        return Vector3.Clamp(focus, middle - reach, middle + reach) with { Y = focus.Y };
    }

    private float GetTargetSize(SwarmGroupController ownArmy, bool isStanding)
    {
        if (rangeAttackIsActive || teleporterIsActive)
            return AimingSize + 2 * zoomMultiplier;
        float size = ownArmy.GetSwarmCount() == 1 ? Balancing.Instance.DefaultZoom : Balancing.Instance.MaxZoom;
        float[] standingZoomOut = Balancing.Instance.StandingZoomOut;
        return isStanding
            ? size + standingZoomOut[Math.Clamp(ownArmy.GetGroupStrength(), 0, standingZoomOut.Length - 1)]
            : size;
    }

    private void MoveTo(Vector3 target) =>
        Object.Position = Motion.Damp(
            Object.Position,
            target,
            ref velocity,
            Balancing.Instance.CameraInterpolationSpeed,
            Time.Delta * Pace
        );

    private void Zoom() =>
        currentCamera.Size = float.Lerp(currentCamera.Size, cameraTargetSize, Math.Clamp(Time.Delta * Pace, 0, 1));
}
