namespace Marchwyn.Core;

using Marchwyn.Engine;

public sealed partial class LeaderboardController : Component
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
