namespace Marchwyn.UI;

/// <summary>One mission's row: its title, and what it gave the local player.</summary>
public sealed class UIMatchResultLiveMissionEntry : Component
{
    /// <summary>The id of the result of a mission that was not played to its end.</summary>
    public const int MissingId = -1;

    public Text LiveMissionText { get; set; }
    public UIMatchResultLiveMissionReward UiMatchResultLiveMissionReward { get; set; }
    public Image MissionIcon { get; set; }

    /// <summary>Shown when the local player won the mission.</summary>
    public SceneObject WinnerMark { get; set; }

    /// <summary>A face without gold, for a mission that the local player did not win.</summary>
    public SceneObject LostMark { get; set; }

    public void Init(LiveMissionResult liveMissionResult)
    {
        if (liveMissionResult.Id == MissingId)
            SetNoResult();
        else
            SetResult(liveMissionResult);
    }

    public void SetNoResult()
    {
        UiMatchResultLiveMissionReward.SetReward(0, Chest.ChestType.None, withChest: false, slotsFull: false);
        Show(Helpers.GetLocalizedString("Panel.MatchResult.LiveMissionResult.NoResult"), LiveMissionType.None, false);
        // without a reward's line below it, the text belongs beside the middle of the icon
        var title = LiveMissionText.Object.Rect;
        title.At = title.At with { Y = MissionIcon.Object.Rect.At.Y };
    }

    public void SetResult(LiveMissionResult result)
    {
        Show(result.LiveMission, result.LiveMissionType, result.IsLocalWinner);
        UiMatchResultLiveMissionReward.SetReward(
            result.LeaguePoints,
            result.IsLocalWinner ? Balancing.Instance.MissionWonChestType : Balancing.Instance.MissionLostChestType,
            withChest: true,
            slotsFull: !result.UnlockedChest
        );
    }

    private void Show(string title, LiveMissionType type, bool isWon)
    {
        LiveMissionText.Value = title;
        MissionIcon.Sprite = AtlasManager.FindMenuSprite($"LiveMission_{type}");
        WinnerMark.SetActive(isWon);
        LostMark.SetActive(!isWon);
    }
}
