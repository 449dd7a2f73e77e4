namespace Marchwyn.Battlefield;

/// <summary>Plays a pooled effect at this object's position whenever the object appears.</summary>
public sealed class GetFxFromPoolOnEnable : Component
{
    private PlacedFx? effect;

    public FXPool.PoolType PoolType { get; set; }

    protected override void Enabled()
    {
        // an arena can be shown without the pools
        if (FXPool.Instance.Exists())
            (effect ??= new PlacedFx(PoolType)).Play(Object.Position);
    }

    protected override void Disabled() => effect?.Stop();
}
