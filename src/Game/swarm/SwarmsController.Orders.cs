/*
 * Passes one order on to the armies in swarmGroups, skipping those that no longer exist. The two
 * tutorial methods join FrezzeSwarms with the armies' AI, so that walking and deciding stop and
 * resume together.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmsController
{
    /// <summary>Everybody stands, or may walk again.</summary>
    public void FrezzeSwarms(bool isFreezed)
    {
        foreach (var army in swarmGroups)
        {
            if (!army.Exists())
                continue;
            foreach (var swarm in army.GetSwarms())
            {
                // Reaches only the swarms that are in an army now; one that joins later is not
                // touched by this call.
                swarm.CanMoveSwarm = !isFreezed;
                // Idle is set on release too, so a swarm starts from standing either way.
                swarm.SetAnimationToBoids(SwarmController.SwarmAnimation.Idle, Vector3.UnitY);
            }
        }
    }

    public void DeactivateSwarmsLogicForTutorial()
    {
        FrezzeSwarms(true);
        foreach (var army in swarmGroups)
            army.OrNull()?.AiVision.OrNull()?.DisableAi();
    }

    public void ActivateSwarmsForTutorialLogic()
    {
        FrezzeSwarms(false);
        foreach (var army in swarmGroups)
            army.OrNull()?.AiVision.OrNull()?.EnableAi();
    }

    /// <summary>The player is stronger or weaker now: everybody else looks different to him.</summary>
    public void UpdateBotSwarms()
    {
        foreach (var army in swarmGroups)
        {
            if (army.Exists() && !army.IsMine())
                army.UpdateGroupSwarms();
        }
    }

    public void UpdateActiveSkills(LiveMissionType liveMissionType)
    {
        foreach (var army in swarmGroups)
            army.OrNull()?.UpdateActiveSkills(liveMissionType);
    }
}
