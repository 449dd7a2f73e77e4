namespace Marchwyn.AI;

/// <summary>A bot's current activity.</summary>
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
