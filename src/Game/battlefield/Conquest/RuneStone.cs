/*
 * Configures the base conquer object with the rune stone's cool-down, conquer time and indicator
 * type. A conquest counts for the missions only after the base has accepted it, and only on its
 * owner's client.
 */
namespace Marchwyn.ConquerObject;

/// <summary>Gives no reward; only missions count it.</summary>
public sealed class RuneStone : ConquerObject
{
    protected override void Created()
    {
        base.Created();
        Configure(Type.RuneStone, Balancing.Instance.CoolDownRuneStone, Balancing.Instance.ConquerTimeRuneStone);
        Object.Add<IndicatorPositionReporter>().IndiciatorType = SwarmIndicatorController.IndicatorType.RuneStone;
    }

    protected override bool FinishConquer()
    {
        if (!base.FinishConquer())
            return false;
        if (IsOwnerLocal)
            MissionController.Instance.CheckMission(MissionType.MapProp, MissionTarget.RuneStone, 1);
        return true;
    }
}
