namespace Marchwyn.AI;

/// <summary>The priorities of a bot's goals; the highest wins.</summary>
public enum AiPriorities
{
    Irrelevant = 0,
    SearchEnemies = 4,
    SearchPowerup = 5,
    AttackWeak = 6,
    RecruitSoldiers = 7,
    RefillEnergy = 8,
    Flee = 9,
    EvasiveMovement = 10,
}
