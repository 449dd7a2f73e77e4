namespace Marchwyn.Network;

/// <summary>What a client does about a master who is there and keeps his role, but does nothing with it.</summary>
public sealed partial class NetworkController
{
    /// <summary>How long a claim of the master's role may take.</summary>
    private const float ClaimSeconds = 5;

    /// <summary>
    /// Anybody can know a friends' code and be the first in its room. But until the match begins, the server gives the
    /// role to the player whose code it is.
    /// </summary>
    internal bool IsInOwnFriendsRoom => RequestedCode is not null && Client.Room.Name == JoinRoomCode;

    /// <summary>The player gets a match of his own at once, unless he looked for his friends.</summary>
    private void LeaveIdleMaster()
    {
        if (RequestedCode is not null)
            AbortMatchEntry(showError: true, JoinFailure.NoSuchRoom);
        else
            StartRoutine(MoveToOwnRoom());
    }

    private IEnumerator<Wait> MoveToOwnRoom()
    {
        isStillJoinOrCreateRoom = true;
        Client.LeaveRoom();
        // the arena may have been that of another league
        SetMap();
        yield return UntilReady(null, LobbyTimeoutSeconds);
        StartAnotherAttemptToCreateNewRoom(JoinFailure.NoSuchRoom);
        yield return StartRoutine(WaitForRoom());
    }

    /// <summary>Keeps the role, and the room open for friends only, until the match begins.</summary>
    private IEnumerator<Wait> LeadOwnFriendsRoom()
    {
        // a host who was away may have started it without knowing that he was replaced
        while (Client.IsInRoom && IsInOwnFriendsRoom && !GameController.Instance.IsRoundStartReceived)
        {
            if (!Client.IsMaster)
                GetMasterClient();
            else if (IsWaitingForFriends && Client.Room is not { IsOpen: true, IsVisible: false })
                Client.SetRoomAccess(isOpen: true, isVisible: false);
            yield return Wait.Seconds(1);
        }
    }
}
