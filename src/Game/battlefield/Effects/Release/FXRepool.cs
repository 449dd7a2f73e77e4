/*
 * Listens to its particle system's Done event only while enabled, so that each use from the pool
 * subscribes once. Without a pool, the finished effect is just switched off.
 */
namespace Marchwyn.Battlefield;

/// <summary>Brings an effect back to the pool when its particles are gone.</summary>
public sealed class FXRepool : Component
{
    private ParticleSystem? particles;

    protected override void Enabled()
    {
        particles = Object.GetInChildren<ParticleSystem>();
        if (particles.Exists())
            particles.Done += Return;
    }

    protected override void Disabled()
    {
        if (particles.Exists())
            particles.Done -= Return;
    }

    private void Return()
    {
        if (FXPool.Instance.Exists())
            FXPool.Instance.FreePooledObject(Object);
        else
            Object.SetActive(false);
    }
}
