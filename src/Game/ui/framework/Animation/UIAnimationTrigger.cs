/*
 * Keeps a chain of delayed calls going while enabled: each trigger schedules the next after a new
 * random time, and Disabled breaks the chain. Without an animator, Enabled doesn't start it.
 */
namespace Marchwyn.UI;

/// <summary>Sets a trigger on its animator at random intervals.</summary>
public sealed class UIAnimationTrigger : Component
{
    private Animator? animator;

    public float MinTime { get; set; } = 5;
    public float MaxTime { get; set; } = 7;
    public string TriggerName { get; set; }

    protected override void Enabled()
    {
        animator = Get<Animator>();
        if (animator is not null)
            CallLater(nameof(TriggerAnimation), RandomNumbers.Shared.Range(MinTime, MaxTime));
    }

    protected override void Disabled() => CancelCalls(nameof(TriggerAnimation));

    private void TriggerAnimation()
    {
        animator?.SetTrigger(TriggerName);
        CallLater(nameof(TriggerAnimation), RandomNumbers.Shared.Range(MinTime, MaxTime));
    }
}
