namespace Marchwyn.ConquerObject;

using Marchwyn.Engine;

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
