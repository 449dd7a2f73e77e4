namespace Marchwyn.AI;

public sealed class AiSkillCardInfo
{
    public string Name { get; set; } = "";
    public ActiveSkillType Type { get; set; }
    public Priority Priority { get; set; }
    public bool IsOffensive { get; set; }

    [PublicAPI]
    public AiSkillCardInfo Clone() => (AiSkillCardInfo)MemberwiseClone();
}
