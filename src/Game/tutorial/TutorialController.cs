namespace Marchwyn.Tutorial;

/// <summary>Leads a new player step by step through the first battles and the menus.</summary>
public sealed partial class TutorialController : Component
{
    public delegate void OnCurrentTutorialStepChangedHandler(int step);

    public static event OnCurrentTutorialStepChangedHandler? OnCurrentTutorialStepChanged;

    private const string StepKey = "TutorialStep";
    private const int FirstStepAfterTutorial = 8;
    private const int LastStep = 10;

    public static TutorialController Instance { get; private set; }

    /// <summary>0 to 10; below 8 the player is in the tutorial.</summary>
    public int CurrentTutorialStep
    {
        get => Preferences.GetInt(StepKey, LastStep);
        set
        {
            if (value == CurrentTutorialStep)
                return;
            Preferences.Set(StepKey, value);
            OnCurrentTutorialStepChanged?.Invoke(value);
        }
    }

    public bool IsInTutorial => CurrentTutorialStep < FirstStepAfterTutorial;

    /// <summary>The dialog that was opened or closed last.</summary>
    public int CurrentDialogIndex { get; set; }

    public bool HasStartedMissionTutorial { get; set; }

    public bool IsMissionTutorialActive() => HasStartedMissionTutorial && CurrentTutorialStep == FirstStepAfterTutorial;

    public bool CanStartHeroTutorial() => false;

    public void StartTutorial()
    {
    }

    public void TrackTutorialStepStarted(int step, string description)
    {
    }

    public void TrackTutorialStepEnded(int step, string description, string uiLocation)
    {
    }

    protected override void Created() => Instance = this;
}
