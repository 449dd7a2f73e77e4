namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

// Anybody can know a friends' code and be the first in its room. So until the match begins, the room is its owner's.
public sealed partial class RoomState
{
    private static readonly TimeSpan MaxMasterSilence = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan MaxOwnerSilence = TimeSpan.FromSeconds(8);

    private int codeOwner;
    private RoomOptions ownerRoom = new();
    private int timesLeftByOwner;

    /// <summary>
    /// The player whose friends' code is the room's name can still lead it: the match has not begun, and he has not
    /// already left those who were first twice. Once he may only have changed a card.
    /// </summary>
    public bool IsWaitingForOwner => options.IsOpen && !hasBegun && timesLeftByOwner < 2;

    /// <summary>
    /// Strangers wait for a moment in which the owner's game or line hangs, to begin the match and shut his friends out.
    /// </summary>
    private bool IsMasterSilent => master.IsSilentFor(IsOwnerBeforeMatch(Master) ? MaxOwnerSilence : MaxMasterSilence);

    private bool IsOwnerBeforeMatch(int actor) => actor == codeOwner && !hasBegun;

    private void TakeOwner(int actor, RoomOptions room)
    {
        (codeOwner, ownerRoom) = (actor, room);
        if (!hasBegun && players.Count > 0)
            OpenAnew();
    }

    private void LeaveToOthers(RoomSeat player)
    {
        if (player.Actor != codeOwner)
            return;
        if (creator != player.Record.UserId)
            timesLeftByOwner++;
        codeOwner = 0;
    }

    /// <summary>
    /// The owner gets the room as if he had just opened it: what others have set, created as its master or called there
    /// no longer counts. They stay, with their own objects, and so does the level.
    /// </summary>
    private void OpenAnew()
    {
        ReplaceProperties();
        (options.IsOpen, options.IsVisible) = (ownerRoom.IsOpen, ownerRoom.IsVisible);
        // they count towards the size of the properties
        options.LobbyProperties = ownerRoom.LobbyProperties;
        SendAccess();
        history.RemoveAll(entry => objects.GetValueOrDefault(entry.ObjectId) == 0);
        foreach (var (id, owner) in objects)
        {
            if (owner == 0)
                DestroyRoomObject(id);
        }
        Revision++;
    }

    private void ReplaceProperties()
    {
        var removed = options.Properties.Keys.Select(static key => KeyValuePair.Create(key, (object?)null));
        SendProperties(new PropertyTable(removed), allActors);
        options.Properties = new PropertyTable(ownerRoom.Properties);
        SendProperties(options.Properties, allActors);
    }
}
