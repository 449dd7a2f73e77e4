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

    private FeedbackScreen currentFeedbackScreen;
    private SceneObject? panel;
    private bool isLoadingFeedbackScreen;
    private bool areUnlocksDue;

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

    private bool CanShowDelayedUnlocks =>
        !IsBusy
        && !NetworkController.Instance.IsEnteringRoom
        && MainUIController.Instance.IsMenu(MainUIController.Instance.CurrentGameScreen);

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
        if (canOpen)
            OnFeedbackScreenOpened?.Invoke();
    }

    /// <summary>A popup that is loading would swallow this one, and a match that is being entered would close it.</summary>
    private IEnumerator<Wait> ShowUnlocks()
    {
        areUnlocksDue = true;
        if (isLoadingFeedbackScreen || NetworkController.Instance.IsEnteringRoom)
            yield return Wait.Until(() => !areUnlocksDue || CanShowDelayedUnlocks);
        if (areUnlocksDue)
            OpenFeedbackScreen(FeedbackScreen.LevelUpUnlock);
    }

    private void Show(
        PopupDefinition popup,
        FeedbackScreen feedbackScreen,
        object? param1,
        object? param2,
        object? param3
    )
    {
        areUnlocksDue &= feedbackScreen != FeedbackScreen.LevelUpUnlock;
        panel = SceneScreen.Attach(popup.Tag, ScreenParentTransform);
        MainUIController.Instance.SetWaitingSpinner(false, WaitingForType.None);
        panel?.Get<IFeedbackPanel>()?.Init(feedbackScreen, param1, param2, param3);
    }

    private void HandleOnLevelUp(int level)
    {
        // after a match the result screen shows the level-up instead
        if (
            MainUIController.Instance.CurrentGameScreen is not (GameScreen.Battle or GameScreen.Loading)
            && SkillCardController.Instance.HasUnlocksForLevel(level)
        )
            StartRoutine(ShowUnlocks());
    }
}
