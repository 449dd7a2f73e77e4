namespace Marchwyn.ActiveSkills;

public sealed partial class ActiveSkillSplitShockWaveFx : Component
{
    public void Init(float swarmRadius, float colliderScale) { }
}
