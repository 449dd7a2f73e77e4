namespace Marchwyn.UI;

/// <summary>Says why nothing can be saved, for as long as that lasts. Menus and matches are free in different places.</summary>
public sealed class UISaveProblem : Component
{
    private SaveProblem shown;

    /// <summary>The player may not know that this run has no profile. The host sets it.</summary>
    public static bool HasNoProfile { get; set; }

    public SceneObject Plate { get; set; }
    public Text Label { get; set; }
    public bool IsForMatch { get; set; }

    protected override void Frame()
    {
        bool isMatch =
            MainUIController.Instance.CurrentGameScreen
            is GameScreen.Battle
                or GameScreen.MatchResult
                or GameScreen.MatchResultLiveMission;
        var problem =
            isMatch != IsForMatch ? SaveProblem.None
            : HasNoProfile ? SaveProblem.NoProfile
            : Preferences.Problem;
        if (problem == shown)
            return;
        shown = problem;
        Plate.SetActive(problem != SaveProblem.None);
        if (problem != SaveProblem.None)
            Label.Term = $"SaveProblem.{problem}";
    }
}
