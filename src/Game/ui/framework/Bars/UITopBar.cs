/*
 * Adapts the top bar to the current screen, once when it is enabled and then at each screen
 * change. On the match result and chest screens it takes no input and shows neither the settings
 * nor the statistics button.
 */
namespace Marchwyn.UI;

/// <summary>Makes the top bar ignore input, and hides its buttons, on full-height screens.</summary>
public sealed class UITopBar : Component
{
    public CanvasGroup CanvasGroup { get; set; }
    public SceneObject GoSettingsBtn { get; set; }
    public SceneObject GoStatisticsBtn { get; set; }

    protected override void Enabled()
    {
        HandleOnGameScreenChanged(MainUIController.Instance.CurrentGameScreen);
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
    }

    protected override void Disabled() => MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        bool isFullHeightScreen =
            gameScreen is GameScreen.MatchResult or GameScreen.MatchResultLiveMission or GameScreen.OpenChest;
        CanvasGroup.TakesInput = !isFullHeightScreen;
        // During the tutorial, other screens leave the settings button as it is, so one that is
        // hidden stays hidden; a full-height screen hides it in any case.
        if (isFullHeightScreen || !TutorialController.Instance.IsInTutorial)
            GoSettingsBtn.SetActive(!isFullHeightScreen);
        // The button's own flag is copied, which does not depend on whether its parents are
        // active.
        GoStatisticsBtn.SetActive(GoSettingsBtn.IsSelfActive);
    }
}
