namespace Marchwyn.Modes;

/// <summary>Completed; the reward is not claimed yet.</summary>
public enum QuestState
{
    Open,
    Done,
    Rewarded,
}
