/*
 * Turns loading events into a percentage text, a bar and a ship's position. UIBlackScreen calls
 * Init, which judges from the current and previous screen whether a match is being entered or
 * left. If so, it shows the text and sets a latch that keeps later calls from starting over. The
 * event handlers then set progress to a rough value for each step, and Frame moves the bar towards
 * it.
 */
namespace Marchwyn.UI;

/// <summary>
/// Shows the loading progress; each step sets an approximate percentage, to which the bar fills and the ship sails.
/// </summary>
public sealed class UILoadingText : Component
{
    /// <summary>
    /// Limits the speed of the bar in fills per second: from empty to full takes at least a third
    /// of a second.
    /// </summary>
    private const float FillPerSecond = 3;

    /// <summary>
    /// Set by Init once a match is being entered or left, and cleared only when the component is
    /// enabled again.
    /// </summary>
    private bool isBattleMainScreenTransitionActive;
    /// <summary>
    /// The bar's target from 0 to 1, which Frame reads; the text shows its percentage at once,
    /// ahead of the bar.
    /// </summary>
    private float progress;

    public SceneObject LoadingTitleObject { get; set; }
    public Text LoadingText { get; set; }

    /// <summary>The bar's fill.</summary>
    public Image? Bar { get; set; }
    public Rect? Ship { get; set; }

    /// <summary>Shows the percentage only when a match is entered or left.</summary>
    public void Init(bool isLeaveGame, bool isChangeToBattleScreen)
    {
        // Several screen changes can occur during one transition; without this return, each would
        // put the text and the bar back to zero.
        if (isBattleMainScreenTransitionActive)
            return;
        var (current, previous) = (
            MainUIController.Instance.CurrentGameScreen,
            MainUIController.Instance.PreviousGameScreen
        );
        // Loading counts when it follows the main screen, or any screen during the mission
        // tutorial; Battle counts only straight after Loading. So Shop to Loading outside that
        // tutorial shows no percentage.
        bool isEnteringMatch =
            current == GameScreen.Loading
                ? previous == GameScreen.MainScreen
                    || TutorialController.Instance.CurrentTutorialStep == TutorialSteps.MissionTutorial
                : current == GameScreen.Battle && previous == GameScreen.Loading;
        isBattleMainScreenTransitionActive = isLeaveGame || isEnteringMatch;
        ShowProgress(isBattleMainScreenTransitionActive);
        LoadingText.Value = "0 %";
        LoadingTitleObject.SetActive(!isChangeToBattleScreen);
    }

    public void SetLoadingText(int minValue, int maxValue)
    {
        // A draw of 25 gives the text "25 %" and a target of 0.25; the float divisor matters,
        // because 25 / 100 in integers would be 0.
        int percent = RandomNumbers.Shared.Range(minValue, maxValue);
        LoadingText.Value = $"{percent} %";
        progress = percent / 100f;
    }

    protected override void Enabled()
    {
        isBattleMainScreenTransitionActive = false;
        ShowProgress(false);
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

    protected override void Frame()
    {
        if (Bar is null)
            return;
        // The fill rises gradually but is capped by progress, so it drops at once when a step sets
        // a lower target. At a fill of 0.25, a bar 400 wide puts the ship at X = -100, and a
        // half-full bar puts it at 0.
        Bar.Fill = Math.Min(Bar.Fill + FillPerSecond * Time.Delta, progress);
        // without the bar it lies in the middle
        Ship?.At = Ship.At with { X = Bar.Object.IsActive ? (Bar.Fill - 0.5f) * Bar.Rect.Width : 0 };
    }

    private void ShowProgress(bool isShown)
    {
        LoadingText.Object.SetActive(isShown);
        progress = 0;
        Bar?.Fill = 0;
    }

    // entering a match
    private void HandleOnGameUILoaded() => SetLoadingText(22, 28);

    private void HandleOnArenaAssetsLoaded() => SetLoadingText(48, 58);

    private void HandleOnConnectedToNetwork() => SetLoadingText(64, 72);

    private void HandleOnMatchCountdownTimerInitialized() => SetLoadingText(85, 92);

    /// <summary>
    /// Blanks the text and lets the bar run full, but leaves the latch set, so an Init on the
    /// following change to Battle returns early.
    /// </summary>
    private void HandleOnMatchCountdownStarted()
    {
        LoadingText.Value = "";
        progress = 1;
        LoadingTitleObject.SetActive(false);
    }

    // leaving a match
    private void HandleOnCancelGame(bool forceCancel, bool skipWaitingTime) => SetLoadingText(53, 65);

    private void HandleOnEmptySceneLoaded() => SetLoadingText(20, 38);

    private void HandleOnCancelGameCompleted() => SetLoadingText(86, 94);
}
