/*
 * Plays a chest's opening around a hero unlock. Enabled shows the preview and arms the button,
 * OpenGift commits the unlock and starts the animation routine, and that routine ends in Close,
 * which hands over to a tutorial dialog.
 */
namespace Marchwyn.UI;

/// <summary>A chest that opens with one tap and holds the first hero.</summary>
public sealed class UIWelcomeGift : Component
{
    private const int HeroDialog = 251;

    public Animator ChestAnimator { get; set; }
    public Button ButtonOpen { get; set; }

    public void OpenGift()
    {
        // Disabled first, so that a second tap can't unlock again or start a second routine.
        ButtonOpen.IsInteractable = false;
        // before the animation, so that leaving during it loses nothing
        SaveController.Commit(static () =>
            Player.Instance.CurrentNation.GetHeroByID(Hero.HeroIds.Vikings_Nurgrim).UnlockHero(false, false)
        );
        StartRoutine(StartOpenChest());
    }

    public void Close()
    {
        UIFeedbackController.Instance.CloseFeedbackScreen();
        TutorialController.Instance.ShowTutorialDialog(
            HeroDialog,
            Enums.ZurazDialogCharacter.SoldierHappy,
            Enums.ZurazDialogTrigger.Tutorial
        );
    }

    protected override void Enabled()
    {
        ChestAnimator.SetTrigger("OpenPreview");
        ButtonOpen.IsInteractable = true;
        ButtonOpen.Click += OpenGift;
        AudioLocator.GetAudio().PlaySound(SoundId.ChestPreview);
    }

    protected override void Disabled() => ButtonOpen.Click -= OpenGift;

    private IEnumerator<Wait> StartOpenChest()
    {
        yield return Wait.Seconds(0.25f);
        ChestAnimator.SetTrigger("OpenChest");
        AudioLocator.GetAudio().PlaySound(SoundId.ChestBought);
        // Leaves the opening animation time to play; the popup closes itself about 8.25 seconds
        // after the tap.
        yield return Wait.Seconds(8);
        Close();
    }
}
