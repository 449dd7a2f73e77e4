/*
 * Step removes the indicator of a dead army; for a living one it adds Time.Step to a private timer
 * until UpdateInterval is reached, then sends one report and restarts the timer.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>Reports an army to the off-screen indicators, at the interval that they ask for.</summary>
internal sealed class ArmyIndicatorReporter
{
    /// <summary>
    /// Keeps its value while the army is dead, so the wait goes on from there once it lives again.
    /// </summary>
    private float nextPosSendTimer;

    public void Step(SwarmIndicatorController indicators, SwarmGroupController army, Vector3 center)
    {
        if (!army.IsAlive())
            indicators.RemoveSwarmInidicator(army.GetGroupID());
        else if (nextPosSendTimer < indicators.UpdateInterval)
            nextPosSendTimer += Time.Step;
        else
        {
            nextPosSendTimer = 0;
            indicators.NewSwarmIndicatorPositionReported(
                army.GetGroupID(),
                SwarmIndicatorController.IndicatorType.Army,
                center,
                army.GetGroupBoidCount(),
                army.IsWholeArmyHiddenInTrees(),
                army.GetGroupStrength()
            );
        }
    }
}
