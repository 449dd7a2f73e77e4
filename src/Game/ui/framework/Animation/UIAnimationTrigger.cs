namespace Marchwyn.UI;

/// <summary>Starts an animation of its object again and again, at moments that nobody can foresee.</summary>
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
