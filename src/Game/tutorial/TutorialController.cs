namespace Marchwyn.Tutorial;

/// <summary>Guides a new player through the first battles and the menus.</summary>
public sealed class TutorialController : Component
{
    public delegate void OnCurrentTutorialStepChangedHandler(int step);

    public static event OnCurrentTutorialStepChangedHandler? OnCurrentTutorialStepChanged;

    private const string StepKey = "TutorialStep";

    public static TutorialController Instance { get; private set; }

    /// <summary>One of <see cref="TutorialSteps"/>.</summary>
    public int CurrentTutorialStep
    {
        get => Preferences.GetInt(StepKey, TutorialSteps.Finished);
        set
        {
            if (value == CurrentTutorialStep)
                return;
            Preferences.Set(StepKey, value);
            OnCurrentTutorialStepChanged?.Invoke(value);
        }
    }

    public bool IsInTutorial => CurrentTutorialStep < TutorialSteps.MissionTutorial;

    /// <summary>In the intro match or the first fights.</summary>
    public bool IsInScriptedMatch => CurrentTutorialStep is TutorialSteps.IntroMatch or TutorialSteps.FirstFights;

    /// <summary>In the tutorial, or in the match that explains the missions.</summary>
    public bool IsInTutorialMatch => IsInTutorial || IsMissionTutorialActive();

    /// <summary>The dialog that was opened or closed last.</summary>
    public int CurrentDialogIndex { get; set; }

    /// <summary>What the hint panel shows when it opens.</summary>
    public Enums.HintType CurrentHint { get; set; }

    public bool HasStartedMissionTutorial { get; set; }

    public bool IsWaitingForMissionTutorialMatchStart { get; set; }

    /// <summary>The hero tutorial is running.</summary>
    public bool IsPlayingHeroTutorial { get; set; }

    /// <summary>The hero tutorial was completed.</summary>
    public bool HasPlayedHeroTutorial { get; set; } = true;

    public bool IsMissionTutorialActive() =>
        HasStartedMissionTutorial && CurrentTutorialStep == TutorialSteps.MissionTutorial;

    public bool IsLeagueTutorialActive() => CurrentTutorialStep == TutorialSteps.LeagueTutorial;

    public Enums.HintType GetCurrentHint() => CurrentHint;

    public bool CanStartHeroTutorial() => false;

    public void StartShowTutorialDialog(int dialogIndex, Enums.ZurazDialogCharacter character) { }

    public void StartTutorial() { }

    public void StartMenuTutorial(bool afterGameStart) { }

    /// <summary>Opens a tutorial dialog once the dialog box is loaded.</summary>
    public IEnumerator<Wait> LoadZurazDialogAndStartHeroTutorial(int dialogIndex, Enums.ZurazDialogCharacter character)
    {
        yield break;
    }

    /// <summary>Starts the match of the mission tutorial.</summary>
    public void StartMissionTutorial() => NetworkController.Instance.StartBattle("");

    /// <summary>Creates the opponents of the scripted intro match.</summary>
    public IEnumerator<Wait> CreateIntroBots()
    {
        yield break;
    }

    public void ShowTutorialDialog(
        int dialogIndex,
        Enums.ZurazDialogCharacter character,
        Enums.ZurazDialogTrigger trigger
    ) => StartShowTutorialDialog(dialogIndex, character);

    public void StartQuestTutorial() { }

    public IEnumerator<Wait> ShowZurazDialog(
        int dialogIndex,
        Enums.ZurazDialogCharacter character,
        Enums.ZurazDialogTrigger trigger
    )
    {
        yield break;
    }

    public void TrackTutorialStepStarted(int step, string description) { }

    public void TrackTutorialStepEnded(int step, string description, string uiLocation) { }

    protected override void Created() => Instance = this;
}
