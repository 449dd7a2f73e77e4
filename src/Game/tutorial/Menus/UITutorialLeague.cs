namespace Marchwyn.Tutorial;

/// <summary>Starts the league tutorial on the main screen, and clears the view for the tour of the islands.</summary>
public sealed class UITutorialLeague : MenuOverlay
{
    private const float StartDelaySeconds = 0.7f;
    private const float FadeSeconds = 0.4f;

    public SceneObject TapBlocker { get; set; }

    /// <summary>What covers the map.</summary>
    public CanvasGroup MainScreen { get; set; }

    protected override void Enabled()
    {
        TapBlocker.SetActive(Tutorial.IsLeagueTutorialActive());
        if (!Tutorial.IsLeagueTutorialActive())
            return;
        base.Enabled();
        if (Tutorial.CurrentDialogIndex is not (>= TutorialDialogs.LeagueBegins and <= TutorialDialogs.OpenLeague))
            StartRoutine(StartWhenFree());
    }

    protected override void Disabled()
    {
        base.Disabled();
        Tweens.Stop(MainScreen);
        MainScreen.Alpha = 1;
    }

    protected override void HandleOnTutorialDialogClosed(int dialogIndex) =>
        MainScreen.FadeTo(dialogIndex == TutorialDialogs.IslandTour ? 0 : 1, FadeSeconds);

    // a level-up, a gift or the hero tutorial comes first
    private static IEnumerator<Wait> StartWhenFree()
    {
        yield return Wait.Seconds(StartDelaySeconds);
        yield return Wait.Until(LeagueDataController.AreMenusFree);
        Tutorial.StartLeagueTutorial();
    }
}
