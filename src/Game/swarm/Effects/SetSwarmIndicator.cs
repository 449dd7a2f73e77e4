namespace Marchwyn.SwarmLogic;

/// <summary>
/// Flashes the hit area of the local player's swarm while an enemy faces it from outside its own heading.
/// </summary>
public sealed class SetSwarmIndicator : Component
{
    private const float CheckIntervalSeconds = 0.5f;
    private const float FieldOfViewDegrees = 45;

    public delegate void OnFocusStartedHandler();

    /// <summary>Raised at each check for each enemy in focus that a human player controls.</summary>
    public static event OnFocusStartedHandler? OnFocusStarted;

    public SwarmController CurrentSwarmController { get; set; }
    public Animator CurrentHitAreaAnimator { get; set; }

    /// <summary>Enemies farther away than this, from edge to edge, are ignored.</summary>
    public float Range { get; set; } = 45;

    protected override void Enabled() => StartRoutine(Watch());

    protected override void Disabled() => StopRoutines();

    private IEnumerator<Wait> Watch()
    {
        CurrentHitAreaAnimator.SetTrigger("StartIdle");
        while (true)
        {
            yield return Wait.Seconds(CheckIntervalSeconds);
            if (CurrentSwarmController.ParentGroup is { } army && army.IsMine())
                CheckEnemies(army);
        }
    }

    // the registry is asked, because the AiVision of a human player's army is switched off and knows no enemies
    private void CheckEnemies(SwarmGroupController ownArmy)
    {
        bool isAnyInFocus = false;
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
        {
            if (army == ownArmy)
                continue;
            foreach (var enemy in army.GetSwarms())
            {
                if (!IsInFocus(enemy))
                    continue;
                isAnyInFocus = true;
                if (enemy.IsPlayerSwarm())
                    OnFocusStarted?.Invoke();
            }
        }
        CurrentHitAreaAnimator.SetTrigger(isAnyInFocus ? "StartFocus" : "StartIdle");
    }

    private bool IsInFocus(SwarmController enemy) =>
        !enemy.IsOutOfSight
        && Vector3.Distance(enemy.GetSwarmPosition(), CurrentSwarmController.GetSwarmPosition())
            < Range + enemy.GetRadius() + CurrentSwarmController.GetRadius()
        && AiVision.IsEnemyFacingMe(CurrentSwarmController, enemy, FieldOfViewDegrees)
        && !AiVision.IsFacingEnemy(CurrentSwarmController, enemy, FieldOfViewDegrees);
}
