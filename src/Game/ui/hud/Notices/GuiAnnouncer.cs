/*
 * Announces a new treasure with an animated card, unless the kill screen or the tutorial is
 * active. The treasure event starts a routine that waits for the animator to be idle, then
 * triggers the card and fills its texts. A newer treasure replaces the waiting routine, so at most
 * one is pending.
 */
namespace Marchwyn.UI;

/// <summary>Slides in a card when a treasure appears.</summary>
public sealed class GuiAnnouncer : Component
{
    private const float PollSeconds = 0.1f;

    public Animator Animator { get; set; }
    public Text TextTitle { get; set; }
    public Text TextDescription { get; set; }
    public Text TextReward { get; set; }
    public Image ImageReward { get; set; }

    protected override void Enabled()
    {
        Treasure.OnTreasureEnabled += HandleOnTreasureEnabled;
        if (Animator.IsInitialised)
            Animator.SetTrigger("StartIdle");
    }

    protected override void Disabled()
    {
        Treasure.OnTreasureEnabled -= HandleOnTreasureEnabled;
        // Ends a routine that still waits for the idle state, so that it does not show a card
        // later.
        StopRoutines();
    }

    private void HandleOnTreasureEnabled(bool isEnabled, Vector3 position)
    {
        if (!isEnabled || GUIController.Instance.IsKillScreenActive() || TutorialController.Instance.IsInTutorial)
            return;
        // treasures that appear while the card is shown share the next one
        StopRoutines();
        StartRoutine(PlayAnimation());
    }

    private IEnumerator<Wait> PlayAnimation()
    {
        // The animator is polled by state name, so renaming the idle state would keep this loop
        // waiting forever.
        while (Animator.StateName != "Idle_Anim")
            yield return Wait.Seconds(PollSeconds);
        Animator.SetTrigger("StartShow");
        // No yield separates the trigger from these lines, so the content is set in the same step.
        TextReward.Object.SetActive(false);
        ImageReward.Object.SetActive(true);
        TextTitle.Value = Helpers.GetLocalizedString("Announcer.TreasureCard.Title");
        TextDescription.Value = Helpers.GetLocalizedString("Announcer.TreasureCard.Desc");
        TextReward.Value = "";
    }
}
