namespace Marchwyn.Battlefield;

/// <summary>How many effects of a kind the pool holds.</summary>
public sealed class PooledFX
{
    public FXPool.PoolType PoolType { get; set; }

    /// <summary>Its look; the effect that is named like the kind when none is given.</summary>
    public Template? FxTemplate { get; set; }

    /// <summary>Copies at the best quality.</summary>
    public int PoolCount { get; set; } = 4;

    /// <summary>One more is made when all are in use.</summary>
    public bool WillGrow { get; set; } = true;

    /// <summary>It comes back when its particles are gone; others are brought back by whoever borrowed them.</summary>
    public bool ReturnsItself { get; set; }
}
