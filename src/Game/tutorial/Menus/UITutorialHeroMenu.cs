/*
 * Closing one dialog opens the next, from HeroesUnlocked through HeroesExplained to ChooseHero,
 * after which a finger points at the first hero card. Selecting a card opens the SummonHero
 * dialog, and closing that starts a routine that points at the star tab and, once a star is
 * chosen, at the summon button. Summoning hides all of it. The active state of the fingers and
 * blockers is also the memory of how far the player has come, so the handlers check it before they
 * act, and the order in which it changes matters.
 */
namespace Marchwyn.Tutorial;

using Character = Enums.ZurazDialogCharacter;

/// <summary>The hero tutorial: it leads through choosing a hero, choosing his star and summoning him.</summary>
public sealed class UITutorialHeroMenu : MenuOverlay
{
    private const float FingerSeconds = 2;

    /// <summary>
    /// Held so that a restart or HideAll can stop it; at most one finger routine should run at a
    /// time.
    /// </summary>
    private Routine? fingerRoutine;
    /// <summary>
    /// Outlives Disabled, unlike Tutorial.IsPlayingHeroTutorial, so a second visit with this
    /// component does not report step 30 again.
    /// </summary>
    private bool hasReportedStart;

    public SceneObject TapBlockerForSelectHero { get; set; }
    public SceneObject TapBlockerForSelectHeroStar { get; set; }

    /// <summary>Shown until a star is chosen.</summary>
    public SceneObject SummonButtonTabBlocker { get; set; }
    public TutorialFocus HeroShowFinger { get; set; }
    public TutorialFocus HeroSummonFinger { get; set; }

    /// <summary>The parent of the hero cards; the first is the tutorial's hero.</summary>
    public SceneObject HeroCards { get; set; }
    public Toggle FirstStarTab { get; set; }
    public SceneObject SummonButton { get; set; }

    /// <summary>Lifted above the blockers, as the way out for a player who can't pay for the summons.</summary>
    public Canvas PlayButton { get; set; }

    public void HideAllFingers() => Hide(HeroShowFinger.Object, HeroSummonFinger.Object);

    public IEnumerator<Wait> PlayStarAndSummonFingerAnimation()
    {
        // The target is chosen once, when the routine starts. A change of the blocker therefore
        // shows only after RestartFinger.
        HeroSummonFinger.Target = SummonButtonTabBlocker.IsSelfActive ? FirstStarTab.Object : SummonButton;
        while (true)
        {
            // Switching the finger off and on makes its TutorialFocus leave the spotlight's list
            // and join it again at the end, where the spotlight looks for its target.
            HideAllFingers();
            HeroSummonFinger.Object.SetActive(true);
            yield return Wait.Seconds(FingerSeconds);
        }
    }

    protected override void Enabled()
    {
        // Clears what an earlier visit left behind, even when the tutorial does not start now.
        HideAll();
        if (!Tutorial.IsPlayingHeroTutorial && !Tutorial.CanStartHeroTutorial())
            return;
        if (!Tutorial.IsPlayingHeroTutorial && !hasReportedStart)
            Tutorial.TrackTutorialStepStarted(30, "startHeroTutorial");
        Tutorial.IsPlayingHeroTutorial = hasReportedStart = true;
        // at once, because the dialog box may have to be loaded first
        TapBlockerForSelectHero.SetActive(true);
        Tutorial.Show(TutorialDialogs.HeroesUnlocked);
        base.Enabled();
        UIHeroSkillCard.OnHeroCardSelected += HandleOnHeroCardSelected;
        UIHeroSkillSummonDetails.OnHeroSkillStarSelected += HandleOnHeroSkillStarSelected;
        UIHeroSkillSummonDetails.OnHeroSummoned += HandleOnHeroSummoned;
        Control.AnyClicked += HandleOnControlClicked;
    }

    protected override void Disabled()
    {
        base.Disabled();
        // else the top bar and Escape would stay locked on all screens; it begins again with the next visit
        Tutorial.IsPlayingHeroTutorial = false;
        UIHeroSkillCard.OnHeroCardSelected -= HandleOnHeroCardSelected;
        UIHeroSkillSummonDetails.OnHeroSkillStarSelected -= HandleOnHeroSkillStarSelected;
        UIHeroSkillSummonDetails.OnHeroSummoned -= HandleOnHeroSummoned;
        Control.AnyClicked -= HandleOnControlClicked;
    }

    protected override void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        switch (dialogIndex)
        {
            // Each Show here leads to a later call of this method, when that dialog closes in
            // turn.
            case TutorialDialogs.HeroesUnlocked:
                Tutorial.Show(TutorialDialogs.HeroesExplained);
                break;
            case TutorialDialogs.HeroesExplained:
                Tutorial.Show(TutorialDialogs.ChooseHero, Character.HeroNurgrim);
                break;
            case TutorialDialogs.ChooseHero:
                ZurazUIDialog.Instance.HideDialog();
                HeroShowFinger.Target = HeroCards.Child(0);
                // From here on HandleOnHeroCardSelected accepts a selection.
                HeroShowFinger.Object.SetActive(true);
                break;
            case TutorialDialogs.SummonHero:
                Hide(TapBlockerForSelectHero, TapBlockerForSelectHeroStar);
                // Has to be active before RestartFinger, since the routine reads it to point at
                // the star tab first.
                SummonButtonTabBlocker.SetActive(true);
                PlayButton.HasOwnOrder = true;
                RestartFinger();
                break;
        }
    }

    /// <summary>
    /// Picks who speaks in the SummonHero dialog; a hero without an entry gives null, and no dialog
    /// is shown for him.
    /// </summary>
    private static Character? FindCharacter(Hero.HeroIds hero) =>
        hero switch
        {
            Hero.HeroIds.Vikings_Nurgrim => Character.HeroNurgrim,
            Hero.HeroIds.Vikings_Mjoelnar => Character.HeroMjolnar,
            Hero.HeroIds.Vikings_Bjoern => Character.HeroBjorn,
            Hero.HeroIds.Vikings_Voodoo => Character.HeroBoatongo,
            Hero.HeroIds.Vikings_Teleporter => Character.SoldierHappy,
            Hero.HeroIds.Vikings_TerrorGoat => Character.HeroVaal,
            _ => null,
        };

    private void RestartFinger()
    {
        fingerRoutine?.Stop();
        fingerRoutine = StartRoutine(PlayStarAndSummonFingerAnimation());
    }

    private void HideAll()
    {
        // A running routine would switch the summon finger on again within 2 seconds, so it stops
        // before the fingers are hidden.
        fingerRoutine?.Stop();
        HideAllFingers();
        Hide(TapBlockerForSelectHero, TapBlockerForSelectHeroStar, SummonButtonTabBlocker);
        PlayButton.HasOwnOrder = false;
    }

    private void HandleOnHeroCardSelected(Hero.HeroIds selectedHero)
    {
        // the list selects a card by itself when the screen opens
        if (!HeroShowFinger.Object.IsSelfActive)
            return;
        // Also hides HeroShowFinger, so a further selection is ignored by the check above and the
        // steps are tracked once.
        HideAll();
        TapBlockerForSelectHeroStar.SetActive(true);
        if (FindCharacter(selectedHero) is { } character)
            Tutorial.Show(TutorialDialogs.SummonHero, character);
        Tutorial.TrackTutorialStepEnded(31, "selectAHero", "HeroScreen");
        Tutorial.TrackTutorialStepStarted(32, "summonAHero");
    }

    private void HandleOnHeroSkillStarSelected(Hero.HeroIds selectedHero, int star) => FreeSummonButton();

    // the first tab is on already, so a click on it changes nothing
    private void HandleOnControlClicked(Control control)
    {
        if (control == FirstStarTab)
            FreeSummonButton();
    }

    /// <summary>
    /// Reached from the star event and from a click on the first tab. Whichever comes first removes
    /// the blocker, and the other then returns without restarting the finger.
    /// </summary>
    private void FreeSummonButton()
    {
        if (!SummonButtonTabBlocker.IsSelfActive)
            return;
        // Goes before the restart, so that the new routine finds the blocker off and points at
        // SummonButton.
        SummonButtonTabBlocker.SetActive(false);
        RestartFinger();
    }

    private void HandleOnHeroSummoned(Hero.HeroIds summonedHero) => HideAll();
}
