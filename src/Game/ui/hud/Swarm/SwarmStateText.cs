namespace Marchwyn.UI;

/// <summary>A debug label for a swarm's state.</summary>
public sealed class SwarmStateText : Component
{
    [PublicAPI]
    public void SetSwarmState(SwarmController.SwarmState swarmState, SwarmController.SubSwarmState subState) =>
        Get<Text>()?.Value = $"State {swarmState} ({subState})";
}
