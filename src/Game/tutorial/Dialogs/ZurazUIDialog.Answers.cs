/*
 * Carries out what the player does while a dialog is open: accept, reject, rate, click beside it
 * or go back. The handlers branch on currentTrigger, so one button acts differently for each kind
 * of dialog. Tutorial dialogs close, skip or point at the continue button; questions pass the
 * answer to the notification, save or rating code. An answer then ends in HideDialog or in a
 * follow-up dialog.
 */
namespace Marchwyn.Tutorial;

using Character = Enums.ZurazDialogCharacter;
using Layout = Enums.ZurazDialogLayout;
using Trigger = Enums.ZurazDialogTrigger;

/// <summary>What the buttons and the rating stars do.</summary>
public sealed partial class ZurazUIDialog : IBackHandler
{
    private const int GoodRating = 4;
    internal const int NotificationsOffDialog = 161;
    internal const int NotificationsOnDialog = 162;

    /// <summary>
    /// Set by SetStarSprites and read by Rate; 0, before any star is clicked, counts as a low
    /// rating.
    /// </summary>
    private int currentRating;

    public List<Image> Stars { get; set; } = [];
    public SceneObject RatingStars { get; set; }
    public Sprite ActivateStarSprite { get; set; }
    public Sprite DeactivateStarSprite { get; set; }

    public void ActionAccept()
    {
        switch (currentTrigger)
        {
            case Trigger.Tutorial:
                ActionCloseDialog();
                break;
            case Trigger.Notification:
                AnswerNotifications(true);
                break;
            case Trigger.CloudSave:
                AnswerCloudSave(true);
                break;
            case Trigger.RatingStep1 or Trigger.RatingStep2:
                Rate();
                break;
            // A trigger without a case, such as AppStart, leaves the dialog open and only logs a
            // warning.
            default:
                DebugController.LogWarning($"Unhandled case for ActionAccept of Trigger '{currentTrigger}'");
                break;
        }
    }

    public void ActionReject()
    {
        switch (currentTrigger)
        {
            case Trigger.Tutorial:
                Tutorial.SkipTutorial();
                HideDialog();
                break;
            case Trigger.Notification:
                AnswerNotifications(false);
                break;
            case Trigger.CloudSave:
                AnswerCloudSave(false);
                break;
            case Trigger.RatingStep1 or Trigger.RatingStep2:
                // Declining counts as an answer too, so IsRatingAnswered is true from here on.
                ZurazDialogController.MarkRatingAnswered();
                HideDialog();
                break;
            default:
                DebugController.LogWarning($"Unhandled case for ActionReject of Trigger '{currentTrigger}'");
                break;
        }
    }

    /// <summary>What the text asks for can be clicked at once: the dialog closes, and the click counts.</summary>
    public void ActionOnClickBeside()
    {
        // A click anywhere else, or beside a dialog that is not from the tutorial, closes nothing.
        if (currentTrigger != Trigger.Tutorial || !DialogTargets.IsUnderPointer(CurrentDialogIndex))
        {
            ActionOnMiss();
            return;
        }
        // The order matters: the dialog must be out of the way and the first click forgotten
        // before the pointer is pressed again.
        ActionCloseDialog();
        EndClickGuard();
        World.Current.Widgets.ForgetClick();
        var input = World.Current.Input;
        // Repeats the click at the same place, so that the control under the pointer gets it and
        // the player needn't click twice.
        input.PressPointer(input.Pointer);
        input.ReleasePointer(input.Pointer);
    }

    /// <summary>Closes the dialog for the key of a control that its text asks for; false if it stays open.</summary>
    public bool TryCloseFor(SceneObject control)
    {
        // For a text that asks for no control Find gives null, which equals no real control, so
        // the key is refused.
        if (currentTrigger != Trigger.Tutorial || DialogTargets.Find(CurrentDialogIndex) != control)
        {
            ActionOnMiss();
            return false;
        }
        ActionCloseDialog();
        // ActionCloseDialog may leave the box open, so the result is read from the state after the
        // call.
        return !isAwaitingAnswer;
    }

    /// <summary>Points at the continue button, for a player who tries something else while the box is open.</summary>
    public void ActionOnMiss()
    {
        if (currentTrigger != Trigger.Tutorial)
            return;
        ContinueFinger.SetActive(true);
        // Ends a punch that is still running, so that quick misses don't start from a swollen
        // button and add up.
        Tweens.Stop(ButtonContinue, complete: true);
        ButtonContinue.PunchScale(new Vector3(0.2f), 0.35f, vibrato: 4);
    }

    /// <summary>
    /// Escape completes the text, then declines a question or taps a message away. It never skips the tutorial.
    /// </summary>
    public void GoBack()
    {
        // Tested first, because ActionReject would skip the tutorial.
        if (currentTrigger == Trigger.Tutorial)
            ActionOnMiss();
        else if (currentDialogLayout == Layout.TwoButtons && isDialogTextAnimationComplete)
            ActionReject();
        else
            ActionCloseDialog();
    }

    public void ActionOnStar1Click() => SetStarSprites(1);

    public void ActionOnStar2Click() => SetStarSprites(2);

    public void ActionOnStar3Click() => SetStarSprites(3);

    public void ActionOnStar4Click() => SetStarSprites(4);

    public void ActionOnStar5Click() => SetStarSprites(5);

    public void SetStarSprites(int starIndex)
    {
        // Stars count from 1 and the list from 0: with 3, images 0 to 2 light up and the rest go
        // dark. The whole row is set, so a lower choice also takes stars back.
        currentRating = starIndex;
        for (int i = 0; i < Stars.Count; i++)
            Stars[i].Sprite = i < starIndex ? ActivateStarSprite : DeactivateStarSprite;
    }

    public void OpenRatingPage() => WebLinks.Open(ServiceSettings.Current.RatingUrl);

    public void OpenMailClient() =>
        WebLinks.OpenMail(
            Balancing.Instance.UrlEmail,
            Texts.Get("AppRating.Email.Subject"),
            Texts.Get("AppRating.Email.Body")
        );

    private void Rate()
    {
        // Marked before the branches, so a low rating counts as answered even if the player leaves
        // at step 2.
        ZurazDialogController.MarkRatingAnswered();
        // Four or five stars open the page. With three, step 1 leads to step 2, and accepting that
        // one opens the mail.
        if (currentRating >= GoodRating)
            OpenRatingPage();
        else if (currentTrigger == Trigger.RatingStep2)
            OpenMailClient();
        else
        {
            ZurazDialogController.Instance.ShowRatingStep2Dialog();
            // Skips HideDialog below, which would close the question that was just shown.
            return;
        }
        HideDialog();
    }

    private void AnswerNotifications(bool isOn)
    {
        // The setting is changed first, so it holds whether or not a reply can be shown.
        RemoteNotificationController.Instance.ChangedNotificationSettings(isOn);
        // The reply keeps the Notification trigger but has no two buttons, so GoBack closes it and
        // does not reject, which would switch notifications off again.
        int reply = isOn ? NotificationsOnDialog : NotificationsOffDialog;
        // without a reply the answered question would stay on the screen
        if (IsRefused(reply, Trigger.Notification))
            HideDialog();
        else
            ShowZurazDialog(
                reply,
                Trigger.Notification,
                isOn ? Character.SoldierHappy : Character.SoldierWorried,
                Layout.TapContinue
            );
    }

    /// <summary>
    /// Has no follow-up dialog, so the question is hidden right after the choice is passed on.
    /// </summary>
    private void AnswerCloudSave(bool isOn)
    {
        SaveController.Instance.EnableCloudSave(isOn);
        HideDialog();
    }
}
