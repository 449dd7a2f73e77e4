/*
 * Switches a hero button between its icon and a cancel icon while the skill is aimed. The base
 * class holds the switch and the abort handler, and the two sealed classes connect them to the
 * static events of their own skill. Aiming shows the cancel icon; firing, teleporting or aborting
 * by the local player brings the icon back. What Created subscribes, Destroyed must remove, or the
 * static events would keep calling a destroyed button.
 */
namespace Marchwyn.UI;

/// <summary>The button of a hero skill that is aimed; meanwhile it shows a cancel icon.</summary>
public abstract class UIAimedHeroSkillButton(ActiveSkillType skillButtonType) : UIHeroSkillButton(skillButtonType)
{
    /// <summary>
    /// While the skill is ready, exactly one of the two images shows. In any other state both are
    /// hidden, until EnableButton brings the icon back.
    /// </summary>
    public void SetZoomState(bool isZoomOut)
    {
        View.NormalImage.Object.SetActive(!isZoomOut && IsReady);
        View.CancelImage.Object.SetActive(isZoomOut && IsReady);
    }

    protected override void EnableButton()
    {
        // The base call must come first: it sets the state to CanUse, without which SetZoomState
        // would hide the icon too.
        base.EnableButton();
        SetZoomState(false);
    }

    protected void HandleOnAborted(int groupID, bool isMine, bool isPlayerGroup)
    {
        if (groupID == Multiplayer.Client.LocalPlayer.Actor)
            SetZoomState(false);
    }
}

public sealed class UIHeroSkillLightningStrikeButton() : UIAimedHeroSkillButton(ActiveSkillType.LightningStrike)
{
    protected override void Created()
    {
        base.Created();
        ActiveHeroSkillLightningStrike.OnZoomOutCameraForRangeAttack += HandleOnAimed;
        ActiveHeroSkillLightningStrike.OnHeroRangeAttackFired += HandleOnFired;
        ActiveHeroSkillLightningStrike.OnHeroRangeAttackAborted += HandleOnAborted;
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        ActiveHeroSkillLightningStrike.OnZoomOutCameraForRangeAttack -= HandleOnAimed;
        ActiveHeroSkillLightningStrike.OnHeroRangeAttackFired -= HandleOnFired;
        ActiveHeroSkillLightningStrike.OnHeroRangeAttackAborted -= HandleOnAborted;
    }

    private void HandleOnAimed(bool isHeroRangeAttack, int zoomFactor) => SetZoomState(true);

    private void HandleOnFired(Vector3 origin, int groupID, bool isMine, bool isPlayerGroup)
    {
        if (isMine && isPlayerGroup)
            SetZoomState(false);
    }
}

public sealed class UIHeroSkillTeleportButton() : UIAimedHeroSkillButton(ActiveSkillType.Teleporter)
{
    protected override void Created()
    {
        base.Created();
        ActiveHeroSkillTeleport.OnZoomOutCameraForTeleporter += HandleOnAimed;
        ActiveHeroSkillTeleport.OnHeroTeleport += HandleOnHeroTeleport;
        ActiveHeroSkillTeleport.OnHeroTeleportAborted += HandleOnAborted;
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        ActiveHeroSkillTeleport.OnZoomOutCameraForTeleporter -= HandleOnAimed;
        ActiveHeroSkillTeleport.OnHeroTeleport -= HandleOnHeroTeleport;
        ActiveHeroSkillTeleport.OnHeroTeleportAborted -= HandleOnAborted;
    }

    private void HandleOnAimed(int zoomFactor) => SetZoomState(true);

    private void HandleOnHeroTeleport(int groupId, bool appear)
    {
        // A call with appear false leaves the cancel icon in place.
        if (appear && groupId == Multiplayer.Client.LocalPlayer.Actor)
            SetZoomState(false);
    }
}
