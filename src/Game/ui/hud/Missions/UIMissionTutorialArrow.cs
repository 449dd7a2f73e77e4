/*
 * Shows or hides an arrow according to the tutorial dialog that was opened or closed last. The
 * handlers decide whether the arrow belongs to that dialog, and SetShown does the rest: it stops
 * the old motion, resets the position and starts a new loop if needed. An event of another dialog
 * therefore hides the arrow.
 */
namespace Marchwyn.UI;

/// <summary>A bobbing arrow that points at a part of the screen which a tutorial dialog explains.</summary>
public sealed class UIMissionTutorialArrow : Component
{
    private Tween? bob;
    private Vector2 startPosition;

    public Rect ArrowTransform { get; set; }

    /// <summary>The dialog that the arrow belongs to.</summary>
    public int TutorialIndex { get; set; }
    public bool IsMovingInX { get; set; }
    public float MoveOffset { get; set; }

    /// <summary>False: the arrow shows after its dialog has been closed.</summary>
    public bool ShowOnDialogOpen { get; set; } = true;

    /// <summary>
    /// The resting position must be recorded before the first SetShown, which moves the arrow back
    /// to it.
    /// </summary>
    protected override void Created() => startPosition = ArrowTransform.At;

    protected override void Enabled()
    {
        // The current dialog may have opened before this component was enabled, so it is handled
        // as if it had just opened.
        HandleOnTutorialDialogOpened(TutorialController.Instance.CurrentDialogIndex);
        ZurazUIDialog.OnTutorialDialogOpened += HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
        UIFeedbackController.OnFeedbackScreenClosed += HandleOnFeedbackScreenClosed;
    }

    protected override void Disabled()
    {
        ZurazUIDialog.OnTutorialDialogOpened -= HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
        UIFeedbackController.OnFeedbackScreenClosed -= HandleOnFeedbackScreenClosed;
    }

    private bool BelongsTo(int dialogIndex) =>
        dialogIndex == TutorialIndex && TutorialController.Instance.IsInTutorialMatch;

    private void SetShown(bool isShown)
    {
        // The tween has to stop before the position is reset, or it would go on moving the arrow.
        // Without the reset, a new loop would start from wherever the last one was interrupted.
        bob?.Stop();
        ArrowTransform.At = startPosition;
        ArrowTransform.Object.SetActive(isShown);
        // Index 0 is x and 1 is y. With a start of 100 and a MoveOffset of 20 the arrow swings
        // between 100 and 80; a negative offset swings it the other way.
        int axis = IsMovingInX ? 0 : 1;
        if (isShown)
            bob = ArrowTransform
                .MoveAxisTo(axis, startPosition[axis] - MoveOffset, 1)
                .Ease(Ease.InOutQuad)
                .Loop(pingPong: true);
    }

    private void HandleOnTutorialDialogOpened(int dialogIndex) => SetShown(ShowOnDialogOpen && BelongsTo(dialogIndex));

    private void HandleOnTutorialDialogClosed(int dialogIndex) => SetShown(!ShowOnDialogOpen && BelongsTo(dialogIndex));

    private void HandleOnFeedbackScreenClosed()
    {
        if (TutorialController.Instance.CurrentDialogIndex == TutorialDialogs.OpenLeague)
            SetShown(true);
    }
}
