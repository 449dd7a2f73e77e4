namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    // streamed; it changes with each respawn
    private bool refreshFlag;

    public void OnNetworkInstantiate(MessageInfo info)
    {
    }

    public void OnNetworkSerializeView(NetworkStream stream, MessageInfo info)
    {
    }

    /// <summary>Counts anew; the master then tells the others, if that is wanted.</summary>
    public void UpdateGroup(NetworkSwarmGroup.RequestType requestType, bool sendGroupPackage)
    {
    }

    public byte[] GetGroupPackage(NetworkSwarmGroup.RequestType requestType) => new GroupPackage { RequestType = requestType }.WriteBytes();

    /// <summary>Sends the army's whole state; -1: to everybody.</summary>
    public void RequestOnGroupUpdateForNewPlayer(int targetId)
    {
    }

    public void OnInitGroupUpdate(GroupPackage groupPackage, int targetId)
    {
    }

    public void OnGroupUpdate(GroupPackage groupPackage)
    {
    }

    public void RefreshSkillsForOtherPlayer(int skillId1, int skillId2)
    {
    }
}
