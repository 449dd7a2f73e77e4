namespace Marchwyn.SwarmLogic;

/// <summary>Lets stars circle over a swarm while it is slowed down.</summary>
public sealed class SwarmStunFx : Component
{
    public SwarmController Swarm { get; set; }
    public ParticleSystem Stars { get; set; }

    protected override void Enabled() => SwarmController.OnSlowDown += HandleOnSlowDown;

    protected override void Disabled() => SwarmController.OnSlowDown -= HandleOnSlowDown;

    // timed here, because a swarm reports the end of its slow-down only when it walks
    private void HandleOnSlowDown(SwarmController swarm, bool isSlowedDown)
    {
        if (swarm != Swarm || !isSlowedDown)
            return;
        Stars.Seconds = Balancing.Instance.SlowDownTimeOnRangeAttackHit - Stars.Life.Max / 2;
        Stars.Play();
    }
}
