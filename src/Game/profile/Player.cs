namespace Marchwyn.Profile;

/// <summary>The local player.</summary>
public sealed class Player : Component
{
    public static Player Instance { get; private set; }

    public Nation CurrentNation { get; set; } = Nation.Vikings();

    /// <summary>The name without its "_id" suffix.</summary>
    public string PlayerName
    {
        get => Preferences.GetText("PlayerName", Helpers.GetLocalizedString("Player.Name")).Split('_')[0];
        set
        {
            Preferences.Set("PlayerName", value);
            Multiplayer.Client.SetNickname(PlayerName);
        }
    }

    public bool IsHeroLogicUnlocked() => Level.PlayerLevel >= Balancing.Instance.HeroUnlockLevel;

    /// <summary>Changes the bots' strength by one step, within its range.</summary>
    public static AiStrength GetAdjustedAiStrength(AiStrength aiStrength, bool increase) =>
        (AiStrength)
            Math.Clamp((int)aiStrength + (increase ? 1 : -1), (int)AiStrength.VeryEasy, (int)AiStrength.VeryHard);

    public void AddReward(Reward reward)
    {
        switch (reward.RewardType)
        {
            case RewardType.Gold:
                CurrencyGold.AddGold(reward.RewardValue);
                break;
            case RewardType.Rubies:
                CurrencyRuby.AddRubies(reward.RewardValue);
                break;
            case RewardType.Globes:
                CurrencyGlobe.AddGlobes(reward.RewardValue);
                break;
            case RewardType.XP:
                Level.AddXp(reward.RewardValue);
                break;
            default:
                DebugController.LogWarning($"Implement '{reward.RewardType}' Reward for Player!");
                break;
        }
    }

    protected override void Created() => Instance = this;
}
