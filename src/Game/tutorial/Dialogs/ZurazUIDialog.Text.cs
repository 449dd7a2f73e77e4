/*
 * Types the dialog's text in and decides what a tap means. PrepareText loads the text and
 * schedules ShowText, whose tween raises the typewriter's progress from 0 to 1. The end of the
 * tween or an early tap leads to OnCompleteShowText, which brings up the buttons; a tap after that
 * closes the dialog.
 */
namespace Marchwyn.Tutorial;

using Trigger = Enums.ZurazDialogTrigger;

/// <summary>The text, which is typed in until the player taps.</summary>
public sealed partial class ZurazUIDialog
{
    private const float TypingDelaySeconds = 0.5f;
    private const int GreetingCount = 5;

    private Tween? textTween;
    private bool isDialogTextAnimationComplete;

    public Typewriter DialogDescription { get; set; }

    /// <summary>The seconds that typing a text takes.</summary>
    public float TextTweenDuration { get; set; } = 1;

    /// <summary>A name must not bring text tags with it, so its "&lt;" becomes a sign that looks the same.</summary>
    private static string PlayerName => Player.Instance.PlayerName.Replace('<', '‹');

    public void ShowText()
    {
        StopTyping();
        currentPortrait?.SetTalking(true);
        textTween = Tweens
            .Number(0, 1, TextTweenDuration, progress => DialogDescription.Progress = progress, this)
            .Ease(Ease.Linear)
            .OnEnd(OnCompleteShowText);
    }

    public void OnCompleteShowText()
    {
        StopTyping();
        DialogDescription.Progress = 1;
        isDialogTextAnimationComplete = true;
        SetButtons(true);
    }

    /// <summary>The first tap completes the text, the next closes the dialog.</summary>
    public void ActionCloseDialog()
    {
        if (!isAwaitingAnswer)
            return;
        // This also covers a tap in the half second before typing starts, since completing the
        // text cancels the scheduled ShowText.
        if (!isDialogTextAnimationComplete)
        {
            OnCompleteShowText();
            return;
        }
        DialogDescription.Prepare("");
        isDialogTextAnimationComplete = false;
        CloseDialog();
    }

    private void PrepareText()
    {
        // A replaced dialog may still be typing, and its tween would otherwise go on to drive the
        // new text and complete it too early.
        StopTyping();
        isDialogTextAnimationComplete = false;
        DialogDescription.Prepare(GetTerm() is { } term ? Texts.Get(term).Replace("[PlayerName]", PlayerName) : "");
        CallLater(nameof(ShowText), TypingDelaySeconds);
    }

    private void StopTyping()
    {
        CancelCalls(nameof(ShowText));
        textTween?.Stop();
        currentPortrait?.SetTalking(false);
    }

    /// <summary>
    /// Tutorial dialog 12 reads "Tutorial.12.Description", while AppStart ignores the index and
    /// draws a greeting. Null, for an unlisted trigger, gives an empty text that is completed and
    /// closed like the others.
    /// </summary>
    private string? GetTerm() =>
        currentTrigger switch
        {
            Trigger.Tutorial => $"Tutorial.{CurrentDialogIndex}.Description",
            Trigger.AppStart => $"ZurazDialog.AppStart.Description{RandomNumbers.Shared.Range(1, GreetingCount + 1)}",
            Trigger.Notification or Trigger.NameChange =>
                $"ZurazDialog.{currentTrigger}.Description{CurrentDialogIndex}",
            Trigger.CloudSave or Trigger.RatingStep1 or Trigger.RatingStep2 =>
                $"ZurazDialog.{currentTrigger}.Description",
            Trigger.Hero => $"Tutorial.Hero.{CurrentDialogIndex}.Description",
            _ => null,
        };
}
