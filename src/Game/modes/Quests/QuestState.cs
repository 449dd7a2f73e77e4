namespace Marchwyn.Modes;

/// <summary>A quest that is Done is completed, but its reward is not claimed yet.</summary>
public enum QuestState
{
    Open,
    Done,
    Rewarded,
}
