namespace Marchwyn.AI;

/// <summary>The skill cards from which bots choose during one kind of live mission.</summary>
public sealed class LiveMissionAiSkillCardSet
{
    public string Name { get; set; } = "";
    public LiveMissionType MissionType { get; set; }
    public List<AiSkillCardInfo> AiSkillCardInfos { get; set; } = [];
}
