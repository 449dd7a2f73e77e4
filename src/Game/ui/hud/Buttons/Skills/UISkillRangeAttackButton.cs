/*
 * Turns the range attack button into a cancel button while the player aims, and back again after
 * the shot or an abort. UseButton only passes the tap to the army; the look follows the static
 * events of ActiveSkillRangeAttack, which the button hears from Created to Destroyed, even while
 * disabled. SetZoomState is the single place that switches the images.
 */
namespace Marchwyn.UI;

/// <summary>A tap starts or stops aiming; the experience comes with the shot.</summary>
public sealed class UISkillRangeAttackButton() : UISkillButton(ActiveSkillType.RangeAttack)
{
    // noted when the aiming starts, because the shot may break the card
    private int aimedStars;

    public bool IsZoomOutActive { get; private set; }

    public override void UseButton() => Army?.UseActiveSkill(SkillButtonType, null);

    public void SetZoomState(bool isZoomOut)
    {
        IsZoomOutActive = isZoomOut;
        View.NormalImage.Object.SetActive(!isZoomOut);
        View.FrameImage.Object.SetActive(!isZoomOut);
        // The cancel image also needs IsReady, so a zoomed-out button that isn't ready shows none
        // of the three images.
        View.CancelImage.Object.SetActive(isZoomOut && IsReady);
    }

    protected override void Created()
    {
        base.Created();
        ActiveSkillRangeAttack.OnZoomOutCameraForRangeAttack += HandleOnZoomOutCameraForRangeAttack;
        ActiveSkillRangeAttack.OnRangeAttackFired += HandleOnRangeAttackFired;
        ActiveSkillRangeAttack.OnRangeAttackAborted += HandleOnRangeAttackAborted;
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        // The events are static and would keep a reference to the destroyed button and go on
        // calling it if the handlers stayed.
        ActiveSkillRangeAttack.OnZoomOutCameraForRangeAttack -= HandleOnZoomOutCameraForRangeAttack;
        ActiveSkillRangeAttack.OnRangeAttackFired -= HandleOnRangeAttackFired;
        ActiveSkillRangeAttack.OnRangeAttackAborted -= HandleOnRangeAttackAborted;
    }

    protected override void Enabled()
    {
        base.Enabled();
        // An equipped card keeps its zoom state when it is enabled again; a button outside the
        // selection, such as a lent one, starts with its normal look.
        if (!SkillCardController.Instance.GetCurrentSelectedSkillTypes().Contains(SkillButtonType))
            SetZoomState(false);
    }

    protected override void EnableButton()
    {
        base.EnableButton();
        SetZoomState(false);
    }

    protected override void StartCoolDown()
    {
        // The card can be gone by now, and then there is no skill to read a cooldown from, so the
        // button is disabled and hidden instead.
        if (GetSkill() is not { } skill)
        {
            DisableButton();
            Hide();
            return;
        }
        // Set before the base method starts the cooldown. A mission that lends the range attack
        // uses its own duration in place of the card's.
        CoolDown = LiveMissionController.Instance.Rules.LendsRangeAttack
            ? Balancing.Instance.LiveMissionRangeAttackCoolDown
            : skill.GetActiveSkillData().CoolDown;
        base.StartCoolDown();
    }

    private void HandleOnZoomOutCameraForRangeAttack(bool isHeroRangeAttack, int zoomFactor)
    {
        aimedStars = GetSkillStars();
        SetZoomState(true);
    }

    private void HandleOnRangeAttackFired(Vector3 origin, int groupID, bool isMine, bool isPlayerGroup)
    {
        if (!isMine || !isPlayerGroup)
            return;
        // If the card still exists its present stars count. If the shot broke it, the stars noted
        // at aiming count: aimed with 3 stars and then broken, it still grants experience for 3.
        GrantExperience(GetSkill() is null ? aimedStars : GetSkillStars());
        SetZoomState(false);
    }

    private void HandleOnRangeAttackAborted(int groupID, bool isMine, bool isPlayerGroup)
    {
        if (groupID == Multiplayer.Client.LocalPlayer.Actor)
            SetZoomState(false);
    }
}
