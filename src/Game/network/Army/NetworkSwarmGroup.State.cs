namespace Marchwyn.Network;

using System.Buffers.Binary;

public sealed partial class NetworkSwarmGroup
{
    private const double ClockTick = 0.001;

    private double? lastReceivePackage;
    private double? lastSendTime;
    private byte[] lastSendGroupUpdate = [];

    /// <summary>The whole state of the army for one player, or for all others: -1.</summary>
    public void SendInitGroupUpdate(byte[] groupPackage, int targetId) =>
        view.Call(nameof(OnInitGroupUpdate), CallTarget.Others, groupPackage, targetId);

    /// <summary>Asks the master for the army's state.</summary>
    public void SendRequestOnGroupInit(int actorId) =>
        view.Call(nameof(OnRequestInitGroupUpdate), CallTarget.Master, actorId);

    public void SendGroupUpdate(byte[] groupPackage, RequestType requestType)
    {
        if (groupPackage.AsSpan().SequenceEqual(lastSendGroupUpdate))
            return;
        lastSendGroupUpdate = groupPackage;
        view.Call(nameof(OnGroupUpdate), CallTarget.Others, SetLater(groupPackage));
    }

    /// <summary>From the owner when the army comes, from the master for a player who asked.</summary>
    [RemoteCall]
    private void OnInitGroupUpdate(byte[] payload, int targetId, MessageInfo info)
    {
        if ((info.IsFromOwner || info.IsFromMaster) && GroupPackage.ReadBytes(payload) is { } package)
            swarmGroupController.OnInitGroupUpdate(package, targetId);
    }

    [RemoteCall]
    private void OnRequestInitGroupUpdate(int actorId) =>
        swarmGroupController.RequestOnGroupUpdateForNewPlayer(actorId);

    [RemoteCall(From = Sender.Master)]
    private void OnGroupUpdate(byte[] payload)
    {
        if (GroupPackage.ReadBytes(payload) is not { } package || !IsLater(package.Timestamp, lastReceivePackage))
            return;
        lastReceivePackage = package.Timestamp;
        swarmGroupController.OnGroupUpdate(package);
    }

    /// <summary>Several changes can fall into one tick of the clock, and receivers drop what is no later than the last one.</summary>
    private byte[] SetLater(byte[] groupPackage)
    {
        double time = BinaryPrimitives.ReadDoubleLittleEndian(groupPackage);
        if (lastSendTime is { } last && !IsLater(time, last))
        {
            time = last + ClockTick;
            groupPackage = [.. groupPackage];
            BinaryPrimitives.WriteDoubleLittleEndian(groupPackage, time);
        }
        lastSendTime = time;
        return groupPackage;
    }

    // the shared clock wraps after 25 days, so the difference tells what is later
    private static bool IsLater(double time, double? than) =>
        than is not { } last || unchecked(ToTicks(time) - ToTicks(last)) > 0;

    private static int ToTicks(double time) => unchecked((int)(long)Math.Round(time / ClockTick));
}
