namespace Marchwyn.Core;

public sealed partial class LeaderboardController
{
    /// <summary>What points are given for; sent as a byte.</summary>
    public enum PointIncreaseSource
    {
        Mercenary,
        RangeAttack,
        MeleeAttack,
        EnemyKilled,
        TerrorGoatAttack,
        LiveMission,
        MercenaryCamp,
        DragonAttack,
        HeroRangeAttack,
    }
}
