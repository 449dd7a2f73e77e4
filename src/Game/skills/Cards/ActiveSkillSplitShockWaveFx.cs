/*
 * Init ignores the radius and the scale, so calling it changes nothing.
 */
namespace Marchwyn.ActiveSkills;

public sealed class ActiveSkillSplitShockWaveFx : Component
{
    public void Init(float swarmRadius, float colliderScale) { }
}
