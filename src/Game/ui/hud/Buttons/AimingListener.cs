/*
 * Folds the aiming events of three skills into two callbacks: each zoom-out calls started, each
 * zoom-in calls ended. The events are static and hold on to this listener, and through the
 * callbacks to its owner, until Unsubscribe. Calls must be paired, because a second Subscribe
 * would run each callback twice.
 */
namespace Marchwyn.UI;

/// <summary>Reports when the local player starts or stops aiming, with any of the three aimed skills.</summary>
internal sealed class AimingListener(Action started, Action ended)
{
    public void Subscribe()
    {
        ActiveSkillRangeAttack.OnZoomOutCameraForRangeAttack += HandleOnRangeAttackAimed;
        ActiveHeroSkillLightningStrike.OnZoomOutCameraForRangeAttack += HandleOnRangeAttackAimed;
        ActiveHeroSkillTeleport.OnZoomOutCameraForTeleporter += HandleOnTeleportAimed;
        ActiveSkillRangeAttack.OnZoomInCameraForRangeAttack += HandleOnAimingEnded;
        ActiveHeroSkillLightningStrike.OnZoomInCameraForRangeAttack += HandleOnAimingEnded;
        ActiveHeroSkillTeleport.OnZoomInCameraForTeleport += HandleOnAimingEnded;
    }

    /// <summary>
    /// Mirrors Subscribe line for line; a handler left out here would go on calling its owner
    /// afterwards.
    /// </summary>
    public void Unsubscribe()
    {
        ActiveSkillRangeAttack.OnZoomOutCameraForRangeAttack -= HandleOnRangeAttackAimed;
        ActiveHeroSkillLightningStrike.OnZoomOutCameraForRangeAttack -= HandleOnRangeAttackAimed;
        ActiveHeroSkillTeleport.OnZoomOutCameraForTeleporter -= HandleOnTeleportAimed;
        ActiveSkillRangeAttack.OnZoomInCameraForRangeAttack -= HandleOnAimingEnded;
        ActiveHeroSkillLightningStrike.OnZoomInCameraForRangeAttack -= HandleOnAimingEnded;
        ActiveHeroSkillTeleport.OnZoomInCameraForTeleport -= HandleOnAimingEnded;
    }

    /// <summary>
    /// Exists to fit the event's signature; the arguments are dropped because only the start
    /// matters.
    /// </summary>
    private void HandleOnRangeAttackAimed(bool isHeroRangeAttack, int zoomFactor) => started();

    private void HandleOnTeleportAimed(int zoomFactor) => started();

    private void HandleOnAimingEnded() => ended();
}
