namespace Marchwyn.ActiveSkills;

/// <summary>Card skills and, from 100 on, hero skills, whose value is their hero's id.</summary>
public enum ActiveSkillType
{
    None = 0,
    RangeAttack = 1,
    Schild = 2,
    Split = 3,
    Dragon = 4,
    Sword = 5,
    Speed = 6,
    WildStrike = 100,
    LightningStrike = 101,
    ProtectiveShield = 102,
    PoisonCloud = 103,
    Teleporter = 104,
    TerrorGoat = 105,
}
