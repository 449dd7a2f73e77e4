/*
 * Names a bot's possible strategies; RefillEnergy is the zero value.
 */
namespace Marchwyn.AI;

public enum AiStrategy
{
    RefillEnergy,
    RecruitSoldiers,
    Flee,
    HuntEnemy,
    Search,
    EndGame,
}
