namespace Marchwyn.AI;

/// <summary>What bots go to conquer; numbered differently from the objects themselves.</summary>
public enum ConquerObjectType
{
    Unknown,
    RuneStone,
    MercenaryCamp,
    PowerUp,
}
