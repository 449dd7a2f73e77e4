namespace Marchwyn.UI;

/// <summary>The result screen after a match. Leaving it books the match's league points.</summary>
public sealed class UIMatchResultScreen : Component, IBackHandler
{
    private GameScreen currentGameScreen;

    public SceneObject PanelLiveMissionResult { get; set; }
    public UIObjectMoveInOutTween MoveTweenTitle { get; set; }
    public UIObjectMoveInOutTween MoveTweenContinueButton { get; set; }
    public SceneObject SkipButtonObject { get; set; }

    public bool IsMatchResultFlow { get; private set; }

    public void Init(GameScreen gameScreen, bool matchResultFlow)
    {
        IsMatchResultFlow = matchResultFlow;
        MainUIController.Instance.CurrentGameScreen = currentGameScreen = gameScreen;
        bool showsMissions = gameScreen == GameScreen.MatchResultLiveMission;
        PanelLiveMissionResult.SetActive(showsMissions);
        if (showsMissions)
            MoveTweenTitle.MoveIn(true);
        SkipButtonObject.SetActive(false);
    }

    public void ActionOnContinue()
    {
        if (currentGameScreen != GameScreen.MatchResultLiveMission)
            return;
        // the panel outlives the screen change by a frame, and may be pressed again
        currentGameScreen = GameScreen.MainScreen;
        GameController.Instance.BookLeaguePoints();
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
    }

    /// <summary>There is nothing to skip: the player can continue while the animations play.</summary>
    public void ActionOnSkipAnimation() { }

    public void GoBack()
    {
        // a press during the way out of the match must not skip what nobody has seen yet
        if (!LogoAnimationCanvas.Instance.IsCovering)
            ActionOnContinue();
    }

    protected override void Enabled()
    {
        UIMatchResultSkillsProgress.OnMatchResultSkillAnimationComplete += ShowContinueButton;
        UIMatchResultLeagueProgressEntry.OnGameToLeaguePointsAnimationFinished += ShowContinueButton;
    }

    protected override void Disabled()
    {
        UIMatchResultSkillsProgress.OnMatchResultSkillAnimationComplete -= ShowContinueButton;
        UIMatchResultLeagueProgressEntry.OnGameToLeaguePointsAnimationFinished -= ShowContinueButton;
    }

    private void ShowContinueButton() => MoveTweenContinueButton.MoveIn(true);
}
