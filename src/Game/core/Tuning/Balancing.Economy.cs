/*
 * Holds the default starting amounts, timer prices, chest settings and offer durations. The two
 * curves give rates, so a total is the rate times the amount: 1000 gold at 0.06 minutes per gold
 * covers 60 minutes, and skipping 60 minutes at 0.25 per minute costs 15.
 */
namespace Marchwyn.Core;

public sealed partial class Balancing
{
    public int GoldAtStart { get; set; } = 500;
    public int RubiesAtStart { get; set; } = 30;
    public int GlobesAtStart { get; set; } = 10;

    /// <summary>Timer minutes per gold, as a function of the price.</summary>
    public Curve GoldToTimeCurve { get; set; } = Curve.Linear((0, 0.12f), (1000, 0.06f), (10000, 0.03f));

    /// <summary>The price per minute, as a function of the minutes skipped.</summary>
    public Curve TimeToSkipCurve { get; set; } = Curve.Linear((0, 1), (60, 0.25f), (1440, 0.1f));
    public int GoldToRubiesFactor { get; set; } = 50;

    public Chest.ChestType MissionWonChestType { get; set; } = Chest.ChestType.Silver;
    public Chest.ChestType MissionLostChestType { get; set; } = Chest.ChestType.Bronze;
    public Chest.ChestType MissionChestType { get; set; } = Chest.ChestType.Silver;
    public bool DailyRubyChestsEnabled { get; set; } = true;
    /// <summary>
    /// Counted in minutes, as the two offer durations ending in InMinutes are, while the starter
    /// package availability and the sale duration are in hours: 360 here is six hours.
    /// </summary>
    public int VideoChestAvailableIntervallInMinutes { get; set; } = 360;
    /// <summary>
    /// Without an initializer this starts as false, so video chests are off until a value is set.
    /// </summary>
    public bool IsVideoChestAvailable { get; set; }

    public int StarterPackagePlayerLevelCap { get; set; } = 7;
    public int StarterPackageAvailableHours { get; set; } = 2;
    public int InappSaleDurationInHours { get; set; } = 2;
    public Reward HeroOfferFixedDiscount { get; set; } = new(RewardType.Rubies, 50, "");
    public int HeroOfferDurationInMinutes { get; set; } = 360;
    public int StarterPackageOfferDurationInMinutes { get; set; } = 360;
    public bool IsRewardedVideoOfferEnabled { get; set; }

    public Reward SocialConnectOneTimeReward { get; set; } = new(RewardType.Gold, 1000, "");
}
