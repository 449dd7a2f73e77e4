namespace Marchwyn.UI;

/// <summary>Slides a widget between its place in the layout and a position off screen.</summary>
public sealed class UIObjectMoveInOutTween : Component
{
    /// <summary>The direction of the move in: HorizontalLeft enters from the right.</summary>
    public enum MoveInType
    {
        HorizontalLeft,
        HorizontalRight,
        VerticalUp,
        VerticalDown,
    }

    public delegate void OnMoveInGlobalAndFriendsCompletedHandler();

    public static event OnMoveInGlobalAndFriendsCompletedHandler? OnMoveInGlobalAndFriendsCompleted;

    private Rect rectTransform;
    private Vector2 spawnPosition;
    private Tween? moveTweener;
    private bool isInit;
    private bool isMainScreenActive;
    private bool isOutside;

    public MoveInType CurrentMoveType { get; set; }

    /// <summary>Moves in when enabled.</summary>
    public bool IsStartMoveAtOnEnable { get; set; }
    public bool IsPlayAppearSound { get; set; }
    public bool IsCallGlobalAndFriendsEvent { get; set; }

    /// <summary>When false, all moves use the default ease.</summary>
    public bool UseSpecialEase { get; set; }
    public Ease MoveInEaseType { get; set; } = Ease.Linear;

    /// <summary>The distance to the off-screen position on a screen of 1920 × 1080.</summary>
    public float MoveOutPositionOffset { get; set; } = 1000;
    public float MoveDuration { get; set; } = 0.5f;
    public float MoveDelay { get; set; }

    /// <summary>True: visible with the main view. False: visible while the main view is hidden.</summary>
    public bool IsMoveInWhenMainViewActive { get; set; }

    /// <summary>Computed each time, because the window may be resized while the widget is inside.</summary>
    private Vector2 OutsidePosition
    {
        get
        {
            var canvas = GetInParents<Canvas>()!; // every widget has one
            // what is anchored to an edge is as near to it on every screen; the rest has further to go on a larger one
            var excess = canvas.PixelSize / canvas.PixelScale - Canvas.Reference;
            var pivot = rectTransform.Anchor.Pivot;
            var (lower, upper) = (excess * pivot, excess * (Vector2.One - pivot));
            return spawnPosition
                + CurrentMoveType switch
                {
                    MoveInType.HorizontalLeft => new Vector2(MoveOutPositionOffset + upper.X, 0),
                    MoveInType.HorizontalRight => new Vector2(-MoveOutPositionOffset - lower.X, 0),
                    MoveInType.VerticalUp => new Vector2(0, -MoveOutPositionOffset - lower.Y),
                    _ => new Vector2(0, MoveOutPositionOffset + upper.Y),
                };
        }
    }

    public void MoveIn(bool isWithoutDelay)
    {
        MoveRectTransform(spawnPosition, isWithoutDelay ? 0 : MoveDelay, MoveInEaseType);
        if (IsPlayAppearSound)
            AudioLocator.GetAudio().PlaySound(SoundId.PanelAppear, -1);
    }

    public void MoveOut() => MoveRectTransform(OutsidePosition, 0, MoveInEaseType);

    public void KillTween() => moveTweener?.Stop();

    public void SetInitAnchorPosition()
    {
        rectTransform.At = OutsidePosition;
        isOutside = true;
    }

    protected override void Created()
    {
        rectTransform = Object.Rect;
        spawnPosition = rectTransform.At;
    }

    protected override void Enabled()
    {
        SetInitAnchorPosition();
        KillTween();
        if (IsStartMoveAtOnEnable)
            MoveIn(false);
        MainUIController.OnMainMenuChanged += HandleOnMainMenuChanged;
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
        World.Current.Input.ScreenChanged += HandleOnScreenChanged;
    }

    protected override void Disabled()
    {
        MainUIController.OnMainMenuChanged -= HandleOnMainMenuChanged;
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
        World.Current.Input.ScreenChanged -= HandleOnScreenChanged;
    }

    private void MoveRectTransform(Vector2 targetPosition, float delay, Ease easeType)
    {
        KillTween();
        isOutside = targetPosition != spawnPosition;
        moveTweener = rectTransform.MoveTo(targetPosition, MoveDuration).Delay(delay).OnEnd(OnMoveTweenComplete);
        if (UseSpecialEase)
            moveTweener.Ease(easeType);
    }

    private void OnMoveTweenComplete()
    {
        if (IsCallGlobalAndFriendsEvent && !isMainScreenActive)
            OnMoveInGlobalAndFriendsCompleted?.Invoke();
    }

    private void HandleOnTutorialDialogClosed(int currentTutorialDialogIndex)
    {
        if (currentTutorialDialogIndex == TutorialDialogs.IslandTour)
            MoveOut();
    }

    private void HandleOnMainMenuChanged(bool isMainScreen, bool isScreenExchange)
    {
        isMainScreenActive = isMainScreen;
        bool isFirst = !isInit;
        isInit = true;
        if (IsMoveInWhenMainViewActive ? isScreenExchange : isFirst)
        {
            // no animation: the widget jumps to its place
            if (isMainScreen != IsMoveInWhenMainViewActive)
                return;
            rectTransform.At = spawnPosition;
            isOutside = false;
        }
        else if (isMainScreen == IsMoveInWhenMainViewActive)
            MoveRectTransform(spawnPosition, MoveDelay, MoveInEaseType);
        else
            MoveRectTransform(OutsidePosition, 0, Ease.Linear);
    }

    private void HandleOnScreenChanged()
    {
        if (!isOutside)
            return;
        KillTween();
        SetInitAnchorPosition();
    }
}
