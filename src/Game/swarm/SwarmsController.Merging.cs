namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmsController
{
    /// <summary>Two swarms of one army overlap: they become one, with the hero's as the one that stays.</summary>
    public void FinishMerge(SwarmController swarm1, SwarmController swarm2)
    {
        // both report it; and whoever bursts forward, aims or teleports stays apart
        if (
            !Multiplayer.Client.IsMaster
            || swarm1.GetSwarmId() > swarm2.GetSwarmId()
            || swarm1.GetGroupId() != swarm2.GetGroupId()
            || swarm1.CurrentSwarmState != SwarmController.SwarmState.Normal
            || swarm2.CurrentSwarmState != SwarmController.SwarmState.Normal
        )
            return;
        var (survivor, absorbed) = swarm1.HasHero ? (swarm1, swarm2) : (swarm2, swarm1);
        GetSwarmGroupByID(swarm1.GetGroupId())?.FinishMergeSwarms(survivor, absorbed);
    }
}
