/*
 * Moves an army to a chosen point in timed steps that each client plays for itself. UseAt leads to
 * StartTeleport, which marks the army as teleporting and sends RequestOnTeleport to all; each
 * receiver checks the call, clamps the target and runs AnimateTeleportToPoint. Only the owner's
 * client creates the landing zone at the end. IsStillTeleporting spans the whole sequence, and
 * blocks both a second jump and changes of aiming.
 */
namespace Marchwyn.ActiveSkills;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>The whole army jumps to a ground point, and may wound the enemies where it lands.</summary>
public sealed class ActiveHeroSkillTeleport : AimedSkill
{
    public const float LandingDelaySeconds = 0.5f;

    /// <summary>How far the landing zone reaches beyond the army.</summary>
    public const float LandingReach = 10;

    private const float WaitingSeconds = 0.2f;
    private const float AnimationSeconds = 0.4f;

    public delegate void OnZoomOutCameraForTeleporterHandler(int zoomFactor);

    public static event OnZoomOutCameraForTeleporterHandler? OnZoomOutCameraForTeleporter;

    public delegate void OnZoomInCameraForTeleportHandler();

    public static event OnZoomInCameraForTeleportHandler? OnZoomInCameraForTeleport;

    public delegate void OnHeroTeleportAbortedHandler(int groupID, bool isMine, bool isPlayerGroup);

    public static event OnHeroTeleportAbortedHandler? OnHeroTeleportAborted;

    public delegate void OnHeroTeleportHandler(int groupId, bool appear);

    /// <summary>An army vanishes, or appears at its target.</summary>
    public static event OnHeroTeleportHandler? OnHeroTeleport;

    protected override SwarmState AimingState => SwarmState.Teleport;

    public bool IsTeleporterAttackActive() => ActiveSkillData.Damage > 0;

    public bool StartTeleport(Vector3 targetPos)
    {
        var army = SwarmGroupController;
        if (army.IsStillTeleporting)
            return false;
        // Set before the call is sent, so that another use in the meantime is refused. The routine
        // clears it in its last step.
        army.IsStillTeleporting = true;
        View.Call(nameof(RequestOnTeleport), CallTarget.All, army.GetGroupID(), Helpers.Vector3ToVector2(targetPos));
        return true;
    }

    protected override bool UseAt(Vector3 target) => StartTeleport(target);

    protected override void SendAiming(bool isAiming)
    {
        // During a jump the routine itself resets the swarm state and the camera, so no aiming
        // change is sent.
        if (!SwarmGroupController.IsStillTeleporting)
            View.Call(nameof(RequestOnPrepareTeleport), CallTarget.All, isAiming);
    }

    protected override void RaiseAimingStarted(SwarmGroupController army)
    {
        // Optional holds the zoom factor for this skill, and the cast cuts off its fraction: 2.5
        // becomes 2.
        if (army.IsMine())
            OnZoomOutCameraForTeleporter?.Invoke((int)ActiveSkillData.Optional);
    }

    protected override void RaiseAimingAborted(SwarmGroupController army) =>
        OnHeroTeleportAborted?.Invoke(army.GetGroupID(), IsMine(), army.IsPlayerGroup());

    protected override void RaiseZoomIn() => OnZoomInCameraForTeleport?.Invoke();

    [RemoteCall(From = Sender.Owner)]
    private void RequestOnPrepareTeleport(bool isAiming)
    {
        if (AcceptsStateChange())
            SetAiming(isAiming);
    }

    [RemoteCall(From = Sender.Owner)]
    private void RequestOnTeleport(int swarmID, Vector2 targetPosition, MessageInfo info)
    {
        if (!AcceptsUse(info))
            return;
        // The id is also passed on to the events and the landing zone, so a call that names
        // another army is dropped before anything moves.
        if (swarmID != SwarmGroupController.GetGroupID())
        {
            DebugController.LogWarning($"a teleport of {Name} is ignored: it names army {swarmID}");
            return;
        }
        // a tap may land on the sea
        var target = EnvironmentController.Instance.ClampPointToEnvironment(Helpers.Vector2ToVector3(targetPosition));
        SwarmGroupController.SetCurrentTargetPosition(target);
        SwarmGroupController.ReportHeroSkillUsed();
        StartRoutine(AnimateTeleportToPoint(swarmID, target));
    }

    /// <summary>
    /// Counted from the start, the army vanishes at 0.2 seconds, appears at 0.6, when the cooldown
    /// starts, and is released at 1.0. A landing zone created then hits after LandingDelaySeconds,
    /// at about 1.5.
    /// </summary>
    private IEnumerator<Wait> AnimateTeleportToPoint(int swarmID, Vector3 targetPoint)
    {
        var army = SwarmGroupController;
        foreach (var swarm in army.GetSwarms())
            swarm.TeleportToPoint(targetPoint, AnimationSeconds, WaitingSeconds);
        yield return Wait.Seconds(WaitingSeconds);

        OnHeroTeleport?.Invoke(swarmID, false);
        yield return Wait.Seconds(AnimationSeconds);

        OnHeroTeleport?.Invoke(swarmID, true);
        StartCoolDown();
        yield return Wait.Seconds(AnimationSeconds);

        // Ownership and survival are checked after the waits, since both may have changed. In the
        // tutorial the zone is created even without damage in the record, because it uses a damage
        // value of its own there.
        if (IsMine() && army.IsAlive() && (IsTeleporterAttackActive() || TutorialController.Instance.IsInTutorial))
            UnitCreator.Instance.CreateTeleporterAttackTargetZone(
                targetPoint,
                ActiveSkillData.Damage,
                army.GetWholeSwarmGroupRadius() + LandingReach,
                LandingDelaySeconds,
                swarmID
            );
        // A golden goat army keeps its current state; others leave the teleport state here.
        if (!army.IsGoldenGoat)
            army.SetCurrentSwarmState(SwarmState.Normal);
        if (army.IsMine())
            RaiseZoomIn();
        army.IsStillTeleporting = false;
    }
}
