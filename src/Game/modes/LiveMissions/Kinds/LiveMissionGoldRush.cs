namespace Marchwyn.LiveMission;

/// <summary>A race for gold. Coins are local to each client, so their finder reports them.</summary>
public sealed class LiveMissionGoldRush : TargetMission
{
    // nobody finds more at once, or walks so fast from one coin to the next
    private const int MaxCoinsAtOnce = 4;
    private const int MinSecondsToTarget = 20;

    private static int RichestCoin => (int)MathF.Ceiling(Balancing.Instance.InGameLevelGoldValue.Y);

    public override void TakeReport(int armyId, int value, in MessageInfo info)
    {
        int start = unchecked(EndTimeStamp - LiveMissionData.DurationInSeconds * 1000);
        int seconds = Math.Max(0, unchecked(info.SentAt - start) / 1000);
        int possible = (MaxCoinsAtOnce * RichestCoin) + (LiveMissionData.TargetValue * seconds / MinSecondsToTarget);
        if (info.Sender.IsLocal || LiveMissionScore.GetCurrentScore().GetValueOrDefault(armyId) + value <= possible)
            AddPlayerGoldScore(armyId, value);
        else
            DebugController.LogWarning($"A mission score is ignored: {info.Sender} can't have found so much gold yet");
    }

    public void AddPlayerGoldScore(int playerId, int amount)
    {
        if (amount >= 0 && amount <= RichestCoin)
            Score(playerId, amount);
        else
            DebugController.LogWarning($"A mission score is ignored: no coin is worth {amount}");
    }

    protected override void Subscribe() => CollectableGold.OnPlayerPickedUpGold += HandleOnLiveMissionPlayerPickupEvent;

    protected override void Unsubscribe() =>
        CollectableGold.OnPlayerPickedUpGold -= HandleOnLiveMissionPlayerPickupEvent;

    private void HandleOnLiveMissionPlayerPickupEvent(int playerId, int amount, Vector3 origin, bool isPlayerSwarm)
    {
        if (playerId == LocalActor || (!isPlayerSwarm && Multiplayer.Client.IsMaster))
            Controller.SendOnLiveMissionPlayerPickupEvent(LiveMissionType, playerId, amount);
    }
}
