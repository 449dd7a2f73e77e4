namespace Marchwyn.Tests.Balance.Players;

using Marchwyn.AI;
using Marchwyn.Engine.Runtime;
using Marchwyn.LiveMission;
using Marchwyn.SwarmLogic;

/// <summary>
/// The strongest bot's tree steers the army, with the player's own cards and hero. Bots ignore gold, so in a gold rush
/// the player himself goes from coin to coin while nobody threatens him.
/// </summary>
internal sealed class GoodPlayer : IPlayer
{
    private const double SecondsBetweenOrders = 0.4;

    private double nextOrder;
    private bool isCollecting;

    public void Play()
    {
        var army = SwarmGroupController.Instance;
        if (!army.IsAlive() || army.AiVision is not { } vision)
            return;
        if (vision.Status != AiVision.AiStatus.On)
        {
            army.UpdateBotDifficulty(AiStrength.VeryHard);
            // a player's cards are not the tree's to change; trying to would keep it from using them
            vision.SetAiActionCooldown(AiVision.AiAction.ChangeSkillCard, 1000);
            army.SetAI(true); // this also presses the respawn button
        }
        if (Time.ExactNow < nextOrder)
            return;
        nextOrder = Time.ExactNow + SecondsBetweenOrders;
        CollectCoins(army, vision);
    }

    private void CollectCoins(SwarmGroupController army, AiVision vision)
    {
        bool isRush = LiveMissionController.Instance.GetCurrentLiveMissionType() == LiveMissionType.GoldRush;
        if (isRush && vision.GetClosestThreateningEnemy() is null && Surroundings.FindNearestCoin() is { } coin)
        {
            // the tree gives no orders meanwhile
            vision.IsDoingEvasiveMovement = isCollecting = true;
            army.MoveToPoint(coin);
        }
        else if (isCollecting)
            vision.IsDoingEvasiveMovement = isCollecting = false;
    }
}
