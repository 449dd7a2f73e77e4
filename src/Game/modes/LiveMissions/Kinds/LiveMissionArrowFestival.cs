/*
 * Leaves out kills in which victim and killer are the same, so an army cannot score by its own
 * death.
 */
namespace Marchwyn.LiveMission;

/// <summary>Kills with the range attack count.</summary>
public sealed class LiveMissionArrowFestival : KillMission
{
    public override bool LendsRangeAttack => true;

    protected override bool Counts(int victimId, int killerId, SwarmController.HitByType hitByType) =>
        victimId != killerId && hitByType == SwarmController.HitByType.RangeAttack;
}
