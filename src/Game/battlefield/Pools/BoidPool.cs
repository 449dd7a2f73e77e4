namespace Marchwyn.Battlefield;

/// <summary>The units that swarms borrow.</summary>
public sealed partial class BoidPool : Component
{
    public static BoidPool Instance { get; private set; }

    /// <summary>A free unit, marked as taken; none for a kind without a pool.</summary>
    public SceneObject? GetPooledObject(PoolType poolType) => null;

    public void FreePooledObject(Boid? boid)
    {
    }

    protected override void Created() => Instance = this;
}
