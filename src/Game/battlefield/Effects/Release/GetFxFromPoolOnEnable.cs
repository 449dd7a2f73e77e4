namespace Marchwyn.Battlefield;

/// <summary>Shows a borrowed effect at its own place for as long as it is active.</summary>
public sealed class GetFxFromPoolOnEnable : Component
{
    private SceneObject? effect;

    public FXPool.PoolType PoolType { get; set; }

    protected override void Enabled()
    {
        // an arena can be shown without the pools
        if (!FXPool.Instance.Exists() || FXPool.Instance.GetPooledObject(PoolType) is not { } free)
            return;
        effect = free;
        effect.Position = Object.Position;
        effect.SetActive(true);
    }

    protected override void Disabled()
    {
        if (FXPool.Instance.Exists())
            FXPool.Instance.FreePooledObject(effect);
        effect = null;
    }
}
