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
        set => groupCenter = value;
    }

    public Vector3 GetGroupCenter() => groupCenter;

    public Vector3 GetSwarmDirection() => swarms.Count > 0 ? swarms[0].GetSwarmDirection() : Vector3.Zero;

    public bool IsSwarmAtTarget() => swarms.Count == 0 || swarms[0].SwarmAtTarget;

    public bool IsWholeArmyHiddenInTrees() => swarms.TrueForAll(static swarm => swarm.IsHiddenInTrees);

    public void CheckShowHideSwarmGroupHidden() =>
        OnShowHideGroup?.Invoke(groupID, Get<NetworkView>() is { IsMine: true }, isPlayerGroup, IsWholeArmyHiddenInTrees());

    public void ShowHideSwarmUI(bool hide)
    {
        foreach (var swarm in swarms)
            swarm.HideSwarmUI(hide);
    }

    public void HandleBorderCollision(Vector3 borderNormal) => OnBorderCollisionDetected?.Invoke(borderNormal);

    public void HandleRangeAttackZoneEntered() => OnEnteredRangeAttackZone?.Invoke();
}
