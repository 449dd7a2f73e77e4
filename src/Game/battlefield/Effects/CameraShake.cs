/*
 * Listens to combat and explosion events while enabled, and lets each handler decide whether the
 * event concerns the local player or is visible. Accepted events end in the ImpactShake overload
 * with three parameters, which turns damage into a strength and starts a tween. The tween moves
 * the main camera through SetShake, and its end calls ResetShake, which lets the next shake start.
 */
namespace Marchwyn.Battlefield;

/// <summary>Shakes the camera when the player's army deals or takes damage, and on visible explosions.</summary>
public sealed class CameraShake : Component
{
    private const int BombShakeDamage = 20;
    private const int MinSkillShakeDamage = 35;

    private bool isShakeActive;
    private Vector3 lastOffset;

    public static CameraShake Instance { get; private set; }

    public bool UseCameraShake { get; set; } = true;

    /// <summary>A factor on the strength of every shake.</summary>
    public float ShakeAmount { get; set; } = 1;
    public float MaxCollisionShakeAmount { get; set; } = 3;
    public float MaxBombShakeAmount { get; set; } = 50;
    public float ShakeTime { get; set; } = 1;

    public void ImpactShake() => ImpactShake(5, 0.2f, 25);

    /// <summary>For a hero's blow on screen.</summary>
    public void BlastShake() => ImpactShake(MinSkillShakeDamage, ShakeTime, MaxBombShakeAmount);

    /// <summary>Ignored while another shake is running.</summary>
    public void ImpactShake(int damage, float time, float maxAmount)
    {
        if (!UseCameraShake || isShakeActive)
            return;
        isShakeActive = true;
        // The new tween's offsets start from zero, so the last offset of the previous shake must
        // not be subtracted from its first step.
        lastOffset = Vector3.Zero;
        // A tenth of the damage, scaled and then capped: with a ShakeAmount of 1, 20 damage gives
        // 2, while 40 damage in a collision gives 4 and is cut to 3.
        float strength = Math.Min(damage / 10f * ShakeAmount, maxAmount);
        Tweens
            .Shake(this, static () => Vector3.Zero, SetShake, new Vector3(strength, strength, 0), time)
            .OnEnd(ResetShake);
    }

    /// <summary>
    /// Moves the camera only by the change since the last call, so that other camera movement
    /// during a shake is kept. Offsets of 0.5 and then -0.2 move it by 0.5 and then by -0.7.
    /// </summary>
    public void SetShake(Vector3 offset)
    {
        if (Camera.Main is { } camera)
            camera.Object.Position += offset - lastOffset;
        lastOffset = offset;
    }

    /// <summary>
    /// Only reopens the gate for the next shake; it neither moves the camera nor stops a running
    /// tween.
    /// </summary>
    public void ResetShake() => isShakeActive = false;

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        SwarmGroupController.OnSwarmReceiveDamage += HandleOnSwarmReceiveDamage;
        SwarmGroupController.OnSwarmDealDamage += HandleOnSwarmDealDamage;
        SwarmController.OnSwarmHitByRangeAttack += HandleOnSwarmHitByRangeAttack;
        SwarmController.OnSwarmReceivedSkillDamage += HandleOnSwarmReceivedSkillDamage;
        SwarmController.OnSwarmHitByTerrorGoat += HandleOnSwarmHitByTerrorGoat;
        BombImpactZone.OnBombExploded += HandleOnBombExploded;
        TerrorGoatBomb.OnTerrorGoatBombExplosionStarted += HandleOnBombExploded;
    }

    /// <summary>
    /// The events are static and would keep calling this component, so each subscription made in
    /// Enabled needs its counterpart here.
    /// </summary>
    protected override void Disabled()
    {
        SwarmGroupController.OnSwarmReceiveDamage -= HandleOnSwarmReceiveDamage;
        SwarmGroupController.OnSwarmDealDamage -= HandleOnSwarmDealDamage;
        SwarmController.OnSwarmHitByRangeAttack -= HandleOnSwarmHitByRangeAttack;
        SwarmController.OnSwarmReceivedSkillDamage -= HandleOnSwarmReceivedSkillDamage;
        SwarmController.OnSwarmHitByTerrorGoat -= HandleOnSwarmHitByTerrorGoat;
        BombImpactZone.OnBombExploded -= HandleOnBombExploded;
        TerrorGoatBomb.OnTerrorGoatBombExplosionStarted -= HandleOnBombExploded;
    }

    private void HandleOnSwarmReceiveDamage(SwarmController swarm, SwarmController otherSwarm, int damage)
    {
        if (IsLocalPlayerSwarm(swarm) || IsLocalPlayerSwarm(otherSwarm))
            ImpactShake(damage, ShakeTime, MaxCollisionShakeAmount);
    }

    private void HandleOnSwarmDealDamage(SwarmController swarm, SwarmController otherSwarm, int damage)
    {
        // The strength comes from the balancing value and not from the damage passed in; only the
        // dealing swarm is checked.
        if (IsLocalPlayerSwarm(swarm))
            ImpactShake(Balancing.Instance.PowerUpBombDamage, ShakeTime, MaxCollisionShakeAmount);
    }

    /// <summary>
    /// There is no second swarm here, so the victim is passed twice and the check depends on it
    /// alone.
    /// </summary>
    private void HandleOnSwarmHitByRangeAttack(SwarmController swarm, int damage) =>
        HandleOnSwarmReceiveDamage(swarm, swarm, damage);

    private void HandleOnSwarmReceivedSkillDamage(
        SwarmGroupController? attacker,
        SwarmGroupController victim,
        int damage
    )
    {
        // A missing attacker counts as not local. Weak skills are raised to the minimum: 12 damage
        // shakes like 35, while 80 stays 80.
        if (victim.IsMine() || attacker?.IsMine() == true)
            ImpactShake(Math.Max(damage, MinSkillShakeDamage), ShakeTime, MaxBombShakeAmount);
    }

    private void HandleOnSwarmHitByTerrorGoat(int attackerId, int victimId)
    {
        int localId = Multiplayer.Client.LocalPlayer.Actor;
        if (attackerId == localId || victimId == localId)
            BlastShake();
    }

    private void HandleOnBombExploded(int ownerId, Vector3 origin)
    {
        // During the intro match a bomb shakes the camera even when it explodes off screen.
        if (
            Helpers.EventOnScreen(origin)
            || TutorialController.Instance.CurrentTutorialStep == TutorialSteps.IntroMatch
        )
            ImpactShake(BombShakeDamage, ShakeTime, MaxBombShakeAmount);
    }

    /// <summary>
    /// A swarm without a group, or whose group no longer exists, does not count as the player's.
    /// </summary>
    private static bool IsLocalPlayerSwarm(SwarmController swarm) =>
        swarm.ParentGroup is { } army && army.Exists() && army.IsMine();
}
