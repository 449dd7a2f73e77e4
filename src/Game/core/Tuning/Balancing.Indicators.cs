namespace Marchwyn.Core;

/// <summary>Off-screen indicators and sounds.</summary>
public sealed partial class Balancing
{
    public float MaxIndiciatorDisplayDistance { get; set; } = 75;
    public bool HideIndicatorOfSmallerPlayers { get; set; } = true;
    public float IndicatorMinScale { get; set; } = 0.35f;
    public float IndicatorMaxScale { get; set; } = 1.5f;

    /// <summary>The indicator range multiplier for large armies.</summary>
    public float IndicatorArmySizeRelativDetectionScale { get; set; } = 2.5f;

    public float ArmySoundCutoffDistance { get; set; } = 80;

    /// <summary>The pitch of a split army's footsteps.</summary>
    public float SplitWalkSoundPitch { get; set; } = 1.5f;
    public float MinTimeBetweenArmyResponseSounds { get; set; } = 2;

    // the minimum and maximum seconds between two coin sounds
    public Vector2 CoinBounceOfChestFrequency { get; set; } = new(0, 0.1f);
    public Vector2 CoinBounceInChestFrequency { get; set; } = new(0, 0.1f);
}
