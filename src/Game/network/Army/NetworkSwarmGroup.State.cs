namespace Marchwyn.Network;

public sealed partial class NetworkSwarmGroup
{
    private double? lastReceivePackage;
    private byte[] lastSendGroupUpdate = [];

    /// <summary>The whole state of the army for one player, or for all others: -1.</summary>
    public void SendInitGroupUpdate(byte[] groupPackage, int targetId) =>
        view.Call(nameof(OnInitGroupUpdate), CallTarget.Others, groupPackage, targetId);

    /// <summary>Asks the master for the army's state.</summary>
    public void SendRequestOnGroupInit(int actorId) => view.Call(nameof(OnRequestInitGroupUpdate), CallTarget.Master, actorId);

    public void SendGroupUpdate(byte[] groupPackage, RequestType requestType)
    {
        if (groupPackage.AsSpan().SequenceEqual(lastSendGroupUpdate))
            return;
        view.Call(nameof(OnGroupUpdate), CallTarget.Others, groupPackage);
        lastSendGroupUpdate = groupPackage;
    }

    /// <summary>From the owner when the army comes, from the master for a player who asked.</summary>
    [RemoteCall]
    private void OnInitGroupUpdate(byte[] payload, int targetId, MessageInfo info)
    {
        if ((info.IsFromOwner || info.IsFromMaster) && GroupPackage.ReadBytes(payload) is { } package)
            swarmGroupController.OnInitGroupUpdate(package, targetId);
    }

    [RemoteCall]
    private void OnRequestInitGroupUpdate(int actorId) => swarmGroupController.RequestOnGroupUpdateForNewPlayer(actorId);

    [RemoteCall(From = Sender.Master)]
    private void OnGroupUpdate(byte[] payload)
    {
        if (GroupPackage.ReadBytes(payload) is not { } package || !IsNewer(package.Timestamp))
            return;
        lastReceivePackage = package.Timestamp;
        swarmGroupController.OnGroupUpdate(package);
    }

    // the shared clock wraps after 25 days, so the difference tells what is later
    private bool IsNewer(double timestamp) =>
        lastReceivePackage is not { } last || unchecked((int)(long)(timestamp * 1000) - (int)(long)(last * 1000)) > 0;
}
