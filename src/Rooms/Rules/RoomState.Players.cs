namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomState
{
    private readonly List<RoomSeat> players = [];
    private int lastActor;
    private int[] everybody = [];
    private int[] selected = [];

    /// <summary>Actor number of the master; 0 in an empty room.</summary>
    public int Master => master.Actor;

    public int PlayerCount => players.Count;

    /// <summary>Lets a player in, or says why not. The first one in has created the room.</summary>
    public JoinFailure? Enter(string userId, PlayerCard card, out int actor)
    {
        actor = 0;
        bool isCreated = lastActor == 0;
        if (!isCreated && !options.IsOpen)
            return JoinFailure.Closed;
        if (players.Count >= Math.Min(options.MaxPlayers, limits.Players))
            return JoinFailure.Full;
        if (!Fits(card.Properties) || !Fits(options.Properties))
            return JoinFailure.BadRequest;
        if (FreeActor() is not { } free || !joins.TryAcquire())
            return JoinFailure.Full;

        actor = lastActor = free;
        var player = new RoomSeat(actor, userId, card);
        players.Add(player);
        if (Master == 0)
            master.Assign(actor);
        // a master who was alone has had nobody to send anything to
        if (players.Count == 2)
            master.RecordActivity(Master);
        PlayersChanged();
        Welcome(player, isCreated);
        writer.Start(ServerMessage.PlayerJoined);
        player.Record.Write(writer);
        SendToOthers(player);
        return null;
    }

    /// <summary>Takes a player out, by its wish or because its connection is lost.</summary>
    public void Leave(int actor)
    {
        if (Find(actor) is not { } player)
            return;
        players.Remove(player);
        PlayersChanged();
        if (Master == actor)
            ChangeMaster(players.Count == 0 ? 0 : players[0].Actor);
        ForgetObjectsOf(actor);
        history.ReleaseShare(actor);
        writer.Start(ServerMessage.PlayerLeft);
        writer.UShort(actor);
        SendToAll();
    }

    private void Welcome(RoomSeat player, bool isCreated)
    {
        writer.Start(ServerMessage.Joined);
        new RoomWelcome(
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
        foreach (var entry in history.Entries)
            output.Send([player.Actor], entry.Message, isReliable: true);
    }

    private string? LeaveOnRequest(RoomSeat player, ref MessageReader reader)
    {
        if (!reader.IsComplete)
            return Unreadable;
        Leave(player.Actor);
        writer.Start(ServerMessage.Left);
        output.Send([player.Actor], writer.Written, isReliable: true);
        return null;
    }

    /// <summary>The master hands the role to anybody; another player can only claim it from a silent master.</summary>
    private string? AppointMaster(RoomSeat player, ref MessageReader reader)
    {
        int actor = reader.UShort();
        if (!reader.IsComplete)
            return Unreadable;
        bool isClaim = actor == player.Actor;
        if (!isClaim && !SpeaksAsMaster(player))
            return "only the master appoints another player";
        bool isGranted = player.Actor == Master || (isClaim && master.IsSilent);
        // the successor may have left meanwhile
        if (isGranted && Find(actor) is not null && actor != Master)
            ChangeMaster(actor);
        return null;
    }

    private void ChangeMaster(int actor)
    {
        master.Assign(actor);
        writer.Start(ServerMessage.MasterChanged);
        writer.UShort(actor);
        SendToAll();
    }

    private bool SpeaksAsMaster(RoomSeat player) => master.HasAuthority(player.Actor);

    private RoomSeat? Find(int actor)
    {
        foreach (var player in players)
        {
            if (player.Actor == actor)
                return player;
        }
        return null;
    }

    private int? FreeActor()
    {
        for (int step = 1; step <= ObjectIds.MaxActor; step++)
        {
            int actor = (lastActor + step - 1) % ObjectIds.MaxActor + 1;
            if (Find(actor) is null && !objects.Keys.Any(id => ObjectIds.AllocatorOf(id) == actor))
                return actor;
        }
        return null;
    }

    private void PlayersChanged()
    {
        everybody = [.. players.Select(player => player.Actor)];
        selected = new int[players.Count];
        Revision++;
    }

    private void SendToAll(bool isReliable = true)
    {
        if (everybody.Length > 0)
            output.Send(everybody, writer.Written, isReliable);
    }

    private void SendToOthers(RoomSeat sender, bool isReliable = true)
    {
        int count = 0;
        foreach (int actor in everybody)
        {
            if (actor != sender.Actor)
                selected[count++] = actor;
        }
        if (count > 0)
            output.Send(selected.AsSpan(0, count), writer.Written, isReliable);
    }
}
