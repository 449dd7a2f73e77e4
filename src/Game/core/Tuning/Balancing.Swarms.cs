namespace Marchwyn.Core;

using System.ComponentModel.DataAnnotations;

/// <summary>Swarm settings. A list of ten has one entry per level, 0 to 9.</summary>
public sealed partial class Balancing
{
    public const int SwarmLevelCount = 10;

    /// <summary>The maximum number of soldiers in a swarm.</summary>
    public int MaxBoidAmount { get; set; } = 400;

    /// <summary>A swarm with more soldiers than this has the next level.</summary>
    [MinLength(SwarmLevelCount)]
    public List<int> MaxCollectableBoids { get; set; } = [10, 20, 40, 80, 120, 200, 300, 400, 500, 700];

    /// <summary>Visible soldiers at the start of a level.</summary>
    [MinLength(SwarmLevelCount)]
    public List<int> VisibleStartBoids { get; set; } = [1, 10, 30, 50, 65, 80, 95, 110, 125, 140];

    /// <summary>Additional visible soldiers by the end of a level.</summary>
    [MinLength(SwarmLevelCount)]
    public List<int> MaxAdditionalVisibleBoids { get; set; } = [9, 19, 15, 10, 10, 10, 10, 10, 10, 0];

    [MinLength(SwarmLevelCount)]
    public List<float> SwarmRadius { get; set; } = [1, 2, 4, 7, 11, 15, 20, 24, 28, 30];

    /// <summary>The highest level that trees can hide.</summary>
    public int MaxSwarmStrengthToHideInForest { get; set; } = 7;

    /// <summary>The soldiers that a fight takes from the loser, by the winner's level.</summary>
    [MinLength(SwarmLevelCount)]
    public float[] SwarmDamage0 { get; set; } = [1, 3, 6, 10, 16, 24, 36, 50, 65, 80];
    public float TimeSwarmsStaysInvincibleIfHit { get; set; } = 3;
    public float DeathAnimationTimeToWait { get; set; } = 1.5f;

    /// <summary>In quarter units per second.</summary>
    [MinLength(SwarmLevelCount)]
    public int[] SwarmSpeedDependingOnSwarmStrength { get; set; } = [48, 46, 44, 42, 40, 38, 36, 34, 32, 30];

    /// <summary>How far a player's swarm may go from the middle of its army, by the army's level.</summary>
    [MinLength(SwarmLevelCount)]
    public List<float> MaxDistanceFromCenter { get; set; } = [20, 25, 30, 35, 40, 45, 50, 55, 60, 65];

    // a swarm in more trees than this is slowed by the factor below
    [MinLength(SwarmLevelCount)]
    public List<int> TreeCountForSpeedDecreaseSwarmStrength { get; set; } = [1, 1, 1, 1, 2, 2, 2, 3, 3, 3];

    [MinLength(SwarmLevelCount)]
    public List<float> ForestSpeedDecrease { get; set; } = [1, 1, 1, 1, 0.95f, 0.9f, 0.85f, 0.8f, 0.75f, 0.7f];

    /// <summary>The minimum number of soldiers for a split.</summary>
    public int MinSizeForSplit { get; set; } = 10;

    /// <summary>The maximum number of swarms in an army.</summary>
    public int MaxSplitAmount { get; set; } = 4;

    // the speed burst of both halves after a split: its factor, its duration and its falloff
    [MinLength(SwarmLevelCount)]
    public List<float> SplitSpeedUp { get; set; } = [1.5f, 1.5f, 1.5f, 1.5f, 1.5f, 1.5f, 1.5f, 1.5f, 1.5f, 1.5f];

    [MinLength(SwarmLevelCount)]
    public List<float> SplitTime { get; set; } = [1.2f, 1.2f, 1.2f, 1.2f, 1.2f, 1.2f, 1.2f, 1.2f, 1.2f, 1.2f];
    public Curve SplitSpeedUpBehaviour { get; set; } = Curve.Linear((0, 1), (1, 0.4f));

    // the turn rate by soldier count
    public float RotationSpeedTill20 { get; set; } = 6;
    public float RotationSpeedTill40 { get; set; } = 5;
    public float RotationSpeedTill80 { get; set; } = 4;
    public float RotationSpeedTill120 { get; set; } = 3;
    public float RotationSpeedTill200 { get; set; } = 2.5f;
    public float RotationSpeedTill300 { get; set; } = 2;
    public float RotationSpeedTill400 { get; set; } = 1.5f;
    public float RotationSpeedTill500 { get; set; } = 1;
    public float RotationSpeedOver500 { get; set; } = 0.5f;

    public int FormationBonusAttackCircle { get; set; } = 100;
    public int FormationBonusDefenseCircle { get; set; } = 100;
    public int FormationBonusSpeedCircle { get; set; } = 100;
}
