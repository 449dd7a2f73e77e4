namespace Marchwyn.SwarmLogic;

/// <summary>Marks a swarm that the player could hit.</summary>
public sealed partial class SetSwarmIndicator : Component
{
    public delegate void OnFocusStartedHandler();

    public static event OnFocusStartedHandler? OnFocusStarted;

    public SwarmController CurrentSwarmController { get; set; }
    public Animator CurrentHitAreaAnimator { get; set; }
}
