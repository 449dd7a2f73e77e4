/*
 * Names the kinds of conquerable object; subclasses hand theirs to Configure.
 */
namespace Marchwyn.ConquerObject;

using Marchwyn.Engine.Objects;

public partial class ConquerObject : Component
{
    public enum Type
    {
        Unknown,
        MercenaryCamp,
        RuneStone,
        Treasure,
        PowerUp,
        TreasureSkill,
    }
}
