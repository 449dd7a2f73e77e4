/*
 * Init records which result screen is shown and starts the title and button tweens;
 * ActionOnContinue later uses that record to decide whether it acts. Init must therefore run
 * before the continue button is used.
 */
namespace Marchwyn.UI;

/// <summary>The result screen after a match.</summary>
public sealed class UIMatchResultScreen : Component
{
    private GameScreen currentGameScreen;

    public SceneObject PanelLiveMissionResult { get; set; }
    public UIObjectMoveInOutTween MoveTweenTitle { get; set; }
    public UIObjectMoveInOutTween MoveTweenContinueButton { get; set; }

    public void Init(GameScreen gameScreen, bool matchResultFlow)
    {
        MainUIController.Instance.CurrentGameScreen = gameScreen;
        currentGameScreen = gameScreen;
        PanelLiveMissionResult.SetActive(gameScreen == GameScreen.MatchResultLiveMission);
        MoveTweenTitle.MoveIn(true);
        MoveTweenContinueButton.MoveIn(false);
    }

    public void ActionOnContinue()
    {
        // Only the live mission result is handled here; for other screens the tap has no effect.
        if (currentGameScreen != GameScreen.MatchResultLiveMission)
            return;
        GameController.Instance.BookLeaguePoints();
        NetworkController.Instance.IsMatchAgainstFriends = false;
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        // Opened after the main screen, and only if the match brought a level-up and the new level
        // unlocks something.
        if (GameController.Instance.HasLevelUp && SkillCardController.Instance.HasUnlocksForLevel(Level.PlayerLevel))
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.LevelUpUnlock);
    }
}
