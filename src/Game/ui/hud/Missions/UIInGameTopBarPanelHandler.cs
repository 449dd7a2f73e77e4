/*
 * Shows one or none of three panels by running a small state machine: a panel rests at height 0 or
 * 150, and the state tells which one rests, enters or leaves. Game and tutorial events, subscribed
 * between Enabled and Disabled, start the routine PlayPanelSwitchAnimation or call MovePanelIn and
 * MovePanelOut directly. These two record the state and start the one shared tween, whose end
 * callback reads the state again and turns the move into a resting state. State changes are raised
 * as a static event, so listeners hear of a move when it starts and when it ends.
 */
namespace Marchwyn.UI;

/// <summary>Swaps the three panels of the HUD's top edge: the normal bar, the friends' room and the announcer.</summary>
public sealed class UIInGameTopBarPanelHandler : Component
{
    private const float YVisiblePosition = 0;
    private const float YInVisiblePosition = 150;
    private const float PanelMoveTweenDuration = 0.5f;
    private const float PanelAnnouncerVisibleDuration = 4;
    /// <summary>
    /// Serves as the polling interval and as a margin after a slide: 0.5 + 0.1 = 0.6 seconds, so
    /// that the slide's end callback has run before the routine's next step.
    /// </summary>
    private const float PollSeconds = 0.1f;

    /// <summary>
    /// The order counts: MovePanelIn and IsMoveOut test ranges, so the three MoveIn values and the
    /// three MoveOut values must each stay together, the normal one first and the announcer's last.
    /// </summary>
    public enum PanelAnimationState
    {
        NothingVisible,
        NormalMoveIn,
        WaitingForFriendsMoveIn,
        AnnouncerMoveIn,
        NormalMoveOut,
        WaitingForFriendsMoveOut,
        AnnouncerMoveOut,
        NormalVisible,
        WaitingForFriendsVisible,
        AnnouncerVisible,
    }

    public delegate void OnInGameTopBarStateChangedHandler(PanelAnimationState state);

    public static event OnInGameTopBarStateChangedHandler? OnInGameTopBarStateChanged;

    private Tween? panelMoveTweener;
    /// <summary>
    /// Set when a mission ends during the mission tutorial, cleared when the dialog about its
    /// result closes. Until then the announcer stays in view.
    /// </summary>
    private bool isWaitingForNextTutorialDialog;

    // the last start or end of a mission that the announcer has shown for its full time
    private (int Results, LiveMissionType Running) announced;

    // each has a canvas group
    public Rect NormalViewRectTransform { get; set; }
    public Rect WaitingForFriendsRectTransform { get; set; }
    public Rect LiveMissionAnnouncerViewRectTransform { get; set; }

    /// <summary>
    /// Raises the event on each assignment, even if the value stays the same: Init assigns three
    /// times, so listeners get NothingVisible twice before the final state.
    /// </summary>
    public PanelAnimationState CurrentPanelAnimationState
    {
        get;
        set
        {
            field = value;
            OnInGameTopBarStateChanged?.Invoke(value);
        }
    }

    private static TutorialController Tutorial => TutorialController.Instance;

    /// <summary>Without the missions that friends have finished before the player came: he has no results of them.</summary>
    private static (int Results, LiveMissionType Running) MissionState =>
        (
            LiveMissionController.Instance.GetLiveMissionResults().Count,
            LiveMissionController.Instance.GetCurrentLiveMissionType()
        );

    /// <summary>Puts the bar into its resting layout.</summary>
    public void Init()
    {
        // A routine or slide still running would move a panel again after the layout is set.
        StopRoutines();
        panelMoveTweener?.Stop();
        HideAllRectTransforms();
        var (shown, hidden, state) = NetworkController.Instance.IsWaitingForFriends
            ? (WaitingForFriendsRectTransform, NormalViewRectTransform, PanelAnimationState.WaitingForFriendsVisible)
            : (NormalViewRectTransform, WaitingForFriendsRectTransform, PanelAnimationState.NormalVisible);
        // SetPanelPosition overwrites the state, so the visible panel must come last for its state
        // to remain.
        SetPanelPosition(LiveMissionAnnouncerViewRectTransform, YInVisiblePosition, PanelAnimationState.NothingVisible);
        SetPanelPosition(hidden, YInVisiblePosition, PanelAnimationState.NothingVisible);
        SetAlpha(shown, 1);
        SetPanelPosition(shown, YVisiblePosition, state);
    }

    /// <summary>
    /// Records the state before anything moves, so listeners learn of the move at its start. A
    /// state that is no move in is still recorded and hides the panels, but slides nothing.
    /// </summary>
    public void MovePanelIn(PanelAnimationState state)
    {
        CurrentPanelAnimationState = state;
        HideAllRectTransforms();
        if (state is not (>= PanelAnimationState.NormalMoveIn and <= PanelAnimationState.AnnouncerMoveIn))
            return;
        // Another panel may have been stopped halfway through its slide, and nothing else would
        // bring it to its parked place.
        Park(GetPanels().Where(panel => panel != GetPanel(state)));
        SetAlpha(GetPanel(state), 1);
        Slide(GetPanel(state), YVisiblePosition, Ease.OutBack, OnMovePanelInFinish);
    }

    /// <summary>
    /// Leaves the panel opaque while it slides; OnMovePanelOutFinish hides it at the end. A state
    /// that is no move out is recorded without a slide.
    /// </summary>
    public void MovePanelOut(PanelAnimationState state)
    {
        CurrentPanelAnimationState = state;
        if (IsMoveOut(state))
            Slide(GetPanel(state), YInVisiblePosition, Ease.InBack, OnMovePanelOutFinish);
    }

    /// <summary>
    /// Starts the sequence from the beginning. If the announcer is already in view, it stays there
    /// and gets its full time again.
    /// </summary>
    public void InitPanelSwitchAnimation()
    {
        StopRoutines();
        StartRoutine(PlayPanelSwitchAnimation());
    }

    /// <summary>The friends' panel gives way to the normal bar; any other panel stays.</summary>
    public void EndWaitingForFriends()
    {
        if (CurrentPanelAnimationState == PanelAnimationState.WaitingForFriendsVisible && Object.IsActive)
            InitPanelSwitchAnimation();
    }

    /// <summary>
    /// Places a panel without a slide. It can hide the panel but does not reveal it: whoever shows
    /// one must set its alpha to 1, as Init and MovePanelIn do. The state comes last, so listeners
    /// find the panel in its place.
    /// </summary>
    public void SetPanelPosition(Rect panel, float y, PanelAnimationState target)
    {
        panel.At = panel.At with { Y = y };
        if (IsMoveOut(target) || target == PanelAnimationState.NothingVisible)
            SetAlpha(panel, 0);
        CurrentPanelAnimationState = target;
    }

    public void HideAllRectTransforms()
    {
        foreach (var panel in GetPanels())
            SetAlpha(panel, 0);
    }

    protected override void Enabled()
    {
        HideAllRectTransforms();
        Park(GetPanels());
        // the dialogs bring the bar in; but after a respawn it must come back by itself
        if (Tutorial.IsMissionTutorialActive() && !LiveMissionController.Instance.IsMissionRunning)
            SetPanelPosition(
                LiveMissionAnnouncerViewRectTransform,
                YInVisiblePosition,
                PanelAnimationState.NothingVisible
            );
        else if (!Tutorial.IsInTutorial)
        {
            Init();
            // the HUD is hidden while the player is beaten, and is loaded after a late joiner's mission has started
            if (announced != MissionState)
            {
                // the bar would come in only to make room again at once
                if (CurrentPanelAnimationState == PanelAnimationState.NormalVisible)
                    SetPanelPosition(NormalViewRectTransform, YInVisiblePosition, PanelAnimationState.NothingVisible);
                // From NothingVisible the routine skips the move out and begins with the
                // announcer; a visible friends' panel still slides out first.
                InitPanelSwitchAnimation();
            }
        }
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        MissionController.OnMissionCreated += HandleOnMissionCreated;
        MissionController.OnMissionComplete += HandleOnMissionComplete;
        GameController.OnFriendsMatchStarted += EndWaitingForFriends;
        ZurazUIDialog.OnTutorialDialogOpened += HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
    }

    protected override void Disabled()
    {
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        MissionController.OnMissionCreated -= HandleOnMissionCreated;
        MissionController.OnMissionComplete -= HandleOnMissionComplete;
        GameController.OnFriendsMatchStarted -= EndWaitingForFriends;
        ZurazUIDialog.OnTutorialDialogOpened -= HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
        // An announcement cut short here has not reached the assignment to announced, so outside
        // the tutorial the next Enabled plays it again.
        StopRoutines();
    }

    private static bool IsMoveOut(PanelAnimationState state) =>
        state is >= PanelAnimationState.NormalMoveOut and <= PanelAnimationState.AnnouncerMoveOut;

    /// <summary>An invisible panel must not stay in the way of the indicators.</summary>
    private static void Park(IEnumerable<Rect> panels)
    {
        foreach (var panel in panels)
            panel.At = panel.At with { Y = YInVisiblePosition };
    }

    private static void SetAlpha(Rect panel, float alpha) => panel.Object.GetRequired<CanvasGroup>().Alpha = alpha;

    private Rect[] GetPanels() =>
        [NormalViewRectTransform, WaitingForFriendsRectTransform, LiveMissionAnnouncerViewRectTransform];

    /// <summary>
    /// Meant for the six move states. Anything else falls through to the friends' panel, even
    /// NormalVisible, so callers check the state first.
    /// </summary>
    private Rect GetPanel(PanelAnimationState state) =>
        state switch
        {
            PanelAnimationState.NormalMoveIn or PanelAnimationState.NormalMoveOut => NormalViewRectTransform,
            PanelAnimationState.AnnouncerMoveIn or PanelAnimationState.AnnouncerMoveOut =>
                LiveMissionAnnouncerViewRectTransform,
            _ => WaitingForFriendsRectTransform,
        };

    private void Slide(Rect panel, float y, Ease ease, Action onFinish)
    {
        // One tween serves the three panels. A slide still under way must end first, or its
        // callback could settle the newer state too early.
        panelMoveTweener?.Stop();
        panelMoveTweener = panel.MoveAxisTo(1, y, PanelMoveTweenDuration).Ease(ease).OnEnd(onFinish);
    }

    private void OnMovePanelInFinish()
    {
        // The state may have changed since the slide began, so it is read now: NormalMoveIn
        // becomes NormalVisible, while a state that is no move in gives null and is left alone.
        PanelAnimationState? visible = CurrentPanelAnimationState switch
        {
            PanelAnimationState.NormalMoveIn => PanelAnimationState.NormalVisible,
            PanelAnimationState.WaitingForFriendsMoveIn => PanelAnimationState.WaitingForFriendsVisible,
            PanelAnimationState.AnnouncerMoveIn => PanelAnimationState.AnnouncerVisible,
            _ => null,
        };
        if (visible is { } target)
            SetPanelPosition(GetPanel(CurrentPanelAnimationState), YVisiblePosition, target);
    }

    private void OnMovePanelOutFinish()
    {
        if (IsMoveOut(CurrentPanelAnimationState))
            SetPanelPosition(
                GetPanel(CurrentPanelAnimationState),
                YInVisiblePosition,
                PanelAnimationState.NothingVisible
            );
    }

    private IEnumerator<Wait> PlayPanelSwitchAnimation()
    {
        if (
            CurrentPanelAnimationState
            is PanelAnimationState.NormalVisible
                or PanelAnimationState.WaitingForFriendsVisible
        )
        {
            // The state is read only after the frame's end, so changes that other handlers make in
            // the same frame still count.
            yield return Wait.EndOfFrame;
            bool wasWaiting = CurrentPanelAnimationState == PanelAnimationState.WaitingForFriendsVisible;
            MovePanelOut(wasWaiting ? PanelAnimationState.WaitingForFriendsMoveOut : PanelAnimationState.NormalMoveOut);
            yield return Wait.Seconds(PanelMoveTweenDuration + PollSeconds);
            // Friends who have just started their match have no mission to announce yet, so the
            // normal bar follows directly.
            if (wasWaiting && !LiveMissionController.Instance.IsMissionRunning)
            {
                MovePanelIn(PanelAnimationState.NormalMoveIn);
                yield break;
            }
        }
        MovePanelIn(PanelAnimationState.AnnouncerMoveIn);
        // The slide's 0.5 seconds are added so that the announcer stands still for its full 4
        // seconds.
        yield return Wait.Seconds(PanelMoveTweenDuration + PanelAnnouncerVisibleDuration);
        // Taken after the wait, so that only an announcement seen to its end counts as shown.
        announced = MissionState;
        // The second condition ends the wait if the tutorial stops before the dialog has closed.
        while (isWaitingForNextTutorialDialog && Tutorial.IsMissionTutorialActive())
            yield return Wait.Seconds(PollSeconds);
        // The tween runs on without the routine, so the state still reaches NothingVisible if the
        // routine ends below.
        MovePanelOut(PanelAnimationState.AnnouncerMoveOut);
        // the tutorial's last mission leaves the top edge empty
        if (
            Tutorial.IsInTutorial
            && MissionController.Instance.GetCurrentMission() is { Number: TutorialMissions.KillerKing } mission
            && mission.IsDone()
        )
            yield break;
        yield return Wait.Seconds(PanelMoveTweenDuration + PollSeconds);
        MovePanelIn(PanelAnimationState.NormalMoveIn);
    }

    private void HandleOnLiveMissionStarted(LiveMissionData mission) => InitPanelSwitchAnimation();

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID)
    {
        // An earlier flag must survive a later finish outside the tutorial, hence no plain
        // assignment; the loop in the routine checks the tutorial itself.
        isWaitingForNextTutorialDialog |= Tutorial.IsMissionTutorialActive();
        InitPanelSwitchAnimation();
    }

    /// <summary>
    /// Four of the missions are introduced by the announcer. DefeatSecondArmy gets the normal bar
    /// at once, and the others leave the top edge as it is.
    /// </summary>
    private void HandleOnMissionCreated(Mission mission)
    {
        if (
            mission.Number
            is TutorialMissions.CollectSoldiers
                or TutorialMissions.DefeatFirstArmy
                or TutorialMissions.KillerKing
                or TutorialMissions.SkillCard
        )
            InitPanelSwitchAnimation();
        else if (mission.Number == TutorialMissions.DefeatSecondArmy)
            MovePanelIn(PanelAnimationState.NormalMoveIn);
    }

    /// <summary>
    /// Winning one of the first two missions clears the edge without an announcement; KillerKing
    /// has a result to show.
    /// </summary>
    private void HandleOnMissionComplete(Mission mission)
    {
        if (mission.Number is TutorialMissions.CollectSoldiers or TutorialMissions.DefeatFirstArmy)
            ClearTopEdge();
        else if (mission.Number == TutorialMissions.KillerKing)
            InitPanelSwitchAnimation();
    }

    private void HandleOnTutorialDialogOpened(int dialogIndex)
    {
        if (dialogIndex == TutorialDialogs.StrikeWithSword)
            MovePanelIn(PanelAnimationState.NormalMoveIn);
        else if (dialogIndex == TutorialDialogs.SecondEnemy)
            ClearTopEdge();
    }

    /// <summary>
    /// Makes room for the army, which the dialogs push up. After a quick win the announcer is still there, and would
    /// bring the normal bar back.
    /// </summary>
    private void ClearTopEdge()
    {
        // Must come before the move out: the routine would otherwise go on to its last step and
        // slide the normal bar in.
        StopRoutines();
        bool isAnnouncing =
            CurrentPanelAnimationState
            is PanelAnimationState.AnnouncerMoveIn
                or PanelAnimationState.AnnouncerVisible
                or PanelAnimationState.AnnouncerMoveOut;
        MovePanelOut(isAnnouncing ? PanelAnimationState.AnnouncerMoveOut : PanelAnimationState.NormalMoveOut);
    }

    /// <summary>
    /// Closing a result dialog moves nothing itself: it releases the routine, which notices within
    /// 0.1 seconds and slides the announcer out.
    /// </summary>
    private void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        if (dialogIndex is TutorialDialogs.MissionWon or TutorialDialogs.MissionLost)
            isWaitingForNextTutorialDialog = false;
        else if (dialogIndex == TutorialDialogs.WhatMissionsAre)
            MovePanelOut(PanelAnimationState.NormalMoveOut);
        else if (dialogIndex == TutorialDialogs.MatchIsReal)
            MovePanelIn(PanelAnimationState.NormalMoveIn);
    }
}
