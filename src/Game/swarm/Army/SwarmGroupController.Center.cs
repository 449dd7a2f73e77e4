/*
 * FixedStep works out the middle of the army, stores it, reports it to the off-screen indicators
 * if they exist, and then raises OnSwarmCenterUpdated. The remaining methods answer for the army
 * as a whole from its list of swarms, and each has a fixed answer for an empty list.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    private SceneObject? groupCenterGo;
    private Vector3 groupCenter;
    private Vector3 lastReportedGroupCenterPosition;
    private float nextPosSendTimer;

    public Vector3 GroupCenter
    {
        get => groupCenter;
        set
        {
            groupCenter = value;
            // Created on the first assignment, with the army's object passed to it, and moved
            // along from then on.
            groupCenterGo ??= new SceneObject("GroupCenter", Object);
            groupCenterGo.Position = value;
        }
    }

    /// <summary>The middle of its swarms; the origin for an army without any.</summary>
    public Vector3 GetGroupCenter()
    {
        // Returns without an assignment, so GroupCenter and its scene object stay at the last
        // place where the army had a swarm.
        if (swarms.Count == 0)
            return Vector3.Zero;
        var sum = Vector3.Zero;
        foreach (var swarm in swarms)
            sum += swarm.GetSwarmPosition();
        // The assignment goes through the property, so asking for the centre also moves the scene
        // object.
        return GroupCenter = sum / swarms.Count;
    }

    public Vector3 GetSwarmDirection() => swarms.Count > 0 ? swarms[0].GetSwarmDirection() : Vector3.Zero;

    /// <summary>
    /// The first swarm speaks for the army; without swarms it counts as arrived.
    /// </summary>
    public bool IsSwarmAtTarget() => swarms.Count == 0 || swarms[0].SwarmAtTarget;

    /// <summary>
    /// Also true for an army without swarms, as TrueForAll is on an empty list.
    /// </summary>
    public bool IsWholeArmyHiddenInTrees() => swarms.TrueForAll(static swarm => swarm.IsHiddenInTrees);

    public void CheckShowHideSwarmGroupHidden() =>
        OnShowHideGroup?.Invoke(groupID, view.IsMine, isPlayerGroup, IsWholeArmyHiddenInTrees());

    public void ShowHideSwarmUI(bool hide)
    {
        foreach (var swarm in swarms)
            swarm.HideSwarmUI(hide);
    }

    public void HandleBorderCollision(Vector3 borderNormal) => OnBorderCollisionDetected?.Invoke(borderNormal);

    public void HandleRangeAttackZoneEntered() => OnEnteredRangeAttackZone?.Invoke();

    protected override void FixedStep()
    {
        // Must come first: ReportPlace and the event below both read this field.
        lastReportedGroupCenterPosition = GetGroupCenter();
        if (SwarmIndicatorController.Instance.Exists())
            ReportPlace(SwarmIndicatorController.Instance);
        OnSwarmCenterUpdated?.Invoke(groupID, lastReportedGroupCenterPosition);
    }

    private void ReportPlace(SwarmIndicatorController indicators)
    {
        if (!IsAlive())
            indicators.RemoveSwarmInidicator(groupID);
        else if (nextPosSendTimer < indicators.UpdateInterval)
            nextPosSendTimer += Time.Step;
        else
        {
            nextPosSendTimer = 0;
            indicators.NewSwarmIndicatorPositionReported(
                groupID,
                SwarmIndicatorController.IndicatorType.Army,
                lastReportedGroupCenterPosition,
                groupBoidCount,
                IsWholeArmyHiddenInTrees(),
                groupStength
            );
        }
    }
}
