namespace Marchwyn.Tests.Balance.Players;

using Marchwyn.AI;
using Marchwyn.SwarmLogic;

/// <summary>The strongest bot's tree steers the army, with the player's own cards and hero.</summary>
internal sealed class GoodPlayer : IPlayer
{
    public void Play()
    {
        var army = SwarmGroupController.Instance;
        if (!army.IsAlive() || army.AiVision is { Status: AiVision.AiStatus.On })
            return;
        army.UpdateBotDifficulty(AiStrength.VeryHard);
        // a player's cards are not the tree's to change; trying to would keep it from using them
        army.AiVision!.SetAiActionCooldown(AiVision.AiAction.ChangeSkillCard, 1000);
        army.SetAI(true); // this also presses the respawn button
    }
}
