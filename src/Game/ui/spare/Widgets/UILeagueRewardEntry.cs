/*
 * Fills one reward row from its counter, reward and done state, looking the icon up by reward type
 * in the menu atlas.
 */
namespace Marchwyn.UI;

/// <summary>A row of a reward list.</summary>
public sealed class UILeagueRewardEntry : Component
{
    public Text CounterText { get; set; }
    public Text RewardValueText { get; set; }
    public Image RewardBackgroundImage { get; set; }
    public Image RewardDoneCheckMarkImage { get; set; }
    public Image RewardImage { get; set; }

    public void Init(int counter, Reward reward, bool isDone)
    {
        CounterText.Value = $"{counter}";
        // Rows with consecutive counters alternate: 1 has no background, 2 has one, 3 has none.
        RewardBackgroundImage.IsEnabled = counter % 2 == 0;
        RewardDoneCheckMarkImage.IsEnabled = isDone;
        RewardValueText.Value = $"+{reward.RewardValue}";
        RewardImage.Sprite = AtlasManager.FindMenuSprite($"currencyIcon_{reward.RewardType}");
    }
}
