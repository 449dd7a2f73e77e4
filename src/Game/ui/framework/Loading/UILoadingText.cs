namespace Marchwyn.UI;

/// <summary>Shows the loading progress; each step sets an approximate percentage.</summary>
public sealed class UILoadingText : Component
{
    private bool isBattleMainScreenTransitionActive;

    public SceneObject LoadingTitleObject { get; set; }
    public Text LoadingText { get; set; }

    /// <summary>Shows the percentage only when a match is entered or left.</summary>
    public void Init(bool isLeaveGame, bool isChangeToBattleScreen)
    {
        if (isBattleMainScreenTransitionActive)
            return;
        var (current, previous) = (
            MainUIController.Instance.CurrentGameScreen,
            MainUIController.Instance.PreviousGameScreen
        );
        bool isEnteringMatch =
            current == GameScreen.Loading
                ? previous == GameScreen.MainScreen
                    || TutorialController.Instance.CurrentTutorialStep == TutorialSteps.MissionTutorial
                : current == GameScreen.Battle && previous == GameScreen.Loading;
        isBattleMainScreenTransitionActive = isLeaveGame || isEnteringMatch;
        LoadingText.Object.SetActive(isBattleMainScreenTransitionActive);
        LoadingText.Value = "0 %";
        LoadingTitleObject.SetActive(!isChangeToBattleScreen);
    }

    public void SetLoadingText(int minValue, int maxValue) =>
        LoadingText.Value = $"{RandomNumbers.Shared.Range(minValue, maxValue)} %";

    protected override void Enabled()
    {
        isBattleMainScreenTransitionActive = false;
        LoadingText.Object.SetActive(false);
        GUIController.OnGameUILoaded += HandleOnGameUILoaded;
        NetworkController.OnArenaAssetsLoaded += HandleOnArenaAssetsLoaded;
        NetworkController.OnConnectedToNetwork += HandleOnConnectedToNetwork;
        LogoAnimationCanvas.OnMatchCountdownTimerInitialized += HandleOnMatchCountdownTimerInitialized;
        LogoAnimationCanvas.OnMatchCountdownStarted += HandleOnMatchCountdownStarted;
        NetworkController.OnEmptySceneLoaded += HandleOnEmptySceneLoaded;
        GameController.OnCancelGame += HandleOnCancelGame;
        GameController.OnCancelGameCompleted += HandleOnCancelGameCompleted;
    }

    protected override void Disabled()
    {
        GUIController.OnGameUILoaded -= HandleOnGameUILoaded;
        NetworkController.OnArenaAssetsLoaded -= HandleOnArenaAssetsLoaded;
        NetworkController.OnConnectedToNetwork -= HandleOnConnectedToNetwork;
        LogoAnimationCanvas.OnMatchCountdownTimerInitialized -= HandleOnMatchCountdownTimerInitialized;
        LogoAnimationCanvas.OnMatchCountdownStarted -= HandleOnMatchCountdownStarted;
        NetworkController.OnEmptySceneLoaded -= HandleOnEmptySceneLoaded;
        GameController.OnCancelGame -= HandleOnCancelGame;
        GameController.OnCancelGameCompleted -= HandleOnCancelGameCompleted;
    }

    // entering a match
    private void HandleOnGameUILoaded() => SetLoadingText(22, 28);

    private void HandleOnArenaAssetsLoaded() => SetLoadingText(48, 58);

    private void HandleOnConnectedToNetwork() => SetLoadingText(64, 72);

    private void HandleOnMatchCountdownTimerInitialized() => SetLoadingText(85, 92);

    private void HandleOnMatchCountdownStarted()
    {
        LoadingText.Value = "";
        LoadingTitleObject.SetActive(false);
    }

    // leaving a match
    private void HandleOnCancelGame(bool forceCancel, bool skipWaitingTime) => SetLoadingText(53, 65);

    private void HandleOnEmptySceneLoaded() => SetLoadingText(20, 38);

    private void HandleOnCancelGameCompleted() => SetLoadingText(86, 94);
}
