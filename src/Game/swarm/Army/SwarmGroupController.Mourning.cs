namespace Marchwyn.SwarmLogic;

/// <summary>What follows the army's end, until it comes back.</summary>
public sealed partial class SwarmGroupController
{
    private const float SecondsAtStone = 3;
    private const float SecondsAtStoneOfVictim = 4;
    private const float SecondsUntilBotReturns = 5;
    private const int DialogThatKeepsBotsDead = 9;
    private const int FirstBotNumber = 1000;

    private Routine? mourning;

    public void PlayDeathAnimation(
        int groupId,
        int winnerGroupId,
        Vector3 lastPosition,
        bool isWinner,
        Color killedColor
    )
    {
        mourning?.Stop();
        mourning = StartRoutine(
            isPlayerGroup
                ? Mourn(winnerGroupId, lastPosition)
                : ReturnBot(isWinner ? SecondsAtStoneOfVictim : SecondsAtStone)
        );
    }

    /// <summary>Everybody sees it.</summary>
    private void PlaceStone(Vector3 place)
    {
        if (FXPool.Instance.OrNull()?.GetPooledObject(FXPool.PoolType.TombStoneFx) is not { } stone)
            return;
        stone.Position = place;
        stone.SetActive(true);
        stone.Get<Tombstone>()?.Init(GroupColor, IsMine());
    }

    /// <summary>The player looks at the place, then at his killer. From there he comes back when he wants to.</summary>
    private IEnumerator<Wait> Mourn(int winnerGroupId, Vector3 lastPosition)
    {
        CameraController.Instance.OrNull()?.ZoomToLastSwarm(lastPosition, false);
        OnFocusOnDeathPosition?.Invoke(true);
        yield return Wait.Seconds(winnerGroupId == groupID ? SecondsAtStoneOfVictim : SecondsAtStone);

        var winner = SwarmsController.Instance.OrNull()?.GetSwarmGroupByID(winnerGroupId) ?? this;
        CameraController.Instance.OrNull()?.FollowSwarm(winner, true);
        GUIController.Instance.OrNull()?.ShowKilledByAndRespawnDelayed(winner.Describe(), winner);
        OnFocusOnDeathPosition?.Invoke(false);
        if (GameState.Instance.CurrentPlayMode is GameState.PlayMode.Battle or GameState.PlayMode.Endless)
            GameController.Instance.RegisterDeath();
    }

    private IEnumerator<Wait> ReturnBot(float secondsAtStone)
    {
        yield return Wait.Seconds(secondsAtStone);
        SwitchEyes(false);
        if (TutorialController.Instance.CurrentDialogIndex == DialogThatKeepsBotsDead)
            yield break;
        yield return Wait.Seconds(SecondsUntilBotReturns);

        // another client may be the master by now, and look after it
        if (view.IsMine && !IsAlive())
            DelayedBotRespawn();
    }

    /// <summary>The last master has left with the bot's way back: this one takes it up.</summary>
    private void TakeOverDeadBot()
    {
        if (IsAlive())
            return;
        mourning?.Stop();
        mourning = StartRoutine(ReturnBot(0));
    }

    /// <summary>Who leads the army, as others are told.</summary>
    private PlayerData Describe()
    {
        if (isPlayerGroup && view.Owner is { } owner)
            return new PlayerData
            {
                PlayerID = owner.UserId,
                PlayerName = owner.Nickname,
                AvatarUrl = owner.Properties.Get("url", "") ?? "",
                PlayerLevel = owner.Properties.Get("level", 1),
            };
        string name = GetPlayerName();
        return new PlayerData { PlayerID = $"{unchecked(TextHash.Of(name) + FirstBotNumber)}", PlayerName = name };
    }
}
