/*
 * Gives a popup's panel its entrance and its way out. When the panel is enabled, its backdrop
 * takes over the alpha left by the controller's shade and fades on to its own, while the window
 * gets a short punch. Closing goes through UIFeedbackController, which passes the backdrop's
 * colour back to that shade.
 */
namespace Marchwyn.UI;

/// <summary>The base of popup panels: dims the background, punches the window's scale and closes the popup.</summary>
public abstract class UIFeedbackPanelBase : Component, IBackHandler
{
    private const float BackdropAlpha = 0.65f;
    private const float DimSeconds = 0.25f;
    private const float PunchSeconds = 0.4f;

    private static readonly Vector3 Punch = new(0.025f);

    /// <summary>The window, the only part whose scale is animated.</summary>
    public SceneObject? GoWindow { get; set; }

    public virtual void ActionClose() => UIFeedbackController.Instance.CloseFeedbackScreen();

    public virtual void GoBack() => ActionClose();

    [PublicAPI]
    public void CallOpenAnimation() => StartOpenAnimation();

    protected override void Enabled() => StartOpenAnimation();

    protected override void Disabled()
    {
        if (GoWindow is null)
            DebugController.LogError($"{Name}: goWindow is not assigned");
        else
            GoWindow.LocalScale = Vector3.Zero;
    }

    protected virtual void StartOpenAnimation()
    {
        if (Get<Image>() is { } backdrop)
        {
            // HandOver gives 0 when no shade is showing; right after a popup closed at 0.65,
            // dimming can continue from there.
            backdrop.Color = Color.Black.WithAlpha(UIFeedbackController.Instance.Shade.HandOver());
            backdrop.FadeTo(BackdropAlpha, DimSeconds);
        }
        if (GoWindow is null)
        {
            DebugController.LogError("UIFeedbackPanelBase.StartOpenAnimation() var 'goWindow' not assigned!");
            return;
        }
        // Disabled leaves the scale at zero, so a reopened window would stay invisible without
        // this.
        GoWindow.LocalScale = Vector3.One;
        GoWindow.PunchScale(Punch, PunchSeconds, vibrato: 5);
    }
}
