/*
 * Shows the bomb button and counts a kill only if a bomb caused it and the victim isn't the
 * killer.
 */
namespace Marchwyn.LiveMission;

/// <summary>Kills with bombs count.</summary>
public sealed class LiveMissionMineMarathon : KillMission
{
    public override bool HasBombButton => true;

    protected override bool Counts(int victimId, int killerId, SwarmController.HitByType hitByType) =>
        victimId != killerId
        && hitByType is SwarmController.HitByType.Bomb or SwarmController.HitByType.BombByRangeAttack;
}
