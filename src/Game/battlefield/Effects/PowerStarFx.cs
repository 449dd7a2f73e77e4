namespace Marchwyn.Battlefield;

/// <summary>The glow of a swarm under the power star.</summary>
public sealed class PowerStarFx : Component
{
    /// <summary>Glows for this many seconds.</summary>
    public void StartEmission(float duration)
    {
        SetEmission(duration > 0);
        CancelCalls(nameof(StopEmission));
        CallLater(nameof(StopEmission), duration);
    }

    public void StopEmission() => SetEmission(false);

    public void SetEmission(bool emit)
    {
        if (emit)
            Object.SetActive(true);
        else if (Object.IsSelfActive)
            FXPool.Instance.FreePooledObject(Object);
    }
}
