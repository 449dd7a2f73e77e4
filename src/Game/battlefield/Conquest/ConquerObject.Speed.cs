/*
 * Computes TimeToConquer from the boost of CurrentOwner's army, so whoever starts a conquest sets
 * CurrentOwner before calling SetConquerTime.
 */
namespace Marchwyn.ConquerObject;

// An army conquers faster while it has the boost of an epic speed card.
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

    private bool HasCurrentOwnerEpicSpeedSkillActive() => FindOwner() is { ActiveSkillSpeed.HasEpicBoost: true };

    private void HandleOnSpeedChanged(SwarmGroupController army)
    {
        // LastTime stays, so with an accelerator of 2 a boost after 4 of 10 seconds lifts the
        // progress from 40% to 80%.
        if (army.Exists() && army.GetGroupID() == CurrentOwner)
            SetConquerTime();
    }
}
