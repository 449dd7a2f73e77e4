/*
 * Numbers its members from 1, so a default value of 0 matches none of them.
 */
namespace Marchwyn.Modes;

public enum MissionType
{
    Battle = 1,
    MapProp = 2,
    Hero = 3,
    PowerUp = 4,
    RangeAttack = 5,
    Forge = 6,
    Potion = 7,
    Split = 8,
}
