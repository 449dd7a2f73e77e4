namespace Marchwyn.Battlefield;

/// <summary>The pool's settings for one type of effect.</summary>
public sealed class PooledFX
{
    public FXPool.PoolType PoolType { get; set; }

    /// <summary>Defaults to the template that is named like the type.</summary>
    public Template? FxTemplate { get; set; }

    /// <summary>Copies at the best quality.</summary>
    public int PoolCount { get; set; } = 4;

    /// <summary>Whether another copy is created when all are in use.</summary>
    public bool WillGrow { get; set; } = true;

    /// <summary>
    /// Whether the effect returns to the pool when its particles finish; otherwise its user frees it.
    /// </summary>
    public bool AutoRelease { get; set; }
}
