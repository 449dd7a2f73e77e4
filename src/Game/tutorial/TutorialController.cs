namespace Marchwyn.Tutorial;

/// <summary>Guides a new player through the first battles and the menus. This part keeps his progress.</summary>
public sealed partial class TutorialController : Component
{
    private const string StepKey = "TutorialStep";
    private const string HeroTutorialKey = "HasPlayedHeroTutorial";
    private const string MissionTutorialKey = "HasStartedMissionTutorial";
    private const int NotRead = -1;

    public delegate void OnCurrentTutorialStepChangedHandler(int step);

    public static event OnCurrentTutorialStepChangedHandler? OnCurrentTutorialStepChanged;

    private int currentTutorialStep = NotRead;

    public static TutorialController Instance { get; private set; }

    /// <summary>One of <see cref="TutorialSteps"/>.</summary>
    public int CurrentTutorialStep
    {
        get
        {
            if (currentTutorialStep == NotRead)
                currentTutorialStep = Preferences.GetInt(StepKey);
            return currentTutorialStep;
        }
        set
        {
            if (value == CurrentTutorialStep)
                return;
            currentTutorialStep = value;
            Preferences.Set(StepKey, value);
            SaveController.RequestSave();
            SafeCall.Raise(this, OnCurrentTutorialStepChanged, handler => handler(value));
        }
    }

    /// <summary>The hero tutorial was completed.</summary>
    public bool HasPlayedHeroTutorial { get; set; }

    /// <summary>The hero tutorial is running.</summary>
    public bool IsPlayingHeroTutorial { get; set; }

    /// <summary>The first real match has been started.</summary>
    public bool HasStartedMissionTutorial { get; set; }

    /// <summary>The tutorial dialog that was closed last.</summary>
    public int CurrentDialogIndex { get; set; }

    /// <summary>What the hint panel shows when it opens.</summary>
    public Enums.HintType CurrentHint { get; set; }

    /// <summary>The menu tutorial is over, and the first real match follows the starter offer.</summary>
    public bool IsWaitingForMissionTutorialMatchStart { get; set; }

    public bool IsInTutorial => CurrentTutorialStep < TutorialSteps.MissionTutorial;

    /// <summary>In the intro match or the first fights.</summary>
    public bool IsInScriptedMatch => CurrentTutorialStep is TutorialSteps.IntroMatch or TutorialSteps.FirstFights;

    /// <summary>In the tutorial, or in the match that explains the missions.</summary>
    public bool IsInTutorialMatch => IsInTutorial || IsMissionTutorialActive();

    /// <summary>
    /// Puts the profile at a step; at the last one the hero tutorial counts as played. For tests and tools, before the
    /// start scene is loaded.
    /// </summary>
    public static void StartAtStep(int step)
    {
        Preferences.Set(StepKey, step);
        Preferences.Set(HeroTutorialKey, step == TutorialSteps.Finished ? 1 : 0);
        Preferences.Set(MissionTutorialKey, step > TutorialSteps.MissionTutorial);
        if (step <= TutorialSteps.MissionTutorial)
            Preferences.Delete(LeagueDataController.LeagueTutorialKey);
    }

    /// <summary>Lets a profile that has not begun the tutorials pass them all; like <see cref="StartAtStep"/>.</summary>
    public static void SkipForNewProfile()
    {
        if (!Preferences.Has(StepKey))
            StartAtStep(TutorialSteps.Finished);
    }

    public bool IsMissionTutorialActive() =>
        HasStartedMissionTutorial && CurrentTutorialStep == TutorialSteps.MissionTutorial;

    public bool IsLeagueTutorialActive() => CurrentTutorialStep == TutorialSteps.LeagueTutorial;

    public bool IsLeagueTutorialFinished() => CurrentTutorialStep == TutorialSteps.Finished;

    public bool CanStartHeroTutorial() =>
        Player.Instance.IsHeroLogicUnlocked() && !HasPlayedHeroTutorial && !IsPlayingHeroTutorial;

    public Enums.HintType GetCurrentHint() => CurrentHint;

    public JSONObject SaveValues()
    {
        var json = new JSONObject();
        Write(StepKey, CurrentTutorialStep);
        Write(HeroTutorialKey, HasPlayedHeroTutorial ? 1 : 0);
        Write(MissionTutorialKey, HasStartedMissionTutorial);
        return json;

        void Write(string key, JSONObject value)
        {
            json[key] = value;
            Preferences.Set(key, value);
        }
    }

    public void LoadValues(JSONObject? jsonTut)
    {
        if (jsonTut is null)
        {
            ReadPreferences();
            // a refresh or a rollback goes on where the player is
            if (SaveController.Instance.SavegameLoaded)
                return;
        }
        else
        {
            CurrentTutorialStep = jsonTut.GetInt(StepKey);
            HasPlayedHeroTutorial = jsonTut.GetInt(HeroTutorialKey) == 1;
            HasStartedMissionTutorial = jsonTut.GetBool(MissionTutorialKey, HasStartedMissionTutorial);
        }

        // the arena can only be played from its beginning
        if (CurrentTutorialStep <= TutorialSteps.FirstFights)
            CurrentTutorialStep = TutorialSteps.IntroMatch;
        // no screen belongs to these, but an older version could put a profile there
        else if (CurrentTutorialStep is TutorialSteps.FirstRegularMatch or TutorialSteps.TopBarShown)
            CurrentTutorialStep = TutorialSteps.MissionTutorial;
        if (
            Preferences.GetBool(LeagueDataController.LeagueTutorialKey)
            && CurrentTutorialStep <= TutorialSteps.MissionTutorial
        )
        {
            CurrentTutorialStep = Preferences.GetBool(LeagueDataController.BotLeagueKey)
                ? TutorialSteps.LeagueTutorial
                : TutorialSteps.Finished;
        }
    }

    protected override void Created()
    {
        Instance = this;
        // a save without a step is older than the tutorial, which would take its cards and levels away
        if (Preferences.Has(SaveController.PlayedTimeKey))
            SkipForNewProfile();
        ReadPreferences();
    }

    private void ReadPreferences()
    {
        CurrentTutorialStep = Preferences.GetInt(StepKey);
        HasPlayedHeroTutorial = Preferences.GetInt(HeroTutorialKey) == 1;
        HasStartedMissionTutorial = Preferences.GetBool(MissionTutorialKey);
    }
}
