namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    /// <summary>Takes another card during the match, on all clients.</summary>
    public void QuickEquipActiveSkill(int skillID, ActiveSkillType skillTypeToReplace)
    {
    }

    public void HandleOnSkillCardBroken(ActiveSkillData? activeSkillData)
    {
    }

    public void SendSkillCardBroken(ActiveSkillData activeSkillData)
    {
    }

    /// <summary>The card leaves the army, here and on all other clients.</summary>
    [RemoteCall]
    private void RemoveActiveSkill(byte skillType)
    {
        if (GetActiveSkill((ActiveSkillType)skillType) is not { } skill)
            return;
        activeSkills.Remove(skill);
        skill.ResetSkillData();
        UpdateSwarmBottomSprites();
    }

    public void UpdateSwarmBottomSprites()
    {
        foreach (var swarm in swarms)
            swarm.SwarmBottom.SetBottomSprite(activeSkills);
    }

    public void SetActiveSkillFX(ActiveSkillType effectType, bool isActive)
    {
        foreach (var swarm in swarms)
            swarm.SetActiveSkillFx(effectType, isActive);
    }

    public void UpdateSkillSwordCollider(bool activate, int stars)
    {
        foreach (var swarm in swarms)
            swarm.SetActiveSkillSwordCollider(activate, stars);
    }
}
