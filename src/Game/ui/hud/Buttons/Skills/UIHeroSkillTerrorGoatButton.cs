/*
 * Replaces the hero button with an explosion button while the local player's goat is active. The
 * goat's state event hides the normal view and, given enough stars, schedules the explosion
 * button; the end of that state restores the normal view. The start of an explosion hides only the
 * explosion button, so the normal view stays away until the goat's state ends.
 */
namespace Marchwyn.UI;

/// <summary>While the goat roams, a button that blows it up takes the hero button's place.</summary>
public sealed class UIHeroSkillTerrorGoatButton() : UIHeroSkillButton(ActiveSkillType.TerrorGoat)
{
    private const int MinStarsForExplosion = 2;
    private const float ExplosionButtonDelaySeconds = 1;

    public Button ButtonTerrorGoatExplosion { get; set; }

    /// <summary>The key serves whichever of the two buttons is shown.</summary>
    public override void UseButton()
    {
        if (ButtonTerrorGoatExplosion.Object.IsActive)
            ActionTerrorGoatExplosionClick();
        else
            base.UseButton();
    }

    public void ActionTerrorGoatExplosionClick() => Army?.GroupTerrorGoat.OrNull()?.InitExplosion();

    public void ActivateExplodeGoatButton() => ButtonTerrorGoatExplosion.Object.SetActive(true);

    public void ResetButtonsAfterTerrorGoatMode()
    {
        HideExplosionButton();
        View.Object.SetActive(true);
    }

    protected override void Created()
    {
        base.Created();
        TerrorGoatBomb.OnTerrorGoatBombExplosionStarted += HandleOnTerrorGoatBombExplosionStarted;
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        TerrorGoatBomb.OnTerrorGoatBombExplosionStarted -= HandleOnTerrorGoatBombExplosionStarted;
    }

    protected override void Enabled()
    {
        base.Enabled();
        // A goat that is still active keeps its current display; otherwise the button starts again
        // from the normal view.
        if (!UISkillButtonController.IsTerrorGoatActive())
            ResetButtonsAfterTerrorGoatMode();
    }

    protected override void Disabled()
    {
        base.Disabled();
        CancelCalls();
    }

    protected override void HandleOnTerrorGoatStateChanged(TerrorGoat terrorGoat, int groupId, bool isActive)
    {
        if (groupId != Multiplayer.Client.LocalPlayer.Actor)
            return;
        if (!isActive)
            ResetButtonsAfterTerrorGoatMode();
        else if (GetChosenHeroSkill() is { } record)
        {
            HideExplosionButton();
            View.Object.SetActive(false);
            /// <summary>
            /// With 1 star both buttons stay hidden until the goat's state ends. With 2 stars the
            /// explosion button appears after 1 second, unless CancelCalls runs before that.
            /// </summary>
            if (record.Stars >= MinStarsForExplosion)
                CallLater(nameof(ActivateExplodeGoatButton), ExplosionButtonDelaySeconds);
        }
    }

    private void HandleOnTerrorGoatBombExplosionStarted(int ownerId, Vector3 explosionPosition)
    {
        if (ownerId == Multiplayer.Client.LocalPlayer.Actor)
            HideExplosionButton();
    }

    private void HideExplosionButton()
    {
        // The pending activation has to go as well, or the button could reappear up to a second
        // after it was hidden.
        CancelCalls();
        ButtonTerrorGoatExplosion.Object.SetActive(false);
    }
}
