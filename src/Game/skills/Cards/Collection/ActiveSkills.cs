/*
 * Gives names to the card ids that the controller looks up and saves. Tiers of one skill must stay
 * consecutive, because GetSkillDataOfHigherCategory finds the next tier at ID + 1: upgrading
 * Sword_Tier1, 1050, yields Sword_Tier2, 1051.
 */
namespace Marchwyn.ActiveSkills;

/// <summary>Names for the ids of skill cards.</summary>
public enum ActiveSkills
{
    None = 0,
    RangeAttack_Tier1 = 1010,
    RangeAttack_Tier2 = 1011,
    RangeAttack_Tier3 = 1012,
    RangeAttack_Tier4 = 1013,
    Shield_Tier1 = 1020,
    Shield_Tier2 = 1021,
    Shield_Tier3 = 1022,
    Shield_Tier4 = 1023,
    Split_Tier1 = 1030,
    Split_Tier2 = 1031,
    Split_Tier3 = 1032,
    Split_Tier4 = 1033,
    Dragon_Tier1 = 1040,
    Dragon_Tier2 = 1041,
    Dragon_Tier3 = 1042,
    Dragon_Tier4 = 1043,
    Dragon_Tier5 = 1044,
    Sword_Tier1 = 1050,
    Sword_Tier2 = 1051,
    Sword_Tier3 = 1052,
    Sword_Tier4 = 1053,
    Sword_Tier5 = 1054,
    Speed_Tier1 = 1060,
    Speed_Tier2 = 1061,
    Speed_Tier3 = 1062,
    Speed_Tier4 = 1063,
    Speed_Tier5 = 1064,
}
