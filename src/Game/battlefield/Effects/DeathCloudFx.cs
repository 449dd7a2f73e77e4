namespace Marchwyn.Battlefield;

/// <summary>What is left of a band, for a few seconds.</summary>
public sealed class DeathCloudFx : Component
{
    private const float Seconds = 5;

    public void Deactivate() => Object.SetActive(false);

    protected override void Enabled()
    {
        CancelCalls(nameof(Deactivate));
        CallLater(nameof(Deactivate), Seconds);
    }
}
