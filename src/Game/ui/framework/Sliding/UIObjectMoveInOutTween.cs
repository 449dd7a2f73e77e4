namespace Marchwyn.UI;

/// <summary>Rests at its place on the screen, comes from outside it and goes there again.</summary>
public sealed class UIObjectMoveInOutTween : Component
{
    /// <summary>The way in which it comes: to the left means from the right.</summary>
    public enum MoveInType
    {
        HorizontalLeft,
        HorizontalRight,
        VerticalUp,
        VerticalDown,
    }

    /// <summary>Closing this dialog of the tutorial sends it outside.</summary>
    private const int LeagueDialog = 51;

    public delegate void OnMoveInGlobalAndFriendsCompletedHandler();

    public static event OnMoveInGlobalAndFriendsCompletedHandler? OnMoveInGlobalAndFriendsCompleted;

    private Rect rectTransform;
    private Vector2 spawnPosition;
    private Vector2 initAnchorPosition;
    private Tween? moveTweener;
    private bool isInit;
    private bool isMainScreenActive;

    public MoveInType CurrentMoveType { get; set; }

    /// <summary>Comes as soon as it is there.</summary>
    public bool IsStartMoveAtOnEnable { get; set; }
    public bool IsPlayAppearSound { get; set; }
    public bool IsCallGlobalAndFriendsEvent { get; set; }

    /// <summary>Without it, all ways have the usual ease.</summary>
    public bool UseSpecialEase { get; set; }
    public Ease MoveInEaseType { get; set; } = Ease.Linear;

    /// <summary>How far away outside is.</summary>
    public float MoveOutPositionOffset { get; set; } = 1000;
    public float MoveDuration { get; set; } = 0.5f;
    public float MoveDelay { get; set; }

    /// <summary>Belongs to the main view; else it comes when that goes.</summary>
    public bool IsMoveInWhenMainViewActive { get; set; }

    public void MoveIn(bool isWithoutDelay)
    {
        MoveRectTransform(spawnPosition, isWithoutDelay ? 0 : MoveDelay, MoveInEaseType);
        if (IsPlayAppearSound)
            AudioLocator.GetAudio().PlaySound(SoundId.PanelAppear, -1);
    }

    public void MoveOut() => MoveRectTransform(initAnchorPosition, 0, MoveInEaseType);

    public void KillTween() => moveTweener?.Stop();

    public void SetInitAnchorPosition()
    {
        initAnchorPosition =
            spawnPosition
            + CurrentMoveType switch
            {
                MoveInType.HorizontalLeft => new Vector2(MoveOutPositionOffset, 0),
                MoveInType.HorizontalRight => new Vector2(-MoveOutPositionOffset, 0),
                MoveInType.VerticalUp => new Vector2(0, -MoveOutPositionOffset),
                _ => new Vector2(0, MoveOutPositionOffset),
            };
        rectTransform.At = initAnchorPosition;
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
    }

    protected override void Disabled()
    {
        MainUIController.OnMainMenuChanged -= HandleOnMainMenuChanged;
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
    }

    private void MoveRectTransform(Vector2 targetPosition, float delay, Ease easeType)
    {
        KillTween();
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
        if (currentTutorialDialogIndex == LeagueDialog)
            MoveOut();
    }

    private void HandleOnMainMenuChanged(bool isMainScreen, bool isScreenExchange)
    {
        isMainScreenActive = isMainScreen;
        bool isFirst = !isInit;
        isInit = true;
        if (IsMoveInWhenMainViewActive ? isScreenExchange : isFirst)
        {
            // no way to be seen: it is where it belongs
            if (isMainScreen == IsMoveInWhenMainViewActive)
                rectTransform.At = spawnPosition;
        }
        else if (isMainScreen == IsMoveInWhenMainViewActive)
            MoveRectTransform(spawnPosition, MoveDelay, MoveInEaseType);
        else
            MoveRectTransform(initAnchorPosition, 0, Ease.Linear);
    }
}
