namespace Marchwyn.SwarmLogic;

/// <summary>Shows a warning on a swarm when an enemy heads for it from outside its field of view.</summary>
public sealed class SetSwarmIndicator : Component
{
    private const float CheckIntervalSeconds = 0.5f;
    private const float FieldOfView = 45;

    public delegate void OnFocusStartedHandler();

    /// <summary>The approaching enemy is another player.</summary>
    public static event OnFocusStartedHandler? OnFocusStarted;

    public SwarmController CurrentSwarmController { get; set; }
    public Animator CurrentHitAreaAnimator { get; set; }

    protected override void Enabled() => StartRoutine(CheckPeriodically());

    protected override void Disabled() => StopRoutines();

    private IEnumerator<Wait> CheckPeriodically()
    {
        CurrentHitAreaAnimator.SetTrigger("StartIdle");
        while (true)
        {
            yield return Wait.Seconds(CheckIntervalSeconds);
            if (CurrentSwarmController.ParentGroup is { AiVision: { } vision })
                CheckEnemies(vision);
        }
    }

    private void CheckEnemies(AiVision vision)
    {
        bool isAnyInFocus = false;
        foreach (var enemy in vision.KnownEnemySwarms.Values)
        {
            if (
                !enemy.Swarm.Exists()
                || !AiVision.IsEnemyFacingMe(CurrentSwarmController, enemy.Swarm, FieldOfView)
                || AiVision.IsFacingEnemy(CurrentSwarmController, enemy.Swarm, FieldOfView)
            )
                continue;
            isAnyInFocus = true;
            CurrentHitAreaAnimator.SetTrigger("StartFocus");
            if (enemy.Swarm.IsPlayerSwarm())
                OnFocusStarted?.Invoke();
        }
        if (!isAnyInFocus)
            CurrentHitAreaAnimator.SetTrigger("StartIdle");
    }
}
