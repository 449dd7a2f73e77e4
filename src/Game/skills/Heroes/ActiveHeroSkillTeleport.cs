/*
 * Offers two static events for zooming the camera; their subscribers stay referenced until they
 * unsubscribe, whatever skill exists.
 */
namespace Marchwyn.ActiveSkills;

public sealed class ActiveHeroSkillTeleport : ActiveSkill
{
    public delegate void OnZoomOutCameraForTeleporterHandler(int zoomFactor);

    public static event OnZoomOutCameraForTeleporterHandler? OnZoomOutCameraForTeleporter;

    public delegate void OnZoomInCameraForTeleportHandler();

    public static event OnZoomInCameraForTeleportHandler? OnZoomInCameraForTeleport;
}
