namespace Marchwyn.SwarmLogic;

/// <summary>Cards that come and go during a match.</summary>
public sealed partial class SwarmGroupController
{
    /// <summary>The third range attack.</summary>
    private const int FestivalCard = 1012;

    // the army's own card, while a live mission has lent it a better one
    private ActiveSkillData? replacedCard;

    /// <summary>Takes another card during the match, on all clients.</summary>
    public void QuickEquipActiveSkill(int skillID, ActiveSkillType skillTypeToReplace)
    {
        if (TutorialController.Instance.IsInTutorial)
            RequestQuickEquipActiveSkill(skillID, (int)skillTypeToReplace, groupID);
        else
            view.Call(
                nameof(RequestQuickEquipActiveSkill),
                CallTarget.AllThroughServer,
                skillID,
                (int)skillTypeToReplace,
                groupID
            );
    }

    /// <summary>A card of the local player has worn out: it leaves his army everywhere.</summary>
    public void HandleOnSkillCardBroken(ActiveSkillData? activeSkillData)
    {
        if (activeSkillData is not null && IsMine())
            SendSkillCardBroken(activeSkillData);
    }

    public void SendSkillCardBroken(ActiveSkillData activeSkillData) =>
        view.Call(nameof(RemoveActiveSkill), CallTarget.AllThroughServer, (byte)activeSkillData.SkillType);

    /// <summary>During an arrow festival everybody shoots; afterwards each army has what it had before.</summary>
    public void UpdateActiveSkills(LiveMissionType liveMissionType)
    {
        if (liveMissionType == LiveMissionType.ArrowFestival)
            LendFestivalCard();
        else if (liveMissionType == LiveMissionType.None)
            TakeFestivalCardBack();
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

    [RemoteCall(From = Sender.Owner)]
    private void RequestQuickEquipActiveSkill(int skillID, int skillTypeToReplace, int id)
    {
        InitSkill(SkillCardController.Instance.GetSkillDataById(skillID));
        if (id == groupID && IsMine())
            SkillCardController.Instance.ReplaceSkillFromSelection((ActiveSkillType)skillTypeToReplace, skillID);
    }

    /// <summary>The card leaves the army, here and on all other clients.</summary>
    [RemoteCall(From = Sender.Owner)]
    private void RemoveActiveSkill(byte skillType)
    {
        if (GetActiveSkill((ActiveSkillType)skillType) is not { } skill)
            return;
        activeSkills.Remove(skill);
        skill.ResetSkillData();
        UpdateSwarmBottomSprites();
    }

    private void LendFestivalCard()
    {
        var own = GetActiveSkill(ActiveSkillType.RangeAttack)?.GetActiveSkillData();
        if (own?.ID >= FestivalCard)
            return;
        var lent = SkillCardController.Instance.GetSkillDataById(FestivalCard).CopyValues();
        lent.IsTemporaryAdded = own is null;
        replacedCard = own;
        InitSkill(lent);
        foreach (var swarm in swarms)
            swarm.CheckSpecialBoids(swarm.GetSwarmStrength());
    }

    private void TakeFestivalCardBack()
    {
        if (replacedCard is { } own)
            InitSkill(own);
        else if (HasActiveSkill(ActiveSkillType.RangeAttack, true))
        {
            HasCatapult = false;
            RemoveActiveSkill((byte)ActiveSkillType.RangeAttack);
            foreach (var swarm in swarms)
                swarm.RemoveSpecialBoid(Boid.BoidType.Catapult);
        }
        replacedCard = null;
    }
}
