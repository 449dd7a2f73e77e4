namespace Marchwyn.Battlefield;

/// <summary>Removes the parent of an effect that is not pooled, once its particles are gone.</summary>
public sealed class AutoDestructParentParticles : Component
{
    public bool OnlyDeactivate { get; set; }

    protected override void Enabled() =>
        StartRoutine(ParticleWatch.UntilOver(Object.GetRequired<ParticleSystem>(), RemoveParent));

    private void RemoveParent()
    {
        if (OnlyDeactivate)
            Object.Parent?.SetActive(false);
        else
            Object.Parent?.Destroy();
    }
}
