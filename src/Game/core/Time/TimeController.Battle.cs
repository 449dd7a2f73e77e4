namespace Marchwyn.Core;

/// <summary>The battle timer. It counts from the room's opening time, so all clients show the same.</summary>
public sealed partial class TimeController
{
    public delegate void TimeIsRunningAction(bool isRunning);

    /// <summary>The battle timer starts, or has run out.</summary>
    public static event TimeIsRunningAction? OnTimeIsRunning;

    private bool isBattleTimeRunning;
    private int roomOpenSince;
    private Routine? battleTimer;

    /// <summary>The remaining round time; never below 0.</summary>
    public uint LeftTimeInSeconds { get; private set; }

    public void StartBattleTimer()
    {
        if (isBattleTimeRunning)
            return;
        battleTimer?.Stop();
        battleTimer = StartRoutine(RunBattleTimer());
    }

    public void StopBattleTimer() => isBattleTimeRunning = false;

    public uint GetRemainingTime()
    {
        // the room clock wraps, and may be slightly behind the opening time
        int elapsed = Math.Max(0, unchecked(Multiplayer.Client.Time - roomOpenSince) / 1000);
        return (uint)Math.Max(0, GetMaxRoundTimeInSeconds() - (long)elapsed);
    }

    public uint GetMaxRoundTimeInSeconds() => Balancing.Instance.RoundTimeInSeconds;

    private IEnumerator<Wait> RunBattleTimer()
    {
        OnTimeIsRunning?.Invoke(true);
        var client = Multiplayer.Client;
        while (client.IsInRoom && !client.Room.Properties.ContainsKey(GameController.RoomOpenKey))
            yield return Wait.Seconds(1);
        if (!client.IsInRoom)
            yield break;

        roomOpenSince = client.Room.Properties.Get<int>(GameController.RoomOpenKey);
        LeftTimeInSeconds = GetRemainingTime();
        isBattleTimeRunning = true;
        while (isBattleTimeRunning)
        {
            yield return Wait.Seconds(1);
            isBattleTimeRunning &= client.IsInRoom;
            if (!isBattleTimeRunning)
                yield break;
            LeftTimeInSeconds = GetRemainingTime();
            // without a play time the round ends by points only
            if (!Balancing.Instance.UsePlayTime)
                yield break;
            if (LeftTimeInSeconds == 0)
                EndByTime();
        }
    }

    private void EndByTime()
    {
        isBattleTimeRunning = false;
        IsGameRunning = false;
        OnTimeIsRunning?.Invoke(false);
        if (!TutorialController.Instance.IsInTutorial)
            LeaderboardController.Instance.TimeIsUp();
    }
}
