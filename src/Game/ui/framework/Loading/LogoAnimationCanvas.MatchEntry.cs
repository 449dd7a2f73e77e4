namespace Marchwyn.UI;

/// <summary>The match-entry and respawn countdowns.</summary>
public sealed partial class LogoAnimationCanvas
{
    private const float PollSeconds = 0.1f;
    private const float RespawnSeconds = 0.2f;

    public delegate void OnMatchCountdownTimerInitializedHandler();

    /// <summary>The room has been joined.</summary>
    public static event OnMatchCountdownTimerInitializedHandler? OnMatchCountdownTimerInitialized;

    public delegate void OnMatchCountdownStartedHandler();

    /// <summary>The local army is about to be created.</summary>
    public static event OnMatchCountdownStartedHandler? OnMatchCountdownStarted;

    public delegate void OnMatchCountdownEndedHandler(bool afterRespawn);

    /// <summary>The match begins, or goes on after a respawn.</summary>
    public static event OnMatchCountdownEndedHandler? OnMatchCountdownEnded;

    private Routine? entryRoutine;
    private Routine? respawnRoutine;
    private bool wasEntryStopped;

    private static bool IsConnectionLost =>
        !TutorialController.Instance.IsInTutorial && NetworkController.Instance.IsConnectionLost;

    /// <summary>Starts the match-entry sequence, which waits for the room and the arena.</summary>
    public void StartLogoAnimationTimer() => entryRoutine = StartRoutine(PlayTimer());

    public void StartCountdownAnimationAfterRespawn() => respawnRoutine = StartRoutine(PlayCountdownAfterRespawn());

    public IEnumerator<Wait> PlayTimer() =>
        TutorialController.Instance.IsInScriptedMatch ? EnterIntroMatch() : EnterMatch();

    public IEnumerator<Wait> PlayCountdownAfterRespawn()
    {
        if (IsConnectionLost)
        {
            GoToIdle();
            GUIController.Instance.ShowLostConnectionUI();
            yield break;
        }
        if (SwarmGroupController.Instance.Exists())
            SwarmGroupController.Instance.Respawn(false, false);
        // the arena is gone if the round ended during the countdown
        else if (UnitCreator.Instance.Exists())
            UnitCreator.Instance.StartCreatePlayer(true);
        yield return Wait.Seconds(RespawnSeconds);
        FinishCountdown(true);
    }

    public void FinishCountdown(bool afterRespawn)
    {
        // a respawn after the round's end starts nothing
        if (afterRespawn && !TimeController.Instance.IsGameRunning)
            return;
        OnMatchCountdownEnded?.Invoke(afterRespawn);
        if (!afterRespawn && SkillCardController.Instance.HasEquipedSkills())
            QuestController.Instance.CheckQuests(QuestType.Use, QuestTargetType.Skill, 1);
    }

    /// <summary>
    /// A countdown that is still waiting for its arena would otherwise create a second army in the next match.
    /// </summary>
    internal void StopCountdowns()
    {
        entryRoutine?.Stop();
        respawnRoutine?.Stop();
    }

    protected override void AppPaused(bool paused)
    {
        // the intro's room outlasts a pause, and there is no menu to go back to
        if (TutorialController.Instance.IsInTutorial)
            return;
        if (paused)
        {
            // NetworkController leaves the room on pause, and cancels a running match on resume
            wasEntryStopped = entryRoutine is { IsDone: false };
            StopCountdowns();
        }
        else if (wasEntryStopped)
        {
            wasEntryStopped = false;
            NetworkController.Instance.AbortMatchEntry(showError: false);
        }
    }

    private IEnumerator<Wait> EnterMatch()
    {
        yield return Wait.Until(static () => Multiplayer.Client.IsInRoom, PollSeconds);
        OnMatchCountdownTimerInitialized?.Invoke();
        yield return Wait.Seconds(1);
        OnMatchCountdownStarted?.Invoke();
        yield return Wait.EndOfFrame;
        while (!UnitCreator.Instance.Exists() || !BoidPool.Instance.Exists())
            yield return Wait.Seconds(PollSeconds);

        if (IsConnectionLost)
        {
            GoToIdle();
            GUIController.Instance.ShowLostConnectionUI();
        }
        else if (!Multiplayer.Client.IsInRoom)
            yield break;
        else if (!SwarmsController.Instance.Exists())
            NetworkController.Instance.AbortMatchEntry(showError: true);
        else
            StartMatch();
    }

    private void StartMatch()
    {
        UnitCreator.Instance.StartCreatePlayer(true);
        MainUIController.Instance.OpenScreen(GameScreen.Battle);
        // in a friends' room the armies stay frozen until the master starts the round
        if (!NetworkController.Instance.IsWaitingForFriends)
        {
            if (TutorialController.Instance.IsMissionTutorialActive())
                SwarmsController.Instance.DeactivateSwarmsLogicForTutorial();
            else
                SwarmsController.Instance.FrezzeSwarms(false);
        }
        GoToIdleAndInitPlayerAfterCountdown();
        FinishCountdown(false);
    }

    /// <summary>The scripted intro match, which does not wait for a room.</summary>
    private IEnumerator<Wait> EnterIntroMatch()
    {
        yield return Wait.Until(static () => UnitCreator.Instance.Exists(), PollSeconds);
        LoadingFillBarImage.Fill = 0.7f;
        yield return StartRoutine(TutorialController.Instance.ShowIntroGround());
        LoadingFillBarImage.Fill = 0.8f;
        // the HUD's arrival reveals the field, which is still empty
        Animator.IsPaused = true;
        try
        {
            yield return StartRoutine(GUIController.Instance.LoadSceneAndInitScreen(SceneNames.GameUI, false));
            LoadingFillBarImage.Fill = 0.9f;
            yield return StartRoutine(TutorialController.Instance.CreateIntroBots());
            LoadingFillBarImage.Fill = 1;
        }
        finally
        {
            Animator.IsPaused = false;
        }
        OnMatchCountdownEnded?.Invoke(false);
    }
}
