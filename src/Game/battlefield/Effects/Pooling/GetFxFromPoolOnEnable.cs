namespace Marchwyn.Battlefield;

/// <summary>Shows a pooled effect at this object's position while it is active.</summary>
public sealed class GetFxFromPoolOnEnable : Component
{
    private SceneObject? effect;

    public FXPool.PoolType PoolType { get; set; }

    protected override void Enabled()
    {
        // an arena can be shown without the pools
        if (!FXPool.Instance.Exists() || FXPool.Instance.GetPooledObject(PoolType) is not { } pooled)
            return;
        effect = pooled;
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
