namespace Marchwyn.Network;

using System.Buffers.Binary;

public sealed partial class NetworkSwarmGroup
{
    private const double ClockTick = 0.001;
    private const int MaxTicksAhead = 2_000;
    private const int MaxTicksBehind = 60_000;

    private readonly SentArmyState sentState = new();
    private readonly HashSet<int> announcedSwarms = [];
    private double? lastReceivePackage;
    private double? lastSendTime;
    private byte[] lastSendGroupUpdate = [];

    /// <summary>Sends the army's full state to one actor; -1: to all others.</summary>
    public void SendInitGroupUpdate(byte[] groupPackage, int targetId)
    {
        if (targetId == -1)
            view.Call(nameof(OnInitGroupUpdate), CallTarget.Others, groupPackage, targetId);
        else if (Multiplayer.Client.Room.Find(targetId) is { } asker)
            view.Call(nameof(OnInitGroupUpdate), asker, groupPackage, targetId);
    }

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

    /// <summary>From the owner when the army is created, from the master for a player who asked.</summary>
    [RemoteCall]
    private void OnInitGroupUpdate(byte[] payload, int targetId, MessageInfo info)
    {
        if (!(info.IsFromOwner || info.IsFromMaster) || GroupPackage.ReadBytes(payload) is not { } package)
            return;
        if (!info.IsFromMaster && !TryLimitToNewSwarms(package))
            return;
        // a former master's answer can replace a newer state
        if (info.IsFromMaster && Multiplayer.Client.IsMaster)
            corrections.Request(info.Sender.Actor);
        else if (targetId != -1 && info.IsFromMaster && info.Sender != Multiplayer.Client.Room.Master)
            SendRequestOnGroupInit(targetId);
        if (life != Life.Dead)
            swarmGroupController.OnInitGroupUpdate(package, targetId);
    }

    [RemoteCall]
    private void OnRequestInitGroupUpdate(int actorId, MessageInfo info)
    {
        if (actorId != info.Sender.Actor)
            return;
        // the owner of a friends' code leads its room from his entry on: nobody but the army's owner knows its state
        if (info.Sender.IsLocal && view.Owner is { IsLocal: false } owner)
            view.Call(nameof(OnRequestInitGroupUpdate), owner, actorId);
        else
            stateRequests.Request(actorId);
    }

    [RemoteCall(From = Sender.Master)]
    private void OnGroupUpdate(byte[] payload, MessageInfo info)
    {
        if (
            GroupPackage.ReadBytes(payload) is not { } package
            || !IsPlausible(package.Timestamp, info.SentAt)
            || !IsLater(package.Timestamp, lastReceivePackage)
        )
            return;
        lastReceivePackage = package.Timestamp;
        // only a respawn ends a death: a former master may not have heard of this one
        if (life == Life.Dead)
            return;
        // a joiner who is appointed at once has no state of its own to prefer
        if ((life == Life.NotSeen && !swarmGroupController.IsAlive()) || !Overrule(info))
            swarmGroupController.OnGroupUpdate(package);
    }

    /// <summary>Makes the master send the state at the end of the frame, changed or not.</summary>
    private void ResendState()
    {
        sentState.Clear();
        lastSendGroupUpdate = [];
    }

    /// <summary>
    /// An owner only announces each swarm that he created active, once and as he created it; all later states are the
    /// master's. False when nothing of the package is left.
    /// </summary>
    private bool TryLimitToNewSwarms(GroupPackage package)
    {
        package.SwarmPackages.RemoveAll(swarm => !TryLimitToCreation(swarm));
        return package.SwarmPackages.Count > 0;
    }

    private bool TryLimitToCreation(SwarmPackage swarm)
    {
        if (
            swarmGroupController.GetSwarmFromGroupPool(swarm.SwarmID)?.Get<NetworkView>() is not { } swarmView
            || UnitValues.FromCreationData(swarmView.CreationData) is not { IsActive: true } created
            || !announcedSwarms.Add(swarm.SwarmID)
        )
            return false;
        swarm.BoidCount = created.BoidCount;
        swarm.ShieldStateByte = created.ShieldStatesByte;
        LimitToStartProtection(swarm);
        return true;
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

    /// <summary>
    /// A timestamp far from the message's own time would make receivers drop the packages of all later masters.
    /// </summary>
    private static bool IsPlausible(double time, int sentAt) =>
        unchecked(ToTicks(time) - sentAt) is >= -MaxTicksBehind and <= MaxTicksAhead;

    // the shared clock wraps after 25 days, so times are compared by their difference
    private static bool IsLater(double time, double? than) =>
        than is not { } last || unchecked(ToTicks(time) - ToTicks(last)) > 0;

    private static int ToTicks(double time) => unchecked((int)(long)Math.Round(time / ClockTick));
}
