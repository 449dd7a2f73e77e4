/*
 * Turns static events from armies, skills and the terror goat into the state that LateFrame reads.
 * The handlers move nothing themselves: they set the aiming flags, the zoom factor or the target,
 * and the next late frame eases the camera towards the result. Enabled and Disabled must list the
 * same pairs of event and handler, because a static event would otherwise go on calling a camera
 * that is disabled.
 */
namespace Marchwyn.Core;

using Marchwyn.LiveMission;

/// <summary>Events that change the camera's target or zoom.</summary>
public sealed partial class CameraController
{
    // aiming zooms the camera out
    private bool rangeAttackIsActive;
    /// <summary>
    /// At most one of the two flags is set, because each zoom-out handler clears the other one;
    /// either selects the aiming size.
    /// </summary>
    private bool teleporterIsActive;
    /// <summary>
    /// Counts only while one of the flags is set: the target size is then 45 + 2 * zoomMultiplier,
    /// so a factor of 5 gives 55.
    /// </summary>
    private int zoomMultiplier = 1;

    /// <summary>Ends the zoom for aiming.</summary>
    public void StopZoomOut() => rangeAttackIsActive = teleporterIsActive = false;

    protected override void Enabled()
    {
        SwarmController.OnSwarmIsSpawned += HandleOnSwarmIsSpawned;
        ActiveSkillRangeAttack.OnZoomOutCameraForRangeAttack += HandleOnZoomOutCameraForRangeAttack;
        ActiveSkillRangeAttack.OnZoomInCameraForRangeAttack += HandleOnZoomInCamera;
        ActiveHeroSkillLightningStrike.OnZoomOutCameraForRangeAttack += HandleOnZoomOutCameraForRangeAttack;
        ActiveHeroSkillLightningStrike.OnZoomInCameraForRangeAttack += HandleOnZoomInCamera;
        ActiveHeroSkillTeleport.OnZoomOutCameraForTeleporter += HandleOnZoomOutCameraForTeleporter;
        ActiveHeroSkillTeleport.OnZoomInCameraForTeleport += HandleOnZoomInCamera;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat += HandleOnPlayerBecomeGoldenGoat;
        TerrorGoat.OnTerrorGoatStateChanged += HandleOnTerrorGoatStateChanged;
    }

    protected override void Disabled()
    {
        SwarmController.OnSwarmIsSpawned -= HandleOnSwarmIsSpawned;
        ActiveSkillRangeAttack.OnZoomOutCameraForRangeAttack -= HandleOnZoomOutCameraForRangeAttack;
        ActiveSkillRangeAttack.OnZoomInCameraForRangeAttack -= HandleOnZoomInCamera;
        ActiveHeroSkillLightningStrike.OnZoomOutCameraForRangeAttack -= HandleOnZoomOutCameraForRangeAttack;
        ActiveHeroSkillLightningStrike.OnZoomInCameraForRangeAttack -= HandleOnZoomInCamera;
        ActiveHeroSkillTeleport.OnZoomOutCameraForTeleporter -= HandleOnZoomOutCameraForTeleporter;
        ActiveHeroSkillTeleport.OnZoomInCameraForTeleport -= HandleOnZoomInCamera;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat -= HandleOnPlayerBecomeGoldenGoat;
        TerrorGoat.OnTerrorGoatStateChanged -= HandleOnTerrorGoatStateChanged;
    }

    private void HandleOnSwarmIsSpawned()
    {
        StopZoomOut();
        // Lets the next Follow of an army jump there if it is more than 60 away, instead of
        // gliding across the field. Follow clears it, so it works once.
        hasArmySpawned = true;
        // In the tutorial the current target stays as it is.
        if (!TutorialController.Instance.IsInTutorial && SwarmGroupController.Instance.Exists())
            FollowSwarm(SwarmGroupController.Instance, false);
    }

    private void HandleOnZoomOutCameraForRangeAttack(bool isHeroRangeAttack, int zoomFactor) =>
        (zoomMultiplier, rangeAttackIsActive, teleporterIsActive) = (zoomFactor, true, false);

    private void HandleOnZoomOutCameraForTeleporter(int zoomFactor) =>
        (zoomMultiplier, rangeAttackIsActive, teleporterIsActive) = (zoomFactor, false, true);

    private void HandleOnZoomInCamera()
    {
        // While no army is followed, the flags and the factor keep their values.
        if (!followSwarm)
            return;
        StopZoomOut();
        zoomMultiplier = 1;
    }

    private void HandleOnPlayerBecomeGoldenGoat(int playerId, int oldGoldenGoatId)
    {
        if (playerId == Multiplayer.Client.LocalPlayer.Actor)
            StopZoomOut();
    }

    private void HandleOnTerrorGoatStateChanged(TerrorGoat terrorGoat, int groupId, bool isActive)
    {
        if (groupId != Multiplayer.Client.LocalPlayer.Actor)
            return;
        // LateFrame tests followSwarm before followTerrorGoat, so it must be off for the goat to
        // be shown; when the goat ends, the army is followed again.
        currentTerrorGoat = isActive ? terrorGoat : null;
        (followTerrorGoat, followSwarm) = (isActive, !isActive);
    }
}
