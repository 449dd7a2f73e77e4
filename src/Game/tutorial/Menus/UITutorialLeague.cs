namespace Marchwyn.Tutorial;

/// <summary>Starts the league tutorial on the main screen, and brings the tiles back after the tour.</summary>
public sealed class UITutorialLeague : MenuOverlay
{
    private const float StartDelaySeconds = 0.7f;

    public SceneObject TapBlocker { get; set; }

    protected override void Enabled()
    {
        TapBlocker.SetActive(Tutorial.IsLeagueTutorialActive());
        if (!Tutorial.IsLeagueTutorialActive())
            return;
        base.Enabled();
        if (Tutorial.CurrentDialogIndex is not (>= TutorialDialogs.LeagueBegins and <= TutorialDialogs.OpenLeague))
            StartRoutine(StartWhenFree());
    }

    protected override void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        // the tiles have slid out for the tour
        if (dialogIndex == TutorialDialogs.OpenLeague)
            MainUIController.Instance.SetMainMenuPanel(isMainViewActive: true, isScreenExchange: false);
    }

    // a level-up, a gift or the hero tutorial comes first
    private static IEnumerator<Wait> StartWhenFree()
    {
        yield return Wait.Seconds(StartDelaySeconds);
        yield return Wait.Until(LeagueDataController.AreMenusFree);
        Tutorial.StartLeagueTutorial();
    }
}
