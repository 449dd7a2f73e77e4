namespace Marchwyn.AI;

/// <summary>What a bot is up to.</summary>
public enum AiStates
{
    Flee,
    Energy,
    Recruit,
    Attack,
    PowerUp,
    Search,
    Idle,
    Evasion,
}
