namespace Marchwyn.UI;

/// <summary>
/// Shows one popup at a time. Opening one closes the previous one; requests made while one is loading are ignored.
/// </summary>
public sealed class UIFeedbackController : Component
{
    public delegate void OnFeedbackScreenChangedHandler(FeedbackScreen feedbackScreen);

    public static event OnFeedbackScreenChangedHandler? OnFeedbackScreenChanged;

    public delegate void OnFeedbackScreenOpenedHandler();

    public static event OnFeedbackScreenOpenedHandler? OnFeedbackScreenOpened;

    public delegate void OnFeedbackScreenClosedHandler();

    /// <summary>Raised on every close, even when no popup was open.</summary>
    public static event OnFeedbackScreenClosedHandler? OnFeedbackScreenClosed;

    private const float PollSeconds = 0.1f;

    private FeedbackScreen currentFeedbackScreen;
    private SceneObject? panel;
    private bool isLoadingFeedbackScreen;
    private bool isExpected;

    /// <summary>The version that the change log records as seen.</summary>
    public static int ChangeLogVersion => 2000;

    public static UIFeedbackController Instance { get; private set; }

    /// <summary>The parent of the popup panels.</summary>
    public SceneObject ScreenParentTransform { get; set; }

    public UIPopupShade Shade { get; set; }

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

    public bool IsLoading => isLoadingFeedbackScreen;

    /// <summary>A new level is or will be celebrated, which also leads to the first heroes that it unlocks.</summary>
    public bool IsCelebratingLevel =>
        Level.FirstUncelebratedLevel > 0 || currentFeedbackScreen == FeedbackScreen.LevelUpUnlock;

    private static bool IsInMatch =>
        NetworkController.Instance.IsEnteringRoom
        || MainUIController.Instance.CurrentGameScreen is GameScreen.Loading or GameScreen.Battle;

    private bool ShouldShowDelayedUnlocks =>
        Level.FirstUncelebratedLevel > 0
        && !IsBusy
        && !NetworkController.Instance.IsEnteringRoom
        && MainUIController.Instance.IsMenu(MainUIController.Instance.CurrentGameScreen)
        && !LogoAnimationCanvas.Instance.IsCovering
        && !LeagueDataController.Instance.IsShowingResult
        && !ZurazUIDialog.IsShown;

    /// <summary>A popup is open or loading.</summary>
    public bool IsBusy => isLoadingFeedbackScreen || IsAnyFeedbackScreenOpen();

    public bool IsAnyFeedbackScreenOpen() => currentFeedbackScreen != FeedbackScreen.None;

    [PublicAPI]
    public bool IsIabFeedbackActive() => currentFeedbackScreen == FeedbackScreen.ShopPurchaseSuccess && panel.Exists();

    public void FinishLoadingFeedbackScreen(FeedbackScreen feedbackScreen)
    {
        isLoadingFeedbackScreen = false;
        CurrentFeedbackScreen = feedbackScreen;
    }

    /// <summary>Answers the Escape key.</summary>
    public void GoBack()
    {
        if (panel?.Get<IBackHandler>() is { } handler)
            handler.GoBack();
        else if (IsAnyFeedbackScreenOpen())
            CloseFeedbackScreen();
    }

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
        isExpected = LatePressGuard.IsPopupExpected;
        if (IsAnyFeedbackScreenOpen())
            CloseFeedbackScreen();
        StartRoutine(LoadAndInitScreen(feedbackScreen, param1, param2, param3));
    }

    public void CloseFeedbackScreen()
    {
        if (panel.Exists() && panel.Get<UIFeedbackPanelBase>().Exists() && panel.Get<Image>() is { } backdrop)
            Shade.Replace(backdrop);
        if (PopupDefinition.Find(currentFeedbackScreen) is { } popup)
            SceneScreen.Detach(panel, popup.SceneName);
        panel = null;
        if (IsAnyFeedbackScreenOpen())
            LatePressGuard.HandleClosed();
        CurrentFeedbackScreen = FeedbackScreen.None;
        OnFeedbackScreenClosed?.Invoke();
    }

    protected override void Created() => Instance = this;

    protected override void Enabled() => Level.OnLevelUp += HandleOnLevelUp;

    protected override void Disabled() => Level.OnLevelUp -= HandleOnLevelUp;

    protected override void Started() => StartRoutine(ShowDelayedUnlocks());

    private IEnumerator<Wait> LoadAndInitScreen(
        FeedbackScreen feedbackScreen,
        object? param1,
        object? param2,
        object? param3
    )
    {
        var popup = PopupDefinition.Find(feedbackScreen);
        bool canOpen = popup?.Accepts(param1) ?? true;
        if (!canOpen && feedbackScreen == FeedbackScreen.RewardResult)
            DebugController.LogError("Unable to open VideoChestResult, because given chestOffer is null!");
        if (popup is not null && canOpen)
        {
            // close the popup that ran out of globes again, now that the exchange will open
            if (feedbackScreen == FeedbackScreen.ExchangeToMana && param2 is not null)
                CloseFeedbackScreen();
            yield return Wait.NextFrame;
            var load = Scenes.Load(popup.SceneName);
            yield return Wait.For(load);
            canOpen = load.Error is null;
            SafeCall.Run(this, () => Show(popup, feedbackScreen, param1, param2, param3));
        }
        FinishLoadingFeedbackScreen(canOpen ? feedbackScreen : FeedbackScreen.None);
        if (!canOpen)
            yield break;
        if (!isExpected)
            StartRoutine(IgnoreLatePresses());
        OnFeedbackScreenOpened?.Invoke();
    }

    private IEnumerator<Wait> IgnoreLatePresses()
    {
        LatePressGuard.HandleOpened();
        // one that opens at the start, or when a match is given up, still lies behind the loading screen
        while (LogoAnimationCanvas.Instance.IsFading && IsAnyFeedbackScreenOpen() && !LatePressGuard.HasPlayerActed)
        {
            yield return Wait.NextFrame;
            LatePressGuard.HandleOpened();
        }
    }

    /// <summary>
    /// A popup that is loading would swallow this one, a match would hide it, and the program may have ended before it.
    /// </summary>
    private IEnumerator<Wait> ShowDelayedUnlocks()
    {
        while (true)
        {
            yield return Wait.Until(() => ShouldShowDelayedUnlocks, PollSeconds);
            OpenFeedbackScreen(FeedbackScreen.LevelUpUnlock);
        }
    }

    private void Show(
        PopupDefinition popup,
        FeedbackScreen feedbackScreen,
        object? param1,
        object? param2,
        object? param3
    )
    {
        panel = SceneScreen.Attach(popup.Tag, ScreenParentTransform);
        MainUIController.Instance.SetWaitingSpinner(false, WaitingForType.None);
        panel?.Get<IFeedbackPanel>()?.Init(feedbackScreen, param1, param2, param3);
    }

    private void HandleOnLevelUp(int level)
    {
        // the tutorial's arena sets the level itself
        if (
            !SkillCardController.Instance.HasUnlocksForLevel(level)
            || (IsInMatch && TutorialController.Instance.IsInTutorial)
        )
            return;
        if (Level.FirstUncelebratedLevel == 0)
            Level.FirstUncelebratedLevel = level;
        if (!IsInMatch)
            OpenFeedbackScreen(FeedbackScreen.LevelUpUnlock);
    }
}
