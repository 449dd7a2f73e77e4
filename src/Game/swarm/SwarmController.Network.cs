namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    private Vector3 correctPlayerPos;
    private bool sync;

    public void OnNetworkInstantiate(MessageInfo info)
    {
    }

    public void OnNetworkSerializeView(NetworkStream stream, MessageInfo info)
    {
    }

    /// <summary>The place that the owner told last.</summary>
    public Vector3 GetCorrectedSwarmPosition() => correctPlayerPos;

    public void EnableSync(bool isActive)
    {
        correctPlayerPos = currentPosition;
        sync = isActive;
    }

    public SwarmPackage GetSwarmDataPackage() => new() { SwarmID = swarmID };

    /// <summary>For a swarm that comes out of the pool because the package has it.</summary>
    public void InitPackage(SwarmPackage swarmPackage, Vector2 targetPoint, NetworkSwarmGroup.RequestType requestType)
    {
    }

    /// <summary>For a swarm that is on the island already.</summary>
    public void SetSwarmDataPackage(SwarmPackage swarmPackage, double timestamp, NetworkSwarmGroup.RequestType requestType)
    {
    }
}
