namespace Marchwyn.UI;

/// <summary>Shows one menu screen at a time. All screen changes go through it.</summary>
public sealed partial class MainUIController : Component
{
    public delegate void OnPotionWheelVisibilityChangedHandler(bool visible);

    /// <summary>Keeps no handlers: there is no potion wheel yet that could raise it.</summary>
    public static event OnPotionWheelVisibilityChangedHandler? OnPotionWheelVisibilityChanged
    {
        add { }
        remove { }
    }

    public delegate void OnGameScreenChangedHandler(GameScreen gameScreen);

    public static event OnGameScreenChangedHandler? OnGameScreenChanged;

    public delegate void OnMainMenuChangedHandler(bool isMainViewActive, bool isScreenExchange);

    /// <summary>Raised when the main screen switches between its main view and its side view.</summary>
    public static event OnMainMenuChangedHandler? OnMainMenuChanged;

    private const float SlideSeconds = 1;

    private Canvas canvas;
    private GameScreen currentGameScreen;

    public static MainUIController Instance { get; private set; }

    /// <summary>The background of all screens; it fades out for a match.</summary>
    public CanvasGroup Background { get; set; }

    /// <summary>The parent of all screens that stay loaded.</summary>
    public SceneObject MainMenuPanel { get; set; }

    // the parents of screens loaded from their own scenes: among the others, or above them all
    public SceneObject ScreenParentTransform { get; set; }
    public SceneObject FullScreenParentTransform { get; set; }

    public WaitingSpinner WaitingSpinner { get; set; }

    /// <summary>Blocks input to the menus while a video plays.</summary>
    public SceneObject VideoColliderOverlay { get; set; }

    /// <summary>Blocks input while parts of the main screen slide.</summary>
    public SceneObject InputBlockerObject { get; set; }

    /// <summary>Whether the next match start checks for worn cards.</summary>
    public bool CheckRepairAtSkillCardMenu { get; set; } = true;

    public GameScreen PreviousGameScreen { get; set; }

    public GameScreen CurrentGameScreen
    {
        get => currentGameScreen;
        set
        {
            if (currentGameScreen == value)
                return;
            PreviousGameScreen = currentGameScreen;
            currentGameScreen = value;
            canvas.TakesInput = value is not (GameScreen.Battle or GameScreen.Loading);
            OnGameScreenChanged?.Invoke(value);
        }
    }

    /// <summary>Whether the main screen was reached directly from the loading screen.</summary>
    public bool IsAfterAppStart() =>
        currentGameScreen == GameScreen.MainScreen && PreviousGameScreen == GameScreen.Loading;

    public void SetWaitingSpinner(bool activate, WaitingForType waitingFor)
    {
        WaitingSpinner.Object.SetActive(activate);
        WaitingSpinner.SetWaitingForType(activate, waitingFor);
    }

    public void SetVideoOverlay(bool activate) => VideoColliderOverlay.SetActive(activate);

    public void OpenWebviewer(string url) => WebLinks.Open(url);

    public void SetMainMenuPanel(bool isMainViewActive, bool isScreenExchange)
    {
        isPlayPanelShown = !isMainViewActive;
        InputBlockerObject.SetActive(true);
        OnMainMenuChanged?.Invoke(isMainViewActive, isScreenExchange);
        CancelCalls(nameof(FinishMainScreenAnimation));
        CallLater(nameof(FinishMainScreenAnimation), SlideSeconds);
    }

    protected override void Created()
    {
        Instance = this;
        canvas = Object.GetRequired<Canvas>();
        canvas.TakesInput = false;
    }

    protected override void Enabled()
    {
        NetworkController.OnPrepareToConnectToRoom += HandleOnPrepareToConnectToRoom;
        ServerCommunicationController.OnPlayerRegisteredFailed += HandleOnPlayerRegisteredFailed;
        SkillCardController.OnSkillCardHealthChanged += HandleOnSkillCardHealthChanged;
        GameController.OnCancelGameStarted += HandleOnCancelGameStarted;
        GameController.OnCancelGame += HandleOnCancelGame;
        MainMenuPanel.SetActive(false);
    }

    protected override void Disabled()
    {
        NetworkController.OnPrepareToConnectToRoom -= HandleOnPrepareToConnectToRoom;
        ServerCommunicationController.OnPlayerRegisteredFailed -= HandleOnPlayerRegisteredFailed;
        SkillCardController.OnSkillCardHealthChanged -= HandleOnSkillCardHealthChanged;
        GameController.OnCancelGameStarted -= HandleOnCancelGameStarted;
        GameController.OnCancelGame -= HandleOnCancelGame;
    }

    private void HandleOnSkillCardHealthChanged(ActiveSkillData card)
    {
        if (currentGameScreen == GameScreen.SkillCardMenu)
            PanelSkills.GetRequired<UISkillCardMenu>().PlaySkillRepairFinishAnimation(card);
        // wear that is booked as a match begins or ends must not replace its screens
        else if (PanelOf(currentGameScreen) is not null)
            OpenScreen(GameScreen.SkillCardMenu, card);
    }

    private void FinishMainScreenAnimation() => InputBlockerObject.SetActive(false);

    private void HandleOnPlayerRegisteredFailed(bool isBackendServerOnline) =>
        SetWaitingSpinner(false, WaitingForType.None);
}
