namespace Marchwyn.Core;

/// <summary>Pointers to armies off the screen, and sounds.</summary>
public sealed partial class Balancing
{
    public float MaxIndiciatorDisplayDistance { get; set; } = 75;
    public bool HideIndicatorOfSmallerPlayers { get; set; } = true;
    public float IndicatorMinScale { get; set; } = 0.35f;
    public float IndicatorMaxScale { get; set; } = 1.5f;

    /// <summary>Large armies are seen from so many times farther away.</summary>
    public float IndicatorArmySizeRelativDetectionScale { get; set; } = 2.5f;

    public float ArmySoundCutoffDistance { get; set; } = 80;

    /// <summary>The steps of a parted army.</summary>
    public float SplitWalkSoundPitch { get; set; } = 1.5f;
    public float MinTimeBetweenArmyResponseSounds { get; set; } = 2;

    // coins sound X to Y seconds apart
    public Vector2 CoinBounceOfChestFrequency { get; set; } = new(0, 0.1f);
    public Vector2 CoinBounceInChestFrequency { get; set; } = new(0, 0.1f);
}
