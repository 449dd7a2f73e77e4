namespace Marchwyn.Modes;

public sealed class QuestController : Component
{
    public static QuestController Instance { get; private set; }

    /// <summary>Reports progress to all open quests.</summary>
    public void CheckQuests(QuestType questType, QuestTargetType questTargetType, int value) { }

    protected override void Created() => Instance = this;
}
