namespace Marchwyn.Modes;

/// <summary>The action that a quest requires.</summary>
public enum QuestType
{
    Unlock = 1,
    Play = 2,
    Open = 3,
    Upgrade = 4,
    Collect = 5,
    Skip = 6,
    Use = 7,
    Repair = 8,
    Connect = 9,
}
