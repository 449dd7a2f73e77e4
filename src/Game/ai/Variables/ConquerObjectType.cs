namespace Marchwyn.AI;

/// <summary>The kind of a bot's conquest target. The values differ from those of ConquerObject.Type.</summary>
public enum ConquerObjectType
{
    Unknown,
    RuneStone,
    MercenaryCamp,
    PowerUp,
}
