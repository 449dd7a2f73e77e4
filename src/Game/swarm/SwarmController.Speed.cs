namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    private bool speedUp;
    private bool isSlowedDown;

    /// <summary>A burst forward, as after a split.</summary>
    public void StartSpeedUp(float speedUpDuration, float speedUpFactor)
    {
    }

    public void StopSpeedUp() => speedUp = false;

    public float GetSpeedUpTime() => Balancing.Instance.SplitTime[GetSwarmStrength()];

    public void GetSlowedDown()
    {
    }
}
