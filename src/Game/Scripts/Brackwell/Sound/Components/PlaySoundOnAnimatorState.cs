namespace Marchwyn.Brackwell.Sound;

/// <summary>Plays sounds when the animator on the same object enters or leaves a state, or starts or stops.</summary>
public sealed class PlaySoundOnAnimatorState : Component
{
    public enum StateEvent
    {
        StateEnter = 0,
        StateExit = 1,
        StateMachineEnter = 2,
        StateMachineExit = 3,
    }

    private Animator animator;

    public List<SoundProperty> Sounds { get; set; } = [];
    public Audio.PlayMode PlayMode { get; set; }
    public StateEvent Event { get; set; }

    /// <summary>The state's name in the animation file.</summary>
    public string State { get; set; } = "";

    protected override void Enabled()
    {
        animator = Object.GetRequired<Animator>();
        animator.StateEntered += HandleOnStateEntered;
        animator.StateExited += HandleOnStateExited;
        PlayOn(StateEvent.StateMachineEnter);

        // an animator that is listed before this component is already in its first state
        if (animator.IsInitialised)
            HandleOnStateEntered(animator.StateName);
    }

    protected override void Disabled()
    {
        animator.StateEntered -= HandleOnStateEntered;
        animator.StateExited -= HandleOnStateExited;
        PlayOn(StateEvent.StateMachineExit);
    }

    private void HandleOnStateEntered(string state)
    {
        if (state == State)
            PlayOn(StateEvent.StateEnter);
    }

    private void HandleOnStateExited(string state)
    {
        if (state == State)
            PlayOn(StateEvent.StateExit);
    }

    private void PlayOn(StateEvent stateEvent)
    {
        if (stateEvent == Event)
            SoundProperty.Play(Sounds, PlayMode);
    }
}
