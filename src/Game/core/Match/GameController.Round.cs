namespace Marchwyn.Core;

public sealed partial class GameController
{
    public void RestartGame()
    {
    }

    public void StartNewRound()
    {
    }

    /// <summary>The host lets the friends begin.</summary>
    public void StartFriendsMatch()
    {
    }

    public void SetServerStartTime()
    {
    }

    /// <summary>Leaves the match.</summary>
    public void CancelGame(bool forceCancel, bool skipWaitingTime)
    {
    }

    public void CheckGameFinishQuests()
    {
    }
}
