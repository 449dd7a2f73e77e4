namespace Marchwyn.Modes;

/// <summary>The object of a quest's action.</summary>
public enum QuestTargetType
{
    Level = 1,
    OnlineMatch = 2,
    FriendsMatch = 3,
    StatsMenu = 4,
    PowerUpMenu = 5,
    Skill = 6,
    SkillStar2 = 7,
    SkillStar3 = 8,
    SkillStar4 = 9,
    GoldChest = 10,
    Chest = 11,
    Gold = 12,
    GoldTransfer = 13,
    Hero = 14,
    LeagueLevel = 15,
    Game = 16,
    Social = 17,
    Day = 18,
}
