/*
 * Looks every half second for known enemy swarms that face this swarm while it does not face them.
 * Enabled starts the Watch routine and Disabled stops it; each look sets one of two triggers on
 * the hit area's animator. OnFocusStarted is static and carries no swarm, so a listener can't tell
 * which indicator raised it.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>Warns on a swarm that somebody comes at it from outside its view.</summary>
public sealed class SetSwarmIndicator : Component
{
    private const float SecondsBetweenLooks = 0.5f;
    private const float FieldOfView = 45;

    public delegate void OnFocusStartedHandler();

    /// <summary>Another player comes.</summary>
    public static event OnFocusStartedHandler? OnFocusStarted;

    public SwarmController CurrentSwarmController { get; set; }
    public Animator CurrentHitAreaAnimator { get; set; }

    protected override void Enabled() => StartRoutine(Watch());

    protected override void Disabled() => StopRoutines();

    private IEnumerator<Wait> Watch()
    {
        CurrentHitAreaAnimator.SetTrigger("StartIdle");
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenLooks);
            if (CurrentSwarmController.ParentGroup is { AiVision: { } eyes })
                LookAround(eyes);
        }
    }

    private void LookAround(AiVision eyes)
    {
        bool isAnyInFocus = false;
        foreach (var known in eyes.KnownEnemySwarms.Values)
        {
            // An enemy that we face back is skipped, as is a swarm that has gone since it was
            // noted.
            if (
                !known.Swarm.Exists()
                || !AiVision.IsEnemyFacingMe(CurrentSwarmController, known.Swarm, FieldOfView)
                || AiVision.IsFacingEnemy(CurrentSwarmController, known.Swarm, FieldOfView)
            )
                continue;
            isAnyInFocus = true;
            CurrentHitAreaAnimator.SetTrigger("StartFocus");
            // Raised again on each look while the focus lasts, and once per player swarm.
            if (known.Swarm.IsPlayerSwarm())
                OnFocusStarted?.Invoke();
        }
        if (!isAnyInFocus)
            CurrentHitAreaAnimator.SetTrigger("StartIdle");
    }
}
