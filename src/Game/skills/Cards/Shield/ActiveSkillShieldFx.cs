namespace Marchwyn.ActiveSkills;

/// <summary>Shows the shields of the swarm that it is attached to, circling it.</summary>
public sealed class ActiveSkillShieldFx : Component
{
    public static readonly Color ShieldColorNormal = new(1, 121 / 255f, 0);
    public static readonly Color ShieldColorEpic = new(86 / 255f, 70 / 255f, 203 / 255f);

    /// <summary>A shield's scale in the world, whatever the size of its swarm.</summary>
    public static readonly Vector3 NormalScale = Vector3.One;

    private const float DegreesPerSecond = 20;

    private SwarmController? currentSwarmController;
    private float currentRotation;

    /// <summary>One for each shield, in the order of the swarm's flags.</summary>
    public List<ShieldSkillFx> ShieldEffects { get; set; } = [];

    [PublicAPI]
    public static int GetActiveShields(bool[] shieldStates) => shieldStates.AsSpan().Count(true);

    public void SetShield(bool[] newShieldStates)
    {
        bool isEpic = IsEpicShield();
        for (int i = 0; i < newShieldStates.Length; i++)
            ShieldEffects[i].SetActiveState(newShieldStates[i], isEpic);
    }

    public bool IsEpicShield() => currentSwarmController is { HasEpicShields: true };

    protected override void Enabled()
    {
        Object.Rotation = Helpers.Yaw(currentRotation);
        currentSwarmController = GetInParents<SwarmController>();
        if (currentSwarmController is { } swarm)
        {
            foreach (var shield in ShieldEffects)
                shield.Reset(swarm.GetGroupId());
            SetShield(swarm.ShieldStates);
        }
        SwarmController.OnSwarmShieldStatesChanged += HandleOnSwarmShieldStatesChanged;
        SwarmCenter.OnUpdateSwarmColliderSize += HandleOnUpdateSwarmColliderSize;
    }

    protected override void Disabled()
    {
        SwarmController.OnSwarmShieldStatesChanged -= HandleOnSwarmShieldStatesChanged;
        SwarmCenter.OnUpdateSwarmColliderSize -= HandleOnUpdateSwarmColliderSize;
    }

    /// <summary>The ring turns steadily, whatever the swarm's heading.</summary>
    protected override void Frame()
    {
        Object.Rotation = Helpers.Yaw(currentRotation);
        currentRotation = (currentRotation + Time.Delta * DegreesPerSecond) % 360;
    }

    // the event names only the army, so its flags may be those of another swarm
    private void HandleOnSwarmShieldStatesChanged(int ownerId, bool[] newShieldStates)
    {
        if (currentSwarmController is { } swarm && swarm.GetGroupId() == ownerId)
            SetShield(swarm.ShieldStates);
    }

    // unlike the level's event, this one is also raised off screen and when the swarm is set up
    private void HandleOnUpdateSwarmColliderSize(int swarmId, float colliderSize)
    {
        if (currentSwarmController is { } swarm && swarm.GetSwarmId() == swarmId && swarm.IsAnyShieldActive())
            SetShield(swarm.ShieldStates);
    }
}
