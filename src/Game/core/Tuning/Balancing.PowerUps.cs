/*
 * Holds the starting values for three power-ups, the boid magnet, the bomb and the star, which a
 * tuning file can overwrite by property name.
 */
namespace Marchwyn.Core;

public sealed partial class Balancing
{
    public float PowerUpBoidMagnetDistanceIncreaseFactor { get; set; } = 4;
    public float PowerUpBoidMagnetDuration { get; set; } = 20;
    public int PowerUpBoidMagnetBoidCount { get; set; } = 50;

    public int PowerUpBombDamage { get; set; } = 100;
    public float PowerUpBombDamageImpactRadius { get; set; } = 2.5f;
    public float PowerUpBombTimeTillArmed { get; set; } = 2;

    public float PowerUpStarDuration { get; set; } = 10;
    public float PowerUpStarSpeedUpFactor { get; set; } = 2;
}
