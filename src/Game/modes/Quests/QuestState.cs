namespace Marchwyn.Modes;

/// <summary>Done: its reward is waiting.</summary>
public enum QuestState
{
    Open,
    Done,
    Rewarded,
}
