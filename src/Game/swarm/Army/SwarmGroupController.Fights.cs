/*
 * Passes fights between two swarms from the master's decision to their effect. SendFightSwarms
 * hands a fight to networkSwarmGroup, or turns a sword hit on the golden goat into a collision.
 * RequestFightSwarms looks both swarms up by id, applies the fight and then raises
 * OnSwarmWonFight.
 */
namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>Fights: the master decides them, every client applies them to its own copies.</summary>
public sealed partial class SwarmGroupController
{
    public void SendFightSwarms(
        int winningSwarmId,
        int losingSwarmId,
        bool stunned,
        int damageOverride,
        FightType fightType
    )
    {
        var swarms = SwarmsController.Instance;
        // Both swarms must be known for the goat's case, because the collision is sent with their
        // group ids. Otherwise the fight goes the usual way.
        if (
            fightType == FightType.Sword
            && swarms.GetSwarmControllerOfSwarmId(losingSwarmId) is { IsGoldenGoat: true } goat
            && swarms.GetSwarmControllerOfSwarmId(winningSwarmId) is { } attacker
        )
            SendGoldenGoatCollision(goat.GetGroupId(), attacker.GetGroupId());
        else
            networkSwarmGroup.SendFightSwarms(winningSwarmId, losingSwarmId, stunned, damageOverride, fightType);
    }

    public void RequestFightSwarms(
        int winningSwarmId,
        int losingSwarmId,
        bool stunned,
        int damageOverride,
        FightType fightType
    )
    {
        // Ids that no longer lead to a fight are logged and change nothing.
        if (SwarmFight.Find(winningSwarmId, losingSwarmId, fightType) is not { } fight)
        {
            DebugController.LogWarning(
                "### RequestFightSwarms - swarm lose or win is null"
                    + $" - swarmIDWinning: {winningSwarmId} swarmIDLosing: {losingSwarmId}"
            );
            return;
        }
        int taken = fight.Apply(stunned, damageOverride);
        OnSwarmWonFight?.Invoke(fight.Winner, taken);
    }

    /// <summary>Tells the local player what his swarm has won or lost in a fight.</summary>
    internal static void ReportToLocalPlayer(SwarmController winner, SwarmController loser, int taken)
    {
        // The master owns the bots' swarms as well, so ownership alone wouldn't single out the
        // local player.
        if (winner.IsPlayerSwarm() && winner.IsMine())
        {
            MissionController.Instance.CheckMission(MissionType.Battle, MissionTarget.Soldier, taken);
            OnSwarmDealDamage?.Invoke(winner, loser, taken);
        }
        if (loser.IsPlayerSwarm() && loser.IsMine())
            OnSwarmReceiveDamage?.Invoke(loser, winner, taken);
    }
}
