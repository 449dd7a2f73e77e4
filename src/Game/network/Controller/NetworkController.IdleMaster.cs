namespace Marchwyn.Network;

/// <summary>What a client does about a master who is there and keeps his role, but does nothing with it.</summary>
public sealed partial class NetworkController
{
    /// <summary>How long a claim of the master's role may take.</summary>
    private const float ClaimSeconds = 5;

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
}
