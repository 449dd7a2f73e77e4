namespace Marchwyn.ConquerObject;

/// <summary>Soldiers who join whoever conquers their camp.</summary>
public sealed class MercenaryCamp : ConquerObject
{
    private IndicatorPositionReporter indicatorPositionReporter;

    public int SoldierValue { get; set; } = 5;

    /// <summary>A pointer leads there from anywhere.</summary>
    public void SetIndicatorActivity(bool setToActive) => indicatorPositionReporter.IsEnabled = setToActive;

    /// <summary>Opens it at once: the race for the camps begins.</summary>
    public void Reset()
    {
        if (ConquerState == ConquerState.CoolDown)
            EndCoolDown();
    }

    protected override void Created()
    {
        base.Created();
        SetTimes(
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
        // before the cool-down, which forgets who stands here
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
            MissionController.Instance.OrNull()?.CheckMission(MissionType.MapProp, MissionTarget.Camp, 1);
        return true;
    }
}
