/*
 * Sends a pickup through the controller instead of scoring it on the spot; TakeReport then checks
 * the amount and adds it to the army's score.
 */
namespace Marchwyn.LiveMission;

/// <summary>A race for gold. Coins are local to each client, so their finder reports them.</summary>
public sealed class LiveMissionGoldRush : TargetMission
{
    public override void TakeReport(int armyId, int value, in MessageInfo info) => AddPlayerGoldScore(armyId, value);

    public void AddPlayerGoldScore(int playerId, int amount)
    {
        // The upper bound is rounded up, so with a Y of 2.5 an amount of 3 still counts and 4 is
        // ignored.
        if (amount >= 0 && amount <= MathF.Ceiling(Balancing.Instance.InGameLevelGoldValue.Y))
            Score(playerId, amount);
        else
            DebugController.LogWarning($"A mission score is ignored: no coin is worth {amount}");
    }

    protected override void Subscribe() => CollectableGold.OnPlayerPickedUpGold += HandleOnLiveMissionPlayerPickupEvent;

    protected override void Unsubscribe() =>
        CollectableGold.OnPlayerPickedUpGold -= HandleOnLiveMissionPlayerPickupEvent;

    private void HandleOnLiveMissionPlayerPickupEvent(int playerId, int amount, Vector3 origin, bool isPlayerSwarm)
    {
        // Players report their own pickups and the master those of the other swarms.
        if (playerId == LocalActor || (!isPlayerSwarm && Multiplayer.Client.IsMaster))
            Controller.SendOnLiveMissionPlayerPickupEvent(LiveMissionType, playerId, amount);
    }
}
