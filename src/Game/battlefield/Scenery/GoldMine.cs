/*
 * Contacts with swarms drive a small cycle: entering starts the capture, staying fills the timer,
 * and a full timer plays the coins and hides the glitter. Leaving resets the capture and, after a
 * burst, starts the cooldown, which FixedStep ends by showing the glitter again.
 */
namespace Marchwyn.Environment;

/// <summary>A prop that bursts into coins when swarms stay on it for a while. It grants nothing.</summary>
public sealed class GoldMine : Component, IContactEntered, IContactStaying, IContactLeft
{
    private float timer;
    private float coolDownEnd;
    private bool isBeingCaptured;
    private bool isTimerOver;
    private bool isInCooldown;

    /// <summary>Seconds.</summary>
    public int CoolDownTime { get; set; } = 30;
    public int TimeToWait { get; set; } = 10;

    public ParticleSystem CoinsFx { get; set; }

    /// <summary>The glitter of a mine that is full.</summary>
    public SceneObject ChestFx { get; set; }

    /// <summary>
    /// Other shapes leave a running capture untouched, and a swarm that enters during the cooldown
    /// starts none.
    /// </summary>
    public void ContactEntered(ContactShape other) => isBeingCaptured |= IsSwarm(other) && !isInCooldown;

    public void ContactStaying(ContactShape other)
    {
        if (!IsSwarm(other) || !isBeingCaptured || isTimerOver)
            return;
        timer += Time.Step;
        if (timer < TimeToWait)
            return;
        isTimerOver = true;
        CoinsFx.Play();
        ChestFx.SetActive(false);
    }

    public void ContactLeft(ContactShape other)
    {
        if (!IsSwarm(other))
            return;
        // The cooldown counts from the leaving, not from the burst, so the mine stays empty while
        // the swarm remains.
        if (isTimerOver)
            (isInCooldown, coolDownEnd) = (true, Time.Now + CoolDownTime);
        (isBeingCaptured, isTimerOver, timer) = (false, false, 0);
    }

    protected override void FixedStep()
    {
        if (!isInCooldown || Time.Now < coolDownEnd)
            return;
        isInCooldown = false;
        ChestFx.SetActive(true);
    }

    private static bool IsSwarm(ContactShape shape) => shape.Get<SwarmCollider>() is not null;
}
