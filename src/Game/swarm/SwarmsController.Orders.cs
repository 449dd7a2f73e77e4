namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmsController
{
    /// <summary>Everybody stands, or may walk again.</summary>
    public void FrezzeSwarms(bool isFreezed)
    {
    }

    public void DeactivateSwarmsLogicForTutorial()
    {
    }

    public void ActivateSwarmsForTutorialLogic()
    {
    }

    public void UpdateBotSwarms()
    {
    }

    public void UpdateActiveSkills(LiveMissionType liveMissionType)
    {
    }
}
