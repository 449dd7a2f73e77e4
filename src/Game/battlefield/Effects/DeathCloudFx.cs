namespace Marchwyn.Battlefield;

/// <summary>The cloud that a dead swarm leaves for a few seconds.</summary>
public sealed class DeathCloudFx : Component
{
    private const float LifetimeSeconds = 5;

    public void Deactivate() => Object.SetActive(false);

    protected override void Enabled()
    {
        CancelCalls(nameof(Deactivate));
        CallLater(nameof(Deactivate), LifetimeSeconds);
    }
}
