namespace Marchwyn.Core;

public sealed partial class LeaderboardController
{
    /// <summary>The reason for a gain; sent as a byte.</summary>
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
