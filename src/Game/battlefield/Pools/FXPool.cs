namespace Marchwyn.Battlefield;

/// <summary>The effects of the battlefield.</summary>
public sealed partial class FXPool : Component
{
    public static FXPool Instance { get; private set; }

    /// <summary>A free effect, still inactive: who gets it places and activates it.</summary>
    public SceneObject? GetPooledObject(PoolType poolType) => null;

    public void FreePooledObject(SceneObject? effect)
    {
    }

    protected override void Created() => Instance = this;
}
