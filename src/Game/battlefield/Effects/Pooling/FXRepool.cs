/*
 * Listens to its particle system's Done event while enabled and then releases the object to the
 * pool. The delegate is cached, so that repeated use of the effect does not allocate a new one.
 */
namespace Marchwyn.Battlefield;

/// <summary>Returns an effect to the pool when its particles have finished.</summary>
public sealed class FXRepool : Component
{
    private ParticleSystem? particles;
    private Action? returnToPool;

    protected override void Enabled()
    {
        particles = Object.GetInChildren<ParticleSystem>();
        if (particles.Exists())
            particles.Done += returnToPool ??= ReturnToPool;
    }

    protected override void Disabled()
    {
        if (particles.Exists())
            particles.Done -= returnToPool;
    }

    private void ReturnToPool() => FXPool.Release(Object);
}
