namespace Marchwyn.LiveMission;

/// <summary>All kills count; in the mission tutorial only the player's.</summary>
public sealed class LiveMissionKillerKing : KillMission
{
    protected override bool Counts(int victimId, int killerId, SwarmController.HitByType hitByType) =>
        killerId == LocalActor || !TutorialController.Instance.IsMissionTutorialActive();
}
