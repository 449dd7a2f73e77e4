/*
 * Opens, closes and hides the single dialog box and reports this through static events. The Show
 * methods end in ShowDialog, which stores the dialog's state, fills the box and raises
 * OnTutorialDialogOpened. CloseDialog either hides the box at once or reports the closing and
 * leaves the box up briefly, so that a listener can open the next dialog in its place. HideDialog
 * is the common end of both ways and raises OnDialogHidden if the box was open.
 */
namespace Marchwyn.Tutorial;

using static Marchwyn.Tutorial.TutorialDialogs;
using Character = Enums.ZurazDialogCharacter;
using Layout = Enums.ZurazDialogLayout;
using Trigger = Enums.ZurazDialogTrigger;

/// <summary>The character dialog box. There is one; a new dialog replaces the one that is shown.</summary>
public sealed partial class ZurazUIDialog : Component
{
    public delegate void OnTutorialDialogOpenedHandler(int dialogIndex);

    public static event OnTutorialDialogOpenedHandler? OnTutorialDialogOpened;

    public delegate void OnTutorialDialogClosedHandler(int dialogIndex);

    public static event OnTutorialDialogClosedHandler? OnTutorialDialogClosed;

    /// <summary>The box has left the screen, also after a dialog whose closing is not reported.</summary>
    public static event Action? OnDialogHidden;

    /// <summary>How long a closed dialog waits for a listener to hide or replace it.</summary>
    private const float LingerSeconds = 0.15f;

    /// <summary>How long the box goes on catching clicks: a skill button may lie behind the one that closed it.</summary>
    private const float ClickGuardSeconds = 0.3f;

    private Trigger currentTrigger;
    private Layout currentDialogLayout;
    /// <summary>
    /// True from ShowDialog until the dialog is closed or hidden. While a closed dialog lingers,
    /// the box is still active but this is false, so further taps do nothing.
    /// </summary>
    private bool isAwaitingAnswer;

    public static ZurazUIDialog Instance { get; private set; }

    /// <summary>A dialog is open; false while the box is not loaded.</summary>
    public static bool IsShown => Instance.Exists() && Instance.IsDialogOpen();

    public SceneObject MenuBlackBackground { get; set; }
    public SceneObject BlackBackground { get; set; }
    public SceneObject Dialog { get; set; }
    public SceneObject ClickGuard { get; set; }
    public DialogPlacement Placement { get; set; }

    /// <summary>The full-screen tap area. It lies in front of the buttons.</summary>
    public SceneObject DialogButton { get; set; }
    public SceneObject ButtonReject { get; set; }
    public Text TextRejectButton { get; set; }
    public SceneObject ButtonContinue { get; set; }
    public SceneObject ContinueFinger { get; set; }

    /// <summary>The dialog that was shown last.</summary>
    public int CurrentDialogIndex { get; private set; }

    private static TutorialController Tutorial => TutorialController.Instance;

    private bool IsRating => IsRatingTrigger(currentTrigger);

    /// <summary>Tutorial dialogs always have two buttons, whatever the layout.</summary>
    public void ShowTutorialDialog(int dialogIndex, Character character, Layout layout = Layout.TwoButtons)
    {
        // ShowDialog checks this too, but the check must also come before the backgrounds, or a
        // refused dialog would leave the screen dimmed with no box on it.
        if (IsRefused(dialogIndex, Trigger.Tutorial))
            return;
        SetBackgrounds(true, HasMenuBackground(dialogIndex));
        ShowDialog(dialogIndex, character, Trigger.Tutorial, Layout.TwoButtons);
    }

    public void ShowZurazDialog(int dialogIndex, Trigger trigger, Character character, Layout layout)
    {
        if (IsRefused(dialogIndex, trigger))
            return;
        SetBackgrounds(true, false);
        ShowDialog(dialogIndex, character, trigger, layout);
    }

    public void ShowDialog(int dialogIndex, Character character, Trigger trigger, Layout layout)
    {
        if (IsRefused(dialogIndex, trigger))
            return;
        // Comes after the caller's SetBackgrounds, which may just have turned the menu background
        // off.
        if (IsRatingTrigger(trigger) || trigger == Trigger.Hero)
            MenuBlackBackground.SetActive(true);
        DebugController.Log(
            $"ShowDialog({dialogIndex}, {character}, {trigger}, {layout}), TutorialStep: {Tutorial.CurrentTutorialStep}"
        );

        // The previous dialog may still be lingering, and its scheduled hide would take this one
        // off the screen.
        CancelCalls(nameof(HideDialog));
        (CurrentDialogIndex, currentTrigger, currentDialogLayout) = (dialogIndex, trigger, layout);
        isAwaitingAnswer = true;
        // Reads the trigger and the layout, so both must be stored by now.
        SetButtons(false);
        Dialog.SetActive(true);
        Placement.Place(dialogIndex);
        ShowCharacter(character);
        SetAlignment();
        PrepareText();
        OnTutorialDialogOpened?.Invoke(dialogIndex);
        PlaySoundForCharacter(character);
    }

    public void HideDialog()
    {
        // Read before the box is turned off. Hiding a box that is already hidden resets the state
        // but raises no event and starts no click guard.
        bool wasOpen = IsDialogOpen();
        CancelCalls(nameof(HideDialog));
        StopTyping();
        isAwaitingAnswer = false;
        Dialog.SetActive(false);
        SetBackgrounds(false, false);
        if (!wasOpen)
            return;
        ClickGuard.SetActive(true);
        CallLater(nameof(EndClickGuard), ClickGuardSeconds);
        OnDialogHidden?.Invoke();
    }

    public void EndClickGuard() => ClickGuard.SetActive(false);

    public bool IsDialogOpen() => Dialog.IsActive;

    public void CloseDialog()
    {
        if (!IsDialogOpen() || !isAwaitingAnswer)
            return;
        // These dialogs skip OnTutorialDialogClosed; their listeners hear only OnDialogHidden.
        if (currentTrigger == Trigger.Hero || !IsClosingReported())
        {
            HideDialog();
            return;
        }
        // The event must come last. A listener may call ShowDialog from it, which sets this flag
        // again, dims the background and cancels the scheduled hide. If these steps ran after the
        // event, they would undo the new dialog's state and hide it.
        isAwaitingAnswer = false;
        SetBackgrounds(false, false);
        CallLater(nameof(HideDialog), LingerSeconds);
        OnTutorialDialogClosed?.Invoke(CurrentDialogIndex);
    }

    /// <param name="show">The text is complete.</param>
    public void SetButtons(bool show)
    {
        bool hasTwoButtons = currentDialogLayout == Layout.TwoButtons;
        // While the text is being typed, the tap area is on in every layout, so a tap anywhere
        // completes the text. Afterwards it stays only for dialogs without two buttons and without
        // a rating: with TwoButtons and show true, both sides of the "or" are false, and the
        // buttons behind it can be reached.
        DialogButton.SetActive(!show || !(hasTwoButtons || IsRating));
        // only developers may skip the tutorial
        ButtonReject.SetActive(IsRating || (hasTwoButtons && DebugController.Verbose));
        TextRejectButton.Term = currentTrigger == Trigger.Tutorial ? "Button.Tutorial.Skip" : "Button.Later";
        ButtonContinue.SetActive(show);
        ContinueFinger.SetActive(false);
        // The button may have been turned off just above, so its label has to be searched for
        // among inactive objects as well.
        if (ButtonContinue.GetInChildren<Text>(includeInactive: true) is { } label)
            label.Term = IsRating ? "Button.Rate" : "Button.Continue";
        RatingStars.SetActive(show && IsRating);
    }

    public bool IsAnyTutorialActive() =>
        Tutorial.IsInTutorialMatch || Tutorial.IsPlayingHeroTutorial || Tutorial.IsLeagueTutorialActive();

    protected override void Created()
    {
        Instance = this;
        HideDialog();
    }

    private static bool IsRatingTrigger(Trigger trigger) => trigger is Trigger.RatingStep1 or Trigger.RatingStep2;

    /// <summary>
    /// Tutorial dialogs that dim the menu as well as the rest. The ranges include both ends: 26 to
    /// 28 dim it, 29 does not and 30 does again.
    /// </summary>
    private static bool HasMenuBackground(int dialogIndex) =>
        dialogIndex
            is (>= 26 and <= 28)
                or (>= 30 and <= 32)
                or (>= 40 and <= 48)
                or (>= 50 and <= 54)
                or 61
                or 302
                or 303
                or (>= 3000 and <= 3004);

    /// <summary>Once all tutorials are over, only a few dialogs still open.</summary>
    private static bool IsRefused(int dialogIndex, Trigger trigger) =>
        Tutorial.CurrentTutorialStep > TutorialSteps.LeagueTutorial
        && !IsRatingTrigger(trigger)
        && !Tutorial.IsPlayingHeroTutorial
        && dialogIndex is not (AskName or 46 or >= MissionWon and <= MissionReward or MissionPause or MatchGoesOn);

    /// <summary>
    /// The list applies outside tutorials: dialog 47 is reported even then. CloseDialog tests for
    /// the Hero trigger first, so a Hero dialog is not reported whatever its index.
    /// </summary>
    private bool IsClosingReported() =>
        IsAnyTutorialActive() || CurrentDialogIndex is 46 or 47 or 48 or MissionReward or MissionPause or MatchGoesOn;

    private void SetBackgrounds(bool isDimmed, bool isMenuDimmed)
    {
        BlackBackground.SetActive(isDimmed);
        MenuBlackBackground.SetActive(isMenuDimmed);
    }
}
