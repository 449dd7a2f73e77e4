namespace Marchwyn.UI;

/// <summary>The league points and the chest of one mission.</summary>
public sealed class UIMatchResultLiveMissionReward : Component
{
    private const float MissedChestAlpha = 0.5f;
    private const float FadeSeconds = 0.2f;

    public Text TextPlus { get; set; }
    public Image PointsIcon { get; set; }
    public Image Chest { get; set; }
    public Text RewardDescription { get; set; }
    public Image RewardBackground { get; set; }
    public Text ChestsSlotsFull { get; set; }

    public void SetReward(int points, Chest.ChestType unlockedChestType, bool withChest, bool slotsFull)
    {
        TextPlus.IsEnabled = PointsIcon.IsEnabled = points > 0;
        TextPlus.Value = $"+{points}";
        Chest.IsEnabled = withChest;
        SetChestImage(unlockedChestType);
        Chest.FadeTo(slotsFull ? MissedChestAlpha : 1, FadeSeconds);
        ChestsSlotsFull.IsEnabled = slotsFull;
        RewardDescription.Value =
            (withChest ? Helpers.GetLocalizedString("Panel.MatchResult.Reward.Chest") : "")
            + (points > 0 ? " + " + Helpers.GetLocalizedString("Panel.MatchResult.Reward.LeaguePoints") : "");
        RewardBackground.IsEnabled = points > 0 || unlockedChestType > Modes.Chest.ChestType.Wood;
    }

    public void SetChestImage(Chest.ChestType chestType)
    {
        if (chestType == Modes.Chest.ChestType.None)
            chestType = Balancing.Instance.MissionWonChestType;
        Chest.Sprite = ChestPictures.Find(chestType);
    }
}
