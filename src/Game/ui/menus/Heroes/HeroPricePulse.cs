namespace Marchwyn.UI;

/// <summary>Draws the eye from the chosen star tab to the price: one widget after another bounces.</summary>
internal sealed class HeroPricePulse
{
    private const int TabCount = 3;
    private const float StepSeconds = 0.25f;
    private const float PressSeconds = 0.1f;
    private const float SettleAfterSeconds = 0.4f;

    private static readonly Vector3 Shake = new(0, 0, 5);

    private Sequence? sequence;

    /// <param name="queue">The three tabs, of which only the chosen one takes part, and then the others.</param>
    public void Play(List<SceneObject> queue, int stars, Component owner)
    {
        sequence?.Complete();
        sequence = Tweens.Sequence(owner);
        float start = 0;
        foreach (var (index, widget) in queue.Index())
        {
            widget.LocalScale = Vector3.One;
            widget.LocalAngles = Vector3.Zero;
            if (index < TabCount && index != stars - 1)
                continue;
            start += StepSeconds;
            sequence
                .Insert(start, widget.ScaleTo(0.7f, PressSeconds))
                .Insert(start + PressSeconds, widget.ScaleTo(1.1f, StepSeconds).Ease(Ease.OutQuint))
                .Join(widget.ShakeRotation(Shake, StepSeconds))
                .Insert(start + SettleAfterSeconds, widget.ScaleTo(1, StepSeconds))
                .Join(widget.RotateTo(Vector3.Zero, StepSeconds));
        }
        sequence.AppendPause(StepSeconds);
    }
}
