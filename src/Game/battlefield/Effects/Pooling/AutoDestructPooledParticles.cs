namespace Marchwyn.Battlefield;

/// <summary>Returns an effect to the pool when its longest system has had its time, or earlier once all is over.</summary>
public sealed class AutoDestructPooledParticles : Component
{
    private const float MarginSeconds = 0.1f;

    public void Repool()
    {
        CancelCalls(nameof(Repool));
        FXPool.Release(Object);
    }

    protected override void Enabled()
    {
        if (GetInChildren<ParticleSystem>(includeInactive: true) is not { } particles)
        {
            DebugController.LogWarning($"{this} has no particle system, please verify its setup");
            return;
        }
        float seconds = 0;
        foreach (var system in particles.Object.GetAllInChildren<ParticleSystem>())
            seconds = Math.Max(seconds, system.Delay + system.Seconds + system.Life.Max);
        if (seconds > 0)
            CallLater(nameof(Repool), seconds + MarginSeconds);
        StartRoutine(ParticleWatch.UntilOver(particles, Repool));
    }

    // a pending call would survive, and cut the effect's next use short
    protected override void Disabled() => CancelCalls(nameof(Repool));
}
