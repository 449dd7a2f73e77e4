namespace Marchwyn.Tutorial;

/// <summary>
/// Leads the player to the nearest target of the current mission: with an arrow while it is out of view, and with a
/// finger when he gives no orders. Its object covers the screen.
/// </summary>
public sealed class MissionTargetPointer : Component
{
    /// <summary>From the middle, as a share of the screen; a target at the very edge is easily overlooked.</summary>
    private const float ViewExtent = 0.47f;

    /// <summary>An army this far below the screen still shows the sign over it, which the arrow would cover.</summary>
    private const float SignExtent = 0.16f;

    private float lastOrderTime;

    /// <summary>Follows the target, but stays on the screen. The fingers and the arrow are its children.</summary>
    public Rect Follower { get; set; }

    /// <summary>The finger for the very first click; <see cref="TutorialGameUI"/> shows it.</summary>
    public SceneObject FirstFinger { get; set; }
    public SceneObject IdleFinger { get; set; }

    /// <summary>Points right.</summary>
    public SceneObject Arrow { get; set; }

    public float IdleSeconds { get; set; } = 4;

    /// <summary>The distance that the follower keeps from the screen's edges.</summary>
    public Vector2 Margin { get; set; } = new(170, 230);

    protected override void Enabled()
    {
        MissionController.OnMissionCreated += HandleOnMissionCreated;
        SwarmGroupController.OnNewSwarmGroupMoveOrder += HandleOnNewSwarmGroupMoveOrder;
    }

    protected override void Disabled()
    {
        MissionController.OnMissionCreated -= HandleOnMissionCreated;
        SwarmGroupController.OnNewSwarmGroupMoveOrder -= HandleOnNewSwarmGroupMoveOrder;
    }

    protected override void LateFrame()
    {
        var target = FindTarget();
        bool isOutOfView = target is var (point, isArmy) && !Follow(point, isArmy);
        bool isFree = target is not null && !FirstFinger.IsSelfActive;
        bool isIdle = Time.Now - lastOrderTime > IdleSeconds;
        IdleFinger.SetActive(isFree && isIdle);
        Arrow.SetActive(isFree && !isIdle && isOutOfView);
    }

    private static (Vector3 Point, bool IsArmy)? FindTarget()
    {
        if (
            MissionController.Instance.GetCurrentMission() is not { } mission
            || mission.IsDone()
            || SwarmGroupController.Instance.OrNull() is not { } own
        )
            return null;
        if (mission.MissionTarget == MissionTarget.Soldier)
            return Mercenary.GetNearest(own.GetGroupCenter()) is { } soldiers
                ? (soldiers.Object.Position, false)
                : null;
        var armies = SwarmsController.Instance.GetAllSwarmGroups();
        for (int i = 0; i < armies.Count; i++)
            if (armies[i] != own && armies[i].IsAlive())
                return (armies[i].GetGroupCenter(), true);
        return null;
    }

    /// <summary>False when the point is out of view.</summary>
    private bool Follow(Vector3 point, bool isArmy)
    {
        var viewport = Camera.Main!.ToViewport(point); // the start scene has it
        var size = new Vector2(Object.Rect.Width, Object.Rect.Height);
        var offset = new Vector2(viewport.X - 0.5f, viewport.Y - 0.5f) * size;
        var reach = Vector2.Abs(offset) / (size / 2 - Margin);
        Follower.At = offset / MathF.Max(1, MathF.Max(reach.X, reach.Y));
        Arrow.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(offset.Y, offset.X));
        float lowerExtent = isArmy ? ViewExtent + SignExtent : ViewExtent;
        return MathF.Abs(viewport.X - 0.5f) < ViewExtent
            && viewport.Y - 0.5f < ViewExtent
            && 0.5f - viewport.Y < lowerExtent;
    }

    private void HandleOnMissionCreated(Mission mission) => lastOrderTime = Time.Now - IdleSeconds / 2;

    private void HandleOnNewSwarmGroupMoveOrder(int groupId, Vector3 targetPoint)
    {
        if (groupId == Multiplayer.Client.LocalPlayer.Actor)
            lastOrderTime = Time.Now;
    }
}
