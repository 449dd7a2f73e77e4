namespace Marchwyn.ActiveSkills;

/// <summary>Grows its object from nothing, so that it fills the zone at the moment of the hit.</summary>
public sealed class ZoneCountdown : Component
{
    public TimedAttackZone Zone { get; set; }

    protected override void Enabled() => Object.LocalScale = Vector3.Zero;

    protected override void Frame() =>
        Object.LocalScale = new Vector3(Math.Clamp(1 - Zone.SecondsUntilHit / Zone.Delay, 0, 1));
}
