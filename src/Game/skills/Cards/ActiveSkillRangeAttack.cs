/*
 * Keeps ActiveSkill's behaviour unchanged and declares two camera events, one for zooming out and
 * one for zooming in.
 */
namespace Marchwyn.ActiveSkills;

public sealed class ActiveSkillRangeAttack : ActiveSkill
{
    public delegate void OnZoomOutCameraForRangeAttackHandler(bool isHeroRangeAttack, int zoomFactor);

    /// <summary>
    /// Static, so a handler outlives the army's component unless it is removed.
    /// </summary>
    public static event OnZoomOutCameraForRangeAttackHandler? OnZoomOutCameraForRangeAttack;

    public delegate void OnZoomInCameraForRangeAttackHandler();

    public static event OnZoomInCameraForRangeAttackHandler? OnZoomInCameraForRangeAttack;
}
