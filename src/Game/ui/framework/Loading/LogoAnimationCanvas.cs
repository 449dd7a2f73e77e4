namespace Marchwyn.UI;

/// <summary>
/// The loading canvas: logo, loading bar and the transition between menus and battle. Its three countdown events
/// announce a match to the whole game.
/// </summary>
public sealed partial class LogoAnimationCanvas : Component
{
    private const string AppearTrigger = "StartLogoAppear";
    private const string IdleTrigger = "StartIdle";
    private const string TutorialTrigger = "StartTutorialLogo";
    private const string TutorialLogo = "Logo/Shield_Bone";
    private const float TutorialLogoSeconds = 6;

    public delegate void OnLogoAnimationInIdleHandler();

    /// <summary>Loading has ended; the transition screen fades out.</summary>
    public static event OnLogoAnimationInIdleHandler? OnLogoAnimationInIdle;

    private SceneObject? gameLogo;
    private string oldTrigger = "";

    public static LogoAnimationCanvas Instance { get; private set; }

    /// <summary>Where the tutorial's logo appears.</summary>
    public SceneObject LogoAnchorTransform { get; set; }

    public SceneObject PublisherLogo { get; set; }
    public Animator Animator { get; set; }

    /// <summary>The loading bar's fill; its parent holds the whole bar.</summary>
    public Image LoadingFillBarImage { get; set; }

    public SceneObject BlackScreenObject { get; set; }

    /// <summary>Shown instead of the bar when there is no connection.</summary>
    public Text NoInternetText { get; set; }

    /// <summary>The loading screen or the overlay still hides what opens behind it.</summary>
    public bool IsCovering =>
        Animator.Object.GetRequired<CanvasGroup>().Alpha > 0
        || BlackScreenObject.GetRequired<UIBlackScreen>().Image.Object.IsActive;

    /// <summary>It hides less and less.</summary>
    public bool IsFading => Object.IsActive && oldTrigger == IdleTrigger && IsCovering;

    private SceneObject LoadingBar => LoadingFillBarImage.Object.Parent!; // the fill is a child of the bar's group

    public void StartNewAnimation(string animationTrigger)
    {
        if (animationTrigger == oldTrigger)
            return;
        DebugController.Log("### SetAnimatorTrigger - animationTrigger: " + animationTrigger);
        Animator.ResetTrigger(oldTrigger);
        Animator.SetTrigger(animationTrigger);
        oldTrigger = animationTrigger;
    }

    public void GoToIdle()
    {
        StartNewAnimation(IdleTrigger);
        OnLogoAnimationInIdle?.Invoke();
    }

    public void GoToIdleAfterTutorialSceneLoaded() => GoToIdle();

    public void GoToIdleAndInitPlayerAfterCountdown() => StartNewAnimation(IdleTrigger);

    public void HideClouds() => StartNewAnimation(IdleTrigger);

    /// <summary>Shows the transition screen for entering or leaving a match.</summary>
    public void ShowBlackScreen(bool isLeaveGame)
    {
        BlackScreenObject.SetActive(true);
        BlackScreenObject.GetRequired<UIBlackScreen>().Init(isLeaveGame);
    }

    [PublicAPI]
    public void ShowBlackScreen() => ShowBlackScreen(true);

    [PublicAPI]
    public void StartShowGameStart() => ShowBlackScreen(false);

    [PublicAPI]
    public void SetInternetConnectionState(bool isConnectedToInternet)
    {
        NoInternetText.Object.SetActive(!isConnectedToInternet);
        LoadingBar.SetActive(isConnectedToInternet);
    }

    public void ShowTutorialLogo()
    {
        PublisherLogo.SetActive(false);
        LoadingBar.SetActive(false);
        if (Templates.Find(TutorialLogo) is not { } template)
            return;
        gameLogo = template.Create(parent: LogoAnchorTransform);
        gameLogo.SetActive(true);
        StartNewAnimation(TutorialTrigger);
        CallLater(nameof(UnloadLogo), TutorialLogoSeconds);
    }

    public void UnloadLogo()
    {
        gameLogo?.Destroy();
        gameLogo = null;
    }

    protected override void Created()
    {
        Instance = this;
        LoadingFillBarImage.Fill = 0;
    }

    protected override void Enabled()
    {
        NetworkController.OnPrepareToConnectToRoom += HandleOnPrepareToConnectToRoom;
        GameController.OnCancelGameStarted += HandleOnCancelGameStarted;
        GameController.OnCancelGameCompleted += GoToIdle;
        SaveController.OnSaveGameLoaded += HandleOnSaveGameLoaded;
        GUIController.OnGameUILoaded += HandleOnGameUILoaded;
    }

    protected override void Disabled()
    {
        NetworkController.OnPrepareToConnectToRoom -= HandleOnPrepareToConnectToRoom;
        GameController.OnCancelGameStarted -= HandleOnCancelGameStarted;
        GameController.OnCancelGameCompleted -= GoToIdle;
        SaveController.OnSaveGameLoaded -= HandleOnSaveGameLoaded;
        GUIController.OnGameUILoaded -= HandleOnGameUILoaded;
    }

    // the animator takes triggers only once it runs
    protected override void Started() => StartNewAnimation(AppearTrigger);

    private void HandleOnPrepareToConnectToRoom()
    {
        StopCountdowns();
        ShowBlackScreen(false);
    }

    private void HandleOnCancelGameStarted()
    {
        StopCountdowns();
        ShowBlackScreen(true);
    }

    private void HandleOnSaveGameLoaded()
    {
        if (TutorialController.Instance.CurrentTutorialStep > TutorialSteps.IntroMatch)
            StartNewAnimation(IdleTrigger);
    }

    private void HandleOnGameUILoaded()
    {
        if (!TutorialController.Instance.IsInTutorial)
            return;
        LoadingBar.SetActive(false);
        GoToIdle();
    }
}
