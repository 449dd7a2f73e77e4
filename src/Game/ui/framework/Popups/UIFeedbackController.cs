namespace Marchwyn.UI;

/// <summary>
/// Shows one popup at a time. Opening one closes the one before it; while one is still loading, no other can be asked for.
/// </summary>
public sealed class UIFeedbackController : Component
{
    public delegate void OnFeedbackScreenChangedHandler(FeedbackScreen feedbackScreen);

    public static event OnFeedbackScreenChangedHandler? OnFeedbackScreenChanged;

    public delegate void OnFeedbackScreenOpenedHandler();

    public static event OnFeedbackScreenOpenedHandler? OnFeedbackScreenOpened;

    public delegate void OnFeedbackScreenClosedHandler();

    /// <summary>Raised by every closing, also when nothing was open.</summary>
    public static event OnFeedbackScreenClosedHandler? OnFeedbackScreenClosed;

    private FeedbackScreen currentFeedbackScreen;
    private SceneObject? panel;
    private bool isLoadingFeedbackScreen;

    public static UIFeedbackController Instance { get; private set; }

    /// <summary>Where the popups hang.</summary>
    public SceneObject ScreenParentTransform { get; set; }

    /// <summary>The last popup that was open.</summary>
    public FeedbackScreen PreviousActiveFeedbackScreen { get; set; }

    public FeedbackScreen CurrentFeedbackScreen
    {
        get => currentFeedbackScreen;
        set
        {
            if (currentFeedbackScreen != FeedbackScreen.None)
                PreviousActiveFeedbackScreen = currentFeedbackScreen;
            currentFeedbackScreen = value;
            OnFeedbackScreenChanged?.Invoke(value);
        }
    }

    public bool IsAnyFeedbackScreenOpen() => currentFeedbackScreen != FeedbackScreen.None;

    public void OpenFeedbackScreen(
        FeedbackScreen feedbackScreen,
        object? param1 = null,
        object? param2 = null,
        object? param3 = null
    )
    {
        if (isLoadingFeedbackScreen)
            return;
        isLoadingFeedbackScreen = true;
        if (IsAnyFeedbackScreenOpen())
            CloseFeedbackScreen();
        StartRoutine(LoadAndInitScreen(feedbackScreen, param1, param2, param3));
    }

    public void CloseFeedbackScreen()
    {
        if (Popup.Of(currentFeedbackScreen) is { } popup)
            SceneScreen.Detach(panel, popup.SceneName);
        panel = null;
        CurrentFeedbackScreen = FeedbackScreen.None;
        OnFeedbackScreenClosed?.Invoke();
    }

    protected override void Created() => Instance = this;

    protected override void Enabled() => Level.OnLevelUp += HandleOnLevelUp;

    protected override void Disabled() => Level.OnLevelUp -= HandleOnLevelUp;

    private IEnumerator<Wait> LoadAndInitScreen(
        FeedbackScreen feedbackScreen,
        object? param1,
        object? param2,
        object? param3
    )
    {
        var popup = Popup.Of(feedbackScreen);
        bool isThere = popup?.Accepts(param1) ?? true;
        if (!isThere && feedbackScreen == FeedbackScreen.RewardResult)
            DebugController.LogError("Unable to open VideoChestResult, because given chestOffer is null!");
        if (popup is not null && isThere)
        {
            // whoever lacks the globes hears of his end once more, now that the other popup is certain
            if (feedbackScreen == FeedbackScreen.ExchangeToMana && param2 is not null)
                CloseFeedbackScreen();
            yield return Wait.NextFrame;
            var load = Scenes.Load(popup.SceneName);
            yield return Wait.For(load);
            isThere = load.Error is null;
            Guard.Run(this, () => Show(popup, feedbackScreen, param1, param2, param3));
        }
        isLoadingFeedbackScreen = false;
        CurrentFeedbackScreen = isThere ? feedbackScreen : FeedbackScreen.None;
        if (isThere)
            OnFeedbackScreenOpened?.Invoke();
    }

    private void Show(Popup popup, FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3)
    {
        panel = SceneScreen.Attach(popup.Tag, ScreenParentTransform);
        MainUIController.Instance.SetWaitingSpinner(false, WaitingForType.None);
        panel?.Get<IFeedbackPanel>()?.Init(feedbackScreen, param1, param2, param3);
    }

    private void HandleOnLevelUp(int level)
    {
        // in a battle the result screen tells it later
        if (
            MainUIController.Instance.CurrentGameScreen != GameScreen.Battle
            && SkillCardController.Instance.HasUnlocksForLevel(level)
        )
            OpenFeedbackScreen(FeedbackScreen.LevelUpUnlock);
    }
}
