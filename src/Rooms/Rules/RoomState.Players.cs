namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomState
{
    private readonly List<RoomSeat> players = [];
    private string creator = "";
    private int lastActor;
    private int[] allActors = [];
    private int[] recipients = [];

    /// <summary>Actor number of the master; 0 in an empty room.</summary>
    public int Master => master.Actor;

    public int PlayerCount => players.Count;

    private int MaxPlayers => Math.Min(options.MaxPlayers, limits.Players);

    private bool IsFull => players.Count >= MaxPlayers;

    /// <summary>
    /// A player who is not in the room could not meet his friends in it: it is closed or full, or of another size than
    /// his own.
    /// </summary>
    public bool IsShutTo(string userId, int seats)
    {
        // a larger one would be filled with bots, more than its history holds: only the master would see them
        bool hasOtherSize = MaxPlayers != Math.Min(seats, limits.Players);
        return (!options.IsOpen || IsFull || hasOtherSize) && !Holds(userId);
    }

    /// <summary>
    /// Somebody else has opened the room, and those who share an address have taken more seats than are left. They may
    /// be friends at one home, or a stranger who keeps the friends out.
    /// </summary>
    /// <param name="address">The player's own: who shares it plays beside him, as in a school, and is no stranger.</param>
    public bool IsCrowdedFor(string userId, string? address)
    {
        var others = players.Where(player => player.Address != address).ToList();
        int sharing = others.Count - others.DistinctBy(player => player.Address).Count();
        return creator != userId && MaxPlayers - players.Count < sharing && !Holds(userId);
    }

    private bool Holds(string userId) => players.Exists(player => player.Record.UserId == userId);

    /// <summary>Adds a player, or returns why that fails. The first player is the room's creator.</summary>
    /// <param name="address">
    /// Tells players apart who come from different places; without one, each counts for himself.
    /// </param>
    /// <param name="ownRoom">The room that he would open, if this one's name is his friends' code.</param>
    public JoinFailure? Enter(
        string userId,
        PlayerInfo info,
        out int actor,
        string? address = null,
        RoomOptions? ownRoom = null
    )
    {
        actor = 0;
        bool isCreated = lastActor == 0;
        if (!isCreated && !options.IsOpen)
            return JoinFailure.Closed;
        if (IsFull)
            return JoinFailure.Full;
        if (
            !IsWithinLimits(info.Properties)
            || !IsWithinLimits(options)
            || (ownRoom != null && !IsWithinLimits(ownRoom))
        )
            return JoinFailure.BadRequest;
        if (FindFreeActor() is not { } free)
            return JoinFailure.Full;
        if (!joins.TryAcquire(address ?? userId, history.Entries.Sum(entry => entry.Message.Length)))
            return JoinFailure.Busy;

        if (isCreated)
            creator = userId;
        actor = lastActor = free;
        if (ownRoom != null)
            TakeOwner(actor, ownRoom);
        var player = new RoomSeat(actor, userId, address ?? userId, info) { EnteredAt = clock.Now };
        players.Add(player);
        if (Master == 0)
            master.Assign(actor);
        // a master sends nothing while it is alone, which must not count as silence
        if (players.Count == 2)
            master.RecordActivity(Master);
        UpdateRecipients();
        SendSnapshot(player, isCreated);
        writer.Start(ServerMessage.PlayerJoined);
        player.Record.Write(writer);
        SendToOthers(player);
        // before a stranger who was first hears of him, and begins
        if (IsOwnerBeforeMatch(actor) && Master != actor)
            ChangeMaster(actor);
        return null;
    }

    /// <summary>Removes a player who asked to leave or lost the connection.</summary>
    public void Leave(int actor)
    {
        if (Find(actor) is not { } player)
            return;
        players.Remove(player);
        output.Remove(actor);
        if (actor == codeOwner)
            codeOwner = 0;
        UpdateRecipients();
        if (Master == actor)
            ChangeMaster(players.Count == 0 ? 0 : players[0].Actor);
        RemoveObjectsOf(actor);
        history.ReleaseShare(actor);
        writer.Start(ServerMessage.PlayerLeft);
        writer.UShort(actor);
        SendToAll();
    }

    private void SendSnapshot(RoomSeat player, bool isCreated)
    {
        writer.Start(ServerMessage.Joined);
        new RoomSnapshot(
            name,
            isCreated,
            player.Actor,
            Master,
            clock.Now,
            levelNumber,
            level,
            options,
            [.. players.Select(other => other.Record)]
        ).Write(writer);
        output.Send([player.Actor], writer.Written, isReliable: true);
        output.Start(player.Actor, history.Entries.Select(entry => entry.Message));
    }

    private string? ConfirmBundle(RoomSeat player, ref MessageReader reader)
    {
        if (!reader.IsComplete)
            return Malformed;
        output.Confirm(player.Actor);
        return null;
    }

    private string? LeaveOnRequest(RoomSeat player, ref MessageReader reader)
    {
        if (!reader.IsComplete)
            return Malformed;
        // who lost the connection looks for his friends
        LeaveToOthers(player);
        Leave(player.Actor);
        writer.Start(ServerMessage.Left);
        output.Send([player.Actor], writer.Written, isReliable: true);
        return null;
    }

    /// <summary>
    /// The master hands the role to anybody; the others can only claim it from a silent master, for the first of them who
    /// is there, or a stranger would wait for such a moment. But until the match begins, the owner of a friends' code also
    /// gets it back when he was away.
    /// </summary>
    private string? AppointMaster(RoomSeat player, ref MessageReader reader)
    {
        int actor = reader.UShort();
        if (!reader.IsComplete)
            return Malformed;
        bool isClaim = actor == player.Actor;
        if (!isClaim && !HasMasterAuthority(player))
            return "only the master appoints another player";
        bool mayClaim = IsMasterSilent || IsOwnerBeforeMatch(actor);
        bool isGranted = player.Actor == Master || (isClaim && mayClaim);
        // the successor may have left meanwhile
        if (!isGranted || Find(actor) is null || actor == Master)
            return null;
        if (isClaim && !IsOwnerBeforeMatch(actor))
            actor = players.Find(IsActiveGuest)?.Actor ?? actor;
        if (IsOwnerBeforeMatch(actor))
            OpenAnew();
        // he would get it back and open the room anew, again and again
        if (!isClaim)
            LeaveToOthers(player);
        ChangeMaster(actor);
        return null;
    }

    private bool IsActiveGuest(RoomSeat player) =>
        player.Actor != Master && time.GetElapsedTime(player.ActiveAt) < MaxMasterSilence;

    private void ChangeMaster(int actor)
    {
        master.Assign(actor, keepsFormer: !IsOwnerBeforeMatch(actor));
        writer.Start(ServerMessage.MasterChanged);
        writer.UShort(actor);
        SendToAll();
    }

    private bool HasMasterAuthority(RoomSeat player) => master.HasAuthority(player.Actor);

    private RoomSeat? Find(int actor)
    {
        foreach (var player in players)
        {
            if (player.Actor == actor)
                return player;
        }
        return null;
    }

    private int? FindFreeActor()
    {
        for (int step = 1; step <= ObjectIds.MaxActor; step++)
        {
            int actor = (lastActor + step - 1) % ObjectIds.MaxActor + 1;
            if (Find(actor) is null && !objects.Keys.Any(id => ObjectIds.AllocatorOf(id) == actor))
                return actor;
        }
        return null;
    }

    private void UpdateRecipients()
    {
        allActors = [.. players.Select(player => player.Actor)];
        recipients = new int[players.Count];
        Revision++;
    }

    private void SendToAll(bool isReliable = true)
    {
        if (allActors.Length > 0)
            output.Send(allActors, writer.Written, isReliable);
    }

    private void SendToOthers(RoomSeat sender, bool isReliable = true)
    {
        int count = 0;
        foreach (int actor in allActors)
        {
            if (actor != sender.Actor)
                recipients[count++] = actor;
        }
        if (count > 0)
            output.Send(recipients.AsSpan(0, count), writer.Written, isReliable);
    }
}
