namespace Marchwyn.ActiveSkills;

/// <summary>One of the three shields around a swarm. Its parts are its children, so they move with it.</summary>
public sealed class ShieldSkillFx : Component
{
    private const float DegreesApart = 120;

    /// <summary>The shield's index, 0 to 2.</summary>
    public int Id { get; set; }

    /// <summary>The radius of its orbit, in swarm radii.</summary>
    public float Distance { get; set; } = 1.4f;

    public ParticleSystem ShieldMesh { get; set; }

    /// <summary>Plays when the shield appears.</summary>
    public SceneObject ShieldFx { get; set; }
    public SceneObject ShieldLostFx { get; set; }
    public SceneObject ShieldEpicActiveFx { get; set; }
    public SceneObject ShieldEpicLostFx { get; set; }

    public bool IsActive { get; private set; }
    public int GroupId { get; private set; }

    public static int GetAngleForId(int id) => 330 - 120 * id;

    /// <summary>Forgets what the pooled effect showed for its previous swarm.</summary>
    public void Reset(int groupId)
    {
        GroupId = groupId;
        IsActive = false;
        ShieldFx.SetActive(false);
        ShieldLostFx.SetActive(false);
        ShieldEpicLostFx.SetActive(false);
    }

    public void SetActiveState(bool isActive, bool isEpicShield)
    {
        // the effect is scaled to the swarm's radius, but a shield keeps its size
        Object.LocalScale = ActiveSkillShieldFx.NormalScale / Object.Parent!.Scale.X; // it is a part of the shield effect
        SetShieldTransform(
            Helpers.PolarToCartVec3((Id + 1) * DegreesApart, Distance),
            new Vector3(0, GetAngleForId(Id), 0)
        );
        if (isActive && !IsActive)
            Restart(ShieldFx);
        else if (IsActive && !isActive)
            LooseShield();
        ShieldMesh.Object.SetActive(isActive);
        ShieldMesh.Tint = isEpicShield ? ActiveSkillShieldFx.ShieldColorEpic : ActiveSkillShieldFx.ShieldColorNormal;
        SetEpicShieldFxActiveState(isActive && isEpicShield);
        IsActive = isActive;
    }

    public void SetEpicShieldFxActiveState(bool isActive)
    {
        ShieldEpicActiveFx.SetActive(isActive);
        if (isActive)
            ShieldEpicActiveFx.GetInChildren<EpicShieldEnergyRayCollider>(includeInactive: true)?.Init(GroupId);
    }

    public void SetShieldTransform(Vector3 localPos, Vector3 localEuler)
    {
        Object.LocalPosition = localPos;
        Object.LocalAngles = localEuler;
    }

    /// <summary>The shield bursts into shards of its own colour.</summary>
    public void LooseShield()
    {
        Restart(ShieldEpicActiveFx.IsSelfActive ? ShieldEpicLostFx : ShieldLostFx);
        ShieldEpicActiveFx.SetActive(false);
        IsActive = false;
    }

    private static void Restart(SceneObject effect)
    {
        effect.SetActive(false);
        effect.SetActive(true);
    }
}
