namespace Marchwyn.ConquerObject;

/// <summary>A camp whose soldiers join the army that conquers it.</summary>
public sealed class MercenaryCamp : ConquerObject
{
    private IndicatorPositionReporter indicatorPositionReporter;

    public int SoldierValue { get; set; } = 5;

    /// <summary>Shows or hides the camp's off-screen indicator.</summary>
    public void SetIndicatorActivity(bool setToActive) => indicatorPositionReporter.IsEnabled = setToActive;

    /// <summary>Ends the cool-down at once, for the start of the camp race.</summary>
    public void Reset()
    {
        if (ConquerState == ConquerState.CoolDown)
            EndCoolDown();
    }

    protected override void Created()
    {
        base.Created();
        Configure(
            Type.MercenaryCamp,
            Balancing.Instance.CoolDownMercenaryCamp,
            Balancing.Instance.ConquerTimeMercenaryCamp
        );
        indicatorPositionReporter = Object.Add<IndicatorPositionReporter>();
        indicatorPositionReporter.IndiciatorType = SwarmIndicatorController.IndicatorType.LiveMissionMercenaryCamp;
        indicatorPositionReporter.IsEnabled = false;
    }

    protected override void UseObjectEffect()
    {
        // before the cool-down, which clears the swarms in the area
        CurrentSwarms
            .Find(swarm => swarm.IsAlive() && swarm.GetGroupId() == CurrentOwner)
            ?.AddBoidsFromMercenary(SoldierValue, [Object.Position], true, false);
        base.UseObjectEffect();
    }

    protected override bool FinishConquer()
    {
        if (!base.FinishConquer())
            return false;
        if (IsOwnerLocal)
            MissionController.Instance.CheckMission(MissionType.MapProp, MissionTarget.Camp, 1);
        return true;
    }
}
