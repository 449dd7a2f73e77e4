namespace Marchwyn.AI;

/// <summary>What a bot turns to first.</summary>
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
