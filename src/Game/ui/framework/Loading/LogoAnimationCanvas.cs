namespace Marchwyn.UI;

/// <summary>
/// The way into the game and into each match: the logo, the loading bar and the overlay between the menus and the
/// battle. Its three signals tell the whole game that a match begins.
/// </summary>
public sealed partial class LogoAnimationCanvas : Component
{
    private const string AppearTrigger = "StartLogoAppear";
    private const string IdleTrigger = "StartIdle";
    private const string TutorialTrigger = "StartTutorialLogo";
    private const string TutorialLogo = "Logo/Shield_Bone";
    private const float TutorialLogoSeconds = 6;

    public delegate void OnLogoAnimationInIdleHandler();

    /// <summary>The way is over; whatever covers the screen gives it free.</summary>
    public static event OnLogoAnimationInIdleHandler? OnLogoAnimationInIdle;

    private SceneObject? gameLogo;
    private string oldTrigger = "";

    public static LogoAnimationCanvas Instance { get; private set; }

    /// <summary>Where the tutorial's logo appears.</summary>
    public SceneObject LogoAnchorTransform { get; set; }

    public SceneObject PublisherLogo { get; set; }
    public Animator Animator { get; set; }

    /// <summary>The bar; all that belongs to it lies with it on one object.</summary>
    public Image LoadingFillBarImage { get; set; }

    public SceneObject BlackScreenObject { get; set; }

    /// <summary>Says in the bar's place that there is no connection.</summary>
    public Text NoInternetText { get; set; }

    private SceneObject LoadingBar => LoadingFillBarImage.Object.Parent!; // the bar lies in its group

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

    /// <summary>Covers the screen, on the way into a match or out of it.</summary>
    public void ShowBlackScreen(bool isLeaveGame)
    {
        BlackScreenObject.SetActive(true);
        BlackScreenObject.Need<UIBlackScreen>().Init(isLeaveGame);
    }

    public void ShowBlackScreen() => ShowBlackScreen(true);

    public void StartShowGameStart() => ShowBlackScreen(false);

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
        if (TutorialController.Instance.CurrentTutorialStep > 0)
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
