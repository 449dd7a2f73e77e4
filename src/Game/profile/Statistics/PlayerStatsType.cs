/*
 * Selects a statistic for competitions and for PlayerStats.GetScore, which returns 0 for None, the
 * two favourites and TotalPlaytime.
 */
namespace Marchwyn.Profile;

public enum PlayerStatsType
{
    None = -1,
    EnemiesAnnihilated = 0,
    OwnArmyAnnihilated = 1,
    LiveMissionsPlayed = 2,
    LiveMissionsWon = 3,
    SkillCardsConquered = 4,
    TotalCollectedGold = 5,
    FavoriteActiveSkill = 6,
    FavoriteBuff = 7,
    TotalPlaytime = 8,
    TotalDistance = 9,
    BurnedCalories = 10,
}
