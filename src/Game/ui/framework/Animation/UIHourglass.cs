/*
 * Turns its icon by half a turn, pauses, and calls Rotate again, so the tween and the delayed call
 * alternate.
 */
namespace Marchwyn.UI;

/// <summary>Flips an hourglass icon periodically.</summary>
public sealed class UIHourglass : Component
{
    private const float TurnSeconds = 0.25f;
    private const float PauseSeconds = 1;

    private Tween? tweener;
    private bool isUpsideDown;

    public void Rotate()
    {
        isUpsideDown = !isUpsideDown;
        tweener = Object
            .RotateTo(new Vector3(0, 0, isUpsideDown ? 180 : 0), TurnSeconds, isFullRotation: true)
            .OnEnd(() => CallLater(nameof(Rotate), PauseSeconds));
    }

    protected override void Enabled() => Rotate();

    protected override void Disabled()
    {
        // Either the turn or the pause may be pending, so both are ended.
        tweener?.Stop();
        CancelCalls(nameof(Rotate));
    }
}
