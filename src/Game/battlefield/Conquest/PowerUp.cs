/*
 * Adds two things to the conquest cycle: the draw of a power-up when an army succeeds, and the
 * hiding of the shrine while it cools down. UseObjectEffect makes the draw. The overrides of
 * StartCoolDown, EndCoolDown and ReceiveStateUpdate pass through EnablePowerUp, which acts only on
 * a change.
 */
namespace Marchwyn.ConquerObject;

/// <summary>A shrine that gives its conqueror a power-up and then disappears for the cool-down.</summary>
public sealed partial class PowerUp : ConquerObject
{
    private const float HideDelaySeconds = 2;

    private bool isActive = true;

    public delegate void OnPowerUpCosumedHandler(int consumerId, PowerUpType powerUp, Vector3 origin, bool randomize);

    /// <summary>An army has collected a power-up. Each client makes its own random choice.</summary>
    public static event OnPowerUpCosumedHandler? OnPowerUpCollected;

    /// <summary>The part of the shrine that is hidden during the cool-down.</summary>
    public SceneObject GoPowerUpRig { get; set; }

    /// <summary>The ring and the gauge.</summary>
    public SceneObject GoConquerObjectCanvas { get; set; }
    public CircleContact Collider { get; set; }
    public Color BuffEffectColor { get; set; } = Color.White;
    public List<ParticleSystem> ParticleSystems { get; set; } = [];

    protected override void Created()
    {
        base.Created();
        Configure(Type.PowerUp, Balancing.Instance.CoolDownPowerUp, Balancing.Instance.ConquerTimePowerUp);
        foreach (var particles in ParticleSystems)
            particles.Tint = BuffEffectColor;
    }

    protected override void UseObjectEffect()
    {
        base.UseObjectEffect();
        // The cool-down has kept CurrentOwner; when no army is found for it, nothing is drawn.
        if (SwarmsController.Instance.GetSwarmGroupByID(CurrentOwner) is null)
            return;
        // Rebuilt before each draw, so the weights follow the tuning as it is now.
        BuildPickers();
        OnPowerUpCollected?.Invoke(
            CurrentOwner,
            GetNextPowerUpBasedOnScoreSegment(SegmentOf(CurrentOwner)),
            Object.Position,
            true
        );
    }

    protected override void StartCoolDown()
    {
        base.StartCoolDown();
        EnablePowerUp(false);
    }

    protected override void EndCoolDown()
    {
        base.EndCoolDown();
        EnablePowerUp(true);
    }

    protected override void ReceiveStateUpdate(byte state, int time, int owner, MessageInfo info)
    {
        base.ReceiveStateUpdate(state, time, owner, info);
        // Goes by the resulting state, not the received byte, which the base may have refused.
        EnablePowerUp(ConquerState != ConquerState.CoolDown);
    }

    private void EnablePowerUp(bool active)
    {
        // A received cool-down may repeat one that has already started here, and must not restart
        // the delay.
        if (active == isActive)
            return;
        isActive = active;
        // Otherwise a shrine reopened within two seconds would still be hidden by the pending
        // call.
        CancelCalls(nameof(DelayedDeactivation));
        if (active)
            GoPowerUpRig.SetActive(true);
        else
            CallLater(nameof(DelayedDeactivation), HideDelaySeconds);
        // The gauge and the contact go off at once; only the rig waits.
        GoConquerObjectCanvas.SetActive(active);
        Collider.IsEnabled = active;
    }

    private void DelayedDeactivation() => GoPowerUpRig.SetActive(false);
}
