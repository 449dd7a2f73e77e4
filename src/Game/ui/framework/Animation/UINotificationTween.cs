/*
 * Repeats a punch of the scale by starting the next one from the end of the last, from Enabled
 * until Disabled stops it.
 */
namespace Marchwyn.UI;

/// <summary>Pulses a notification badge while it is enabled.</summary>
public sealed class UINotificationTween : Component
{
    private Tween? punshTween;

    public Vector3 PunshScale { get; set; } = new(0.2f, 0.2f, 0);

    public void PlayTween() =>
        punshTween = Object
            .PunchScale(PunshScale, 1)
            .Delay(0.5f)
            .Ease(Ease.OutQuad)
            .OnEnd(() =>
            {
                ResetTransform();
                PlayTween();
            });

    public void ResetTransform()
    {
        // Stopped first, so that a running tween can't overwrite the scale of one.
        KillTween();
        Object.LocalScale = Vector3.One;
    }

    public void KillTween() => punshTween?.Stop();

    protected override void Enabled()
    {
        ResetTransform();
        PlayTween();
    }

    protected override void Disabled() => KillTween();
}
