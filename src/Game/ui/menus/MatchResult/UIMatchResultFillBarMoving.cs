namespace Marchwyn.UI;

/// <summary>The sparks of a fill bar that is moving.</summary>
public sealed class UIMatchResultFillBarMoving : Component
{
    public List<ParticleSystem> ParticleSystems { get; set; } = [];

    [PublicAPI]
    public void SetActive(bool isActive) => ParticleSystems.ForEach(sparks => sparks.IsEmitting = isActive);
}
