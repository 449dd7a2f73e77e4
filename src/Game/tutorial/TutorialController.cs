namespace Marchwyn.Tutorial;

/// <summary>Leads a new player step by step through the first battles and the menus.</summary>
public sealed partial class TutorialController : Component
{
    public delegate void OnCurrentTutorialStepChangedHandler(int step);

    public static event OnCurrentTutorialStepChangedHandler? OnCurrentTutorialStepChanged;

    public static TutorialController Instance { get; private set; }

    private const string StepKey = "TutorialStep";
    private const int LastStep = 10;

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

    public bool IsInTutorial => CurrentTutorialStep < 8;

    protected override void Created() => Instance = this;
}
