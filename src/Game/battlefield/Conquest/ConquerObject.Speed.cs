namespace Marchwyn.ConquerObject;

// An army conquers faster while its epic speed card is active.
public partial class ConquerObject
{
    private SwarmGroupController? FindOwner() => SwarmsController.Instance.GetSwarmGroupByID(CurrentOwner);

    private void SetConquerTime()
    {
        bool isFast =
            HasCurrentOwnerEpicSpeedSkillActive()
            || (IsInTutorial && TutorialController.Instance.CurrentTutorialStep != TutorialSteps.IntroMatch);
        TimeToConquer = isFast
            ? NormalTimeToConquer / Balancing.Instance.EpicSpeedConquerAccelerator
            : NormalTimeToConquer;
    }

    private bool HasCurrentOwnerEpicSpeedSkillActive()
    {
        if (FindOwner() is not { HasHeroicWorkAttitude: true } army)
            return false;
        foreach (var skill in army.GetActiveSkills())
        {
            if (skill.GetActiveSkillData() is { SkillType: ActiveSkillType.Speed } card && card.IsEpicSkill())
                return true;
        }
        return false;
    }

    private void HandleOnSkillCardSelectionStateChanged(ActiveSkillData? card, bool isSelected) => SetConquerTime();

    private void HandleOnSpeedChanged(SwarmGroupController army)
    {
        if (army.Exists() && army.GetGroupID() == CurrentOwner)
            SetConquerTime();
    }
}
