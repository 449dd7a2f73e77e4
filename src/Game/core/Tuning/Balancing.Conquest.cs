namespace Marchwyn.Core;

/// <summary>Conquerable objects: conquest times and cool-downs.</summary>
public sealed partial class Balancing
{
    public int ConquerTimePowerUp { get; set; } = 5;
    public int ConquerTimeMercenaryCamp { get; set; } = 10;
    public int ConquerTimeRuneStone { get; set; } = 8;
    public int ConquerTimeTreasure { get; set; } = 10;

    public int CoolDownPowerUp { get; set; } = 20;
    public int CoolDownMercenaryCamp { get; set; } = 60;
    public int CoolDownRuneStone { get; set; } = 10;
    public int CoolDownTreasure { get; set; } = 120;

    // power-up weights by the third of the scoreboard; unlisted power-ups are equally likely
    public List<PowerUp.PowerUpWeights> PowerUpProbFirstScoreThird { get; set; } = [];
    public List<PowerUp.PowerUpWeights> PowerUpProbSecondScoreThird { get; set; } = [];
    public List<PowerUp.PowerUpWeights> PowerUpProbLastScoreThird { get; set; } = [];

    /// <summary>The minimum and maximum value of a gold pickup.</summary>
    public Vector2 InGameLevelGoldValue { get; set; } = new(1, 5);
}
