/*
 * Runs two tweens on a pooled ring: an endless blink, and a delayed shrink whose start ends the
 * blink and whose end returns the object to the pool. Init must be called for each use, since it
 * sets the position, size and colour and starts both.
 */
namespace Marchwyn.Battlefield;

/// <summary>The ring of a swarm that a hit has killed: it blinks, then shrinks away.</summary>
public sealed class DeathCycleFx : Component
{
    private const float SpriteRadius = 8;
    private const float BlinkIntervalSeconds = 0.1f;
    private const float BlinkDurationSeconds = 3;
    private const float ShrinkSeconds = 0.5f;

    private SpriteRenderer spriteRenderer;
    private Tween? colorTweener;
    private Tween? scaleTweener;

    public void Init(SwarmController swarm)
    {
        // Tweens left from an earlier use would otherwise go on changing the same ring.
        KillTweens();
        var color = ArmyColors.OnRing(
            swarm.ParentGroup.OrNull()?.GroupColor ?? Color.White,
            swarm.IsPlayerSwarm() && swarm.IsMine()
        );
        Object.Position = swarm.SwarmBottom.Object.Position;
        // Fits the sprite to the swarm: a radius of 12 gives a scale of 1.5.
        Object.LocalScale = new Vector3(swarm.GetRadius() / SpriteRadius);
        spriteRenderer.Color = color;
        colorTweener = spriteRenderer.FadeTo(0, BlinkIntervalSeconds).Loop(-1, pingPong: true);
        scaleTweener = Object
            .ScaleTo(0, ShrinkSeconds)
            .Delay(BlinkDurationSeconds)
            .OnStart(() => StopColorTween(color))
            .OnEnd(DeactivateObject);
    }

    public void KillTweens()
    {
        colorTweener?.Stop();
        scaleTweener?.Stop();
    }

    public void DeactivateObject()
    {
        KillTweens();
        FXPool.Instance.FreePooledObject(Object);
    }

    protected override void Created() => spriteRenderer = Object.GetRequired<SpriteRenderer>();

    private void StopColorTween(Color color)
    {
        colorTweener?.Stop();
        // The blink can stop at any transparency, so the full colour is restored for the
        // shrinking.
        spriteRenderer.Color = color;
    }
}
