/*
 * Plays a fixed animation of about two seconds on a text. After a pause of 0.25 it fades in red,
 * grows and shakes; at 1.5 it swells further and fades out, invisible at 2.0.
 */
namespace Marchwyn.UI;

/// <summary>A text that turns red, shakes and bursts when it is enabled.</summary>
public sealed class GuiLostGambleFx : Component
{
    private const float PauseSeconds = 0.25f;

    private Tween? animation;

    public Text LostText { get; set; }

    protected override void Enabled()
    {
        var label = LostText.Object;
        // The last run may have ended enlarged or been stopped halfway through a shake, so scale,
        // rotation and colour are reset.
        label.LocalScale = Vector3.One;
        label.LocalRotation = Quaternion.Identity;
        LostText.Color = Color.White.WithAlpha(0);
        animation = Tweens
            .Sequence(this)
            .Insert(PauseSeconds, LostText.ColorTo(Color.Red, 0.25f))
            .Insert(PauseSeconds, label.ScaleTo(1.2f, 1).Ease(Ease.OutQuint))
            .Insert(PauseSeconds, label.ShakeRotation(new Vector3(0, 0, 5), 1.75f))
            .Insert(PauseSeconds + 1.25f, label.ScaleTo(1.5f, 0.25f).Ease(Ease.OutQuint))
            .Insert(PauseSeconds + 1.25f, LostText.ColorTo(Color.Red.WithAlpha(0), 0.5f))
            .AppendPause(PauseSeconds);
    }

    protected override void Disabled() => animation?.Stop();
}
