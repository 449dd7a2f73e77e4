namespace Marchwyn.UI;

/// <summary>Reports when the local player starts or stops aiming, with any of the three aimed skills.</summary>
internal sealed class AimingListener(Action<ActiveSkillType> started, Action ended)
{
    public void Subscribe()
    {
        ActiveSkillRangeAttack.OnZoomOutCameraForRangeAttack += HandleOnRangeAttackAimed;
        ActiveHeroSkillLightningStrike.OnZoomOutCameraForRangeAttack += HandleOnLightningStrikeAimed;
        ActiveHeroSkillTeleport.OnZoomOutCameraForTeleporter += HandleOnTeleportAimed;
        ActiveSkillRangeAttack.OnZoomInCameraForRangeAttack += HandleOnAimingEnded;
        ActiveHeroSkillLightningStrike.OnZoomInCameraForRangeAttack += HandleOnAimingEnded;
        ActiveHeroSkillTeleport.OnZoomInCameraForTeleport += HandleOnAimingEnded;
    }

    public void Unsubscribe()
    {
        ActiveSkillRangeAttack.OnZoomOutCameraForRangeAttack -= HandleOnRangeAttackAimed;
        ActiveHeroSkillLightningStrike.OnZoomOutCameraForRangeAttack -= HandleOnLightningStrikeAimed;
        ActiveHeroSkillTeleport.OnZoomOutCameraForTeleporter -= HandleOnTeleportAimed;
        ActiveSkillRangeAttack.OnZoomInCameraForRangeAttack -= HandleOnAimingEnded;
        ActiveHeroSkillLightningStrike.OnZoomInCameraForRangeAttack -= HandleOnAimingEnded;
        ActiveHeroSkillTeleport.OnZoomInCameraForTeleport -= HandleOnAimingEnded;
    }

    private void HandleOnRangeAttackAimed(bool isHeroRangeAttack, int zoomFactor) =>
        started(ActiveSkillType.RangeAttack);

    private void HandleOnLightningStrikeAimed(bool isHeroRangeAttack, int zoomFactor) =>
        started(ActiveSkillType.LightningStrike);

    private void HandleOnTeleportAimed(int zoomFactor) => started(ActiveSkillType.Teleporter);

    private void HandleOnAimingEnded() => ended();
}
