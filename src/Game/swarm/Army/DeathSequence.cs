namespace Marchwyn.SwarmLogic;

/// <summary>
/// What follows an army's death on its owner's client: the killed-by screen for a player, the respawn for a bot.
/// </summary>
/// <param name="onFocusChanged">Called when the camera turns to the place of death, and when it leaves it.</param>
internal sealed class DeathSequence(SwarmGroupController army, NetworkView view, Action<bool> onFocusChanged)
{
    private const float TombstoneSeconds = 3;
    private const float WinnerTombstoneSeconds = 4;
    private const float BotRespawnDelaySeconds = 5;

    private Routine? routine;

    public bool IsRunning => routine is { IsDone: false };

    /// <param name="isWinner">The local player made the kill.</param>
    public void Start(int winnerId, Vector3 position, bool isWinner) =>
        Run(
            army.IsPlayerGroup()
                ? ShowKiller(winnerId, position)
                : RespawnBot(isWinner ? WinnerTombstoneSeconds : TombstoneSeconds)
        );

    /// <summary>For a new master: the respawn of a dead bot was pending on the previous one.</summary>
    public void ResumeBotRespawn() => Run(RespawnBot(0));

    /// <summary>A forced respawn cuts the sequence short.</summary>
    public void Cancel()
    {
        if (IsRunning && army.IsPlayerGroup())
            EndPlayerSequence();
        routine?.Stop();
    }

    private void Run(IEnumerator<Wait> steps)
    {
        routine?.Stop();
        routine = army.StartRoutine(steps);
    }

    /// <summary>The camera shows the tombstone, then the killer. The killed-by screen starts the respawn.</summary>
    private IEnumerator<Wait> ShowKiller(int winnerId, Vector3 position)
    {
        CameraController.Instance.ZoomToLastSwarm(position, false);
        onFocusChanged(true);
        // a bomb also hits the army that dropped it
        bool isOwnFault = winnerId == army.GetGroupID();
        // he may leave the match before the screen opens
        var winner = SwarmsController.Instance.GetSwarmGroupByID(winnerId);
        var player = winner?.Object.GetRequired<NetworkView>().Owner;
        string? name = isOwnFault
            ? Helpers.GetLocalizedString("KilledBy.Self")
            : player?.Nickname ?? winner?.GetPlayerName();
        yield return Wait.Seconds(isOwnFault ? WinnerTombstoneSeconds : TombstoneSeconds);

        if (winner.Exists())
            CameraController.Instance.FollowSwarm(winner, true);
        GUIController.Instance.ShowKilledByAndRespawnDelayed(name, player, isOwnFault ? null : winner.OrNull());
        EndPlayerSequence();
    }

    private void EndPlayerSequence()
    {
        onFocusChanged(false);
        if (GameState.Instance.IsBattleOrEndless)
            GameController.Instance.RegisterDeath();
    }

    private IEnumerator<Wait> RespawnBot(float tombstoneSeconds)
    {
        yield return Wait.Seconds(tombstoneSeconds);
        army.SetAI(false);
        if (TutorialController.Instance.CurrentDialogIndex == TutorialDialogs.FirstSkill)
            yield break;
        yield return Wait.Seconds(BotRespawnDelaySeconds);

        // another client may have become the master during the wait, and respawns the bot itself
        if (view.IsMine && !army.IsAlive())
            army.DelayedBotRespawn();
    }
}
