namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    public void HandleSwarmSplit(int shockWaveStep, int shockWaveScale, bool isEpicSkill, int duration, float speed) =>
        SplitSwarm(shockWaveStep, shockWaveScale, isEpicSkill, duration, speed);

    public void SplitSwarm(int shockWaveStep, int shockWaveScale, bool isEpicSkill, int duration, float speed)
    {
    }
}
