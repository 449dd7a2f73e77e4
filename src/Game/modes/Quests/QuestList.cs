namespace Marchwyn.Modes;

/// <summary>The quests of a file in content/quests, in the order in which they are shown.</summary>
[ContentFolder("quests")]
public sealed class QuestList : IValidatable
{
    public List<Quest> Quests { get; set; } = [];

    /// <summary>Whether any place in the game passes this pair to <see cref="QuestController.CheckQuests"/>.</summary>
    public static bool IsReported(QuestType type, QuestTargetType target) =>
        target switch
        {
            QuestTargetType.Level
            or QuestTargetType.SkillStar2
            or QuestTargetType.SkillStar3
            or QuestTargetType.SkillStar4
            or QuestTargetType.LeagueLevel => type == QuestType.Unlock,
            QuestTargetType.OnlineMatch or QuestTargetType.FriendsMatch or QuestTargetType.Day => type
                == QuestType.Play,
            QuestTargetType.StatsMenu => type == QuestType.Open,
            QuestTargetType.Skill => type is QuestType.Upgrade or QuestType.Use or QuestType.Repair,
            QuestTargetType.Chest or QuestTargetType.Gold => type == QuestType.Collect,
            QuestTargetType.Hero => type == QuestType.Use,
            QuestTargetType.Social => type == QuestType.Connect,
            _ => false,
        };

    (object, string)? IValidatable.FindError()
    {
        foreach (var quest in Quests)
            if (FindError(quest) is { } message)
                return (quest, message);
        foreach (string id in (string[])[Quest.FirstQuestId, Quest.SkillQuestId, Quest.UpgradeQuestId])
            if (!Quests.Exists(quest => quest.ID == id))
                return (this, $"there is no quest '{id}', which the tutorial needs");
        return null;
    }

    private string? FindError(Quest quest)
    {
        if (quest.ID.Length == 0 || Quests.Find(other => other.ID == quest.ID) != quest)
            return $"id is \"{quest.ID}\", expected one that no other quest has";
        if (!IsReported(quest.QuestType, quest.QuestTargetType))
            return $"nothing reports {quest.QuestType} {quest.QuestTargetType}, so nobody could finish this quest";
        if (quest.TargetValue < 1)
            return $"targetValue is {quest.TargetValue}, expected at least 1";
        if (!quest.HasCurrencyReward || quest.RewardValue < 1)
            return $"the reward is {quest.RewardValue} {quest.RewardType}, expected some Gold, Rubies or Globes";
        return null;
    }
}
