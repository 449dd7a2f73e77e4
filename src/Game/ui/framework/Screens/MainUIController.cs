namespace Marchwyn.UI;

/// <summary>Shows one screen of the menus at a time. Everybody who wants another one asks here.</summary>
public sealed partial class MainUIController : Component
{
    public delegate void OnGameScreenChangedHandler(GameScreen gameScreen);

    public static event OnGameScreenChangedHandler? OnGameScreenChanged;

    public delegate void OnMainMenuChangedHandler(bool isMainViewActive, bool isScreenExchange);

    /// <summary>On the main screen, the main view and the one beside it have changed places.</summary>
    public static event OnMainMenuChangedHandler? OnMainMenuChanged;

    private const float SlideSeconds = 1;
    private const string EscapeKey = "Escape";

    private Canvas canvas;
    private GameScreen currentGameScreen;
    private bool isEscapeDown;

    public static MainUIController Instance { get; private set; }

    /// <summary>What lies behind all screens; it fades for the battle.</summary>
    public CanvasGroup Background { get; set; }

    /// <summary>Carries all screens that stay loaded.</summary>
    public SceneObject MainMenuPanel { get; set; }

    // where screens from scenes of their own hang: among the others, or above them all
    public SceneObject ScreenParentTransform { get; set; }
    public SceneObject FullScreenParentTransform { get; set; }

    public WaitingSpinner WaitingSpinner { get; set; }

    /// <summary>Keeps taps away from the menus while a film runs.</summary>
    public SceneObject VideoColliderOverlay { get; set; }

    /// <summary>The same while parts of the main screen slide.</summary>
    public SceneObject InputBlockerObject { get; set; }

    /// <summary>Whether the player is still to be asked about a worn card.</summary>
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

    /// <summary>This is the first screen that the player sees.</summary>
    public bool IsAfterAppStart() =>
        currentGameScreen == GameScreen.MainScreen && PreviousGameScreen == GameScreen.Loading;

    public void SetWaitingSpinner(bool activate, WaitingForType waitingFor)
    {
        WaitingSpinner.Object.SetActive(activate);
        WaitingSpinner.SetWaitingForType(activate, waitingFor);
    }

    public void SetVideoOverlay(bool activate) => VideoColliderOverlay.SetActive(activate);

    public void SetMainMenuPanel(bool isMainViewActive, bool isScreenExchange)
    {
        InputBlockerObject.SetActive(true);
        OnMainMenuChanged?.Invoke(isMainViewActive, isScreenExchange);
        CancelCalls(nameof(FinishMainScreenAnimation));
        CallLater(nameof(FinishMainScreenAnimation), SlideSeconds);
    }

    protected override void Created()
    {
        Instance = this;
        canvas = Object.Need<Canvas>();
        canvas.TakesInput = false;
    }

    protected override void Enabled()
    {
        NetworkController.OnPrepareToConnectToRoom += HandleOnPrepareToConnectToRoom;
        ServerCommunicationController.OnPlayerRegisteredFailed += HandleOnPlayerRegisteredFailed;
        GameController.OnCancelGame += HandleOnCancelGame;
        MainMenuPanel.SetActive(false);
    }

    protected override void Disabled()
    {
        NetworkController.OnPrepareToConnectToRoom -= HandleOnPrepareToConnectToRoom;
        ServerCommunicationController.OnPlayerRegisteredFailed -= HandleOnPlayerRegisteredFailed;
        GameController.OnCancelGame -= HandleOnCancelGame;
    }

    protected override void Frame()
    {
        var input = World.Current.Input;
        bool wasDown = isEscapeDown;
        isEscapeDown = input.IsKeyDown(EscapeKey) || input.WasKeyPressed(EscapeKey);
        if (wasDown && !isEscapeDown && MayLeaveGame())
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.ExitGame);
    }

    private bool MayLeaveGame()
    {
        var tutorial = TutorialController.Instance;
        return currentGameScreen == GameScreen.MainScreen
            && !UIFeedbackController.Instance.IsAnyFeedbackScreenOpen()
            && !tutorial.IsInTutorial
            && !tutorial.IsMissionTutorialActive()
            && !tutorial.IsLeagueTutorialActive();
    }

    private void FinishMainScreenAnimation() => InputBlockerObject.SetActive(false);

    private void HandleOnPlayerRegisteredFailed(bool isBackendServerOnline) =>
        SetWaitingSpinner(false, WaitingForType.None);
}
