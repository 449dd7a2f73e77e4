namespace Marchwyn.UI;

/// <summary>Slides an element of the top bar or main menu in when the main screen opens.</summary>
public sealed class UIInOutTween : Component
{
    public enum ParentType
    {
        TopBarScoresFriendsElement,
        TopBarNationElement,
        TopBarRubyElement,
        TopBarGoldElement,
        TopBarShareElement,
        MainMenuShopElement,
        MainMenuOptionElement,
        MainMenuForgeElement,
        MainMenuHeroElement,
        TopBarPotionElement,
        MainMenuTreasureElement,
    }

    public enum AnimationStateType
    {
        MoveIn,
        MoveOut,
        Finish,
    }

    private const float TopBarSeconds = 0.5f;
    private const float MenuSeconds = 0.4f;

    private Rect rectTransform;
    private bool isVisible = true;
    private AnimationStateType currentAnimationStateType = AnimationStateType.Finish;

    public float XVisiblePosition { get; set; }
    public float XInVisiblePosition { get; set; }
    public float YVisiblePosition { get; set; }
    public float YInVisiblePosition { get; set; }
    public ParentType CurrentParentType { get; set; }

    public bool IsTopBarElement() =>
        CurrentParentType is <= ParentType.TopBarShareElement or ParentType.TopBarPotionElement;

    public void MoveIn()
    {
        if (
            Object.IsActive
            && TutorialController.Instance.CurrentTutorialStep >= TutorialSteps.TopBarShown
            && !isVisible
            && IsTopBarElement()
        )
            Start(AnimationStateType.MoveIn, XVisiblePosition, YVisiblePosition, Ease.OutBack);
    }

    [PublicAPI]
    public void MoveOut()
    {
        if (Object.IsActive && (isVisible || currentAnimationStateType == AnimationStateType.MoveIn))
            Start(AnimationStateType.MoveOut, XInVisiblePosition, YInVisiblePosition, Ease.InBack);
    }

    public void SetInVisible()
    {
        SetTargetPos(XInVisiblePosition, YInVisiblePosition);
        isVisible = false;
    }

    public void SetTargetPos(float x, float y) => rectTransform.At = new Vector2(x, y);

    protected override void Created() => rectTransform = Object.Rect;

    protected override void Enabled()
    {
        if (TutorialController.Instance.IsInTutorial)
        {
            if (
                IsTopBarElement()
                || TutorialController.Instance.CurrentTutorialStep
                    is TutorialSteps.QuestTutorial
                        or TutorialSteps.FirstRegularMatch
                        or TutorialSteps.TopBarShown
            )
                SetInVisible();
        }
        else if (MainUIController.Instance.IsAfterAppStart())
            SetInVisible();
        else if (MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen)
            MoveIn();
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
    }

    protected override void Disabled() => MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        if (gameScreen == GameScreen.MainScreen)
            MoveIn();
    }

    private void Start(AnimationStateType state, float x, float y, Ease ease)
    {
        CancelCalls();
        StopRoutines();
        currentAnimationStateType = state;
        StartRoutine(Move(new Vector2(x, y), ease));
    }

    private IEnumerator<Wait> Move(Vector2 target, Ease ease)
    {
        float seconds = IsTopBarElement() ? TopBarSeconds : MenuSeconds;
        Tweens.Stop(rectTransform);
        rectTransform.MoveTo(target, seconds, snapping: true).Ease(ease);
        yield return Wait.Seconds(seconds);
        rectTransform.At = target;
        isVisible = currentAnimationStateType == AnimationStateType.MoveIn;
        currentAnimationStateType = AnimationStateType.Finish;
    }
}
