namespace Marchwyn.Network;

using System.Buffers.Binary;

public sealed partial class NetworkSwarmGroup
{
    private const double ClockTick = 0.001;

    private readonly SentArmyState sentState = new();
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
        sentState.Record(swarmGroupController.GetSwarms());
        if (groupPackage.AsSpan().SequenceEqual(lastSendGroupUpdate))
            return;
        lastSendGroupUpdate = groupPackage;
        view.Call(nameof(OnGroupUpdate), CallTarget.Others, WithNewestTimestamp(groupPackage));
    }

    /// <summary>From the owner when the army comes, from the master for a player who asked.</summary>
    [RemoteCall]
    private void OnInitGroupUpdate(byte[] payload, int targetId, MessageInfo info)
    {
        if (!(info.IsFromOwner || info.IsFromMaster) || GroupPackage.ReadBytes(payload) is not { } package)
            return;
        if (!info.IsFromMaster)
            package.SwarmPackages.ForEach(LimitToStartProtection);
        if (life != Life.Dead)
            swarmGroupController.OnInitGroupUpdate(package, targetId);
    }

    [RemoteCall]
    private void OnRequestInitGroupUpdate(int actorId) =>
        swarmGroupController.RequestOnGroupUpdateForNewPlayer(actorId);

    [RemoteCall(From = Sender.Master)]
    private void OnGroupUpdate(byte[] payload, MessageInfo info)
    {
        if (GroupPackage.ReadBytes(payload) is not { } package || !IsLater(package.Timestamp, lastReceivePackage))
            return;
        lastReceivePackage = package.Timestamp;
        // only a respawn ends a death: a former master may not have heard of this one
        if (!Overrule(info) && life != Life.Dead)
            swarmGroupController.OnGroupUpdate(package);
    }

    /// <summary>Makes the master send the state at the end of the frame, changed or not.</summary>
    private void ResendState()
    {
        sentState.Clear();
        lastSendGroupUpdate = [];
    }

    /// <summary>An owner can claim no more for a new swarm than its start protection.</summary>
    private void LimitToStartProtection(SwarmPackage swarm)
    {
        if (swarm.SubSwarmState != SwarmController.SubSwarmState.Invincible)
            swarm.SubSwarmState = SwarmController.SubSwarmState.Normal;
        swarm.ProtectionSeconds = Math.Min(swarm.ProtectionSeconds, swarmGroupController.GetInvincibleTimeForRespawn());
        swarm.IsProtectiveShield = false;
    }

    /// <summary>
    /// Receivers drop a package that is no newer than their last one. Several changes can fall into one clock tick, and
    /// the last master's clock may have been ahead of this one.
    /// </summary>
    private byte[] WithNewestTimestamp(byte[] groupPackage)
    {
        if (lastReceivePackage is { } received && IsLater(received, lastSendTime))
            lastSendTime = received;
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
