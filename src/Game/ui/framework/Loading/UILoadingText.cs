namespace Marchwyn.UI;

/// <summary>Says how far the way into a match has come. Nobody can know that, so each step reached is worth about so much.</summary>
public sealed class UILoadingText : Component
{
    private bool isBattleMainScreenTransitionActive;

    public SceneObject LoadingTitleObject { get; set; }
    public Text LoadingText { get; set; }

    /// <summary>Decides whether this way is long enough to be counted.</summary>
    public void Init(bool isLeaveGame, bool isChangeToBattleScreen)
    {
        if (isBattleMainScreenTransitionActive)
            return;
        var (current, previous) = (
            MainUIController.Instance.CurrentGameScreen,
            MainUIController.Instance.PreviousGameScreen
        );
        bool isOnTheWay =
            current == GameScreen.Loading
                ? previous == GameScreen.MainScreen
                    || TutorialController.Instance.CurrentTutorialStep == TutorialSteps.MissionTutorial
                : current == GameScreen.Battle && previous == GameScreen.Loading;
        isBattleMainScreenTransitionActive = isLeaveGame || isOnTheWay;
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

    // into a match
    private void HandleOnGameUILoaded() => SetLoadingText(22, 28);

    private void HandleOnArenaAssetsLoaded() => SetLoadingText(48, 58);

    private void HandleOnConnectedToNetwork() => SetLoadingText(64, 72);

    private void HandleOnMatchCountdownTimerInitialized() => SetLoadingText(85, 92);

    private void HandleOnMatchCountdownStarted()
    {
        LoadingText.Value = "";
        LoadingTitleObject.SetActive(false);
    }

    // out of it
    private void HandleOnCancelGame(bool forceCancel, bool skipWaitingTime) => SetLoadingText(53, 65);

    private void HandleOnEmptySceneLoaded() => SetLoadingText(20, 38);

    private void HandleOnCancelGameCompleted() => SetLoadingText(86, 94);
}
