namespace Marchwyn.UI;

/// <summary>What all popups do alike: they dim the screen behind them, jump a little and can be closed.</summary>
public abstract class UIFeedbackPanelBase : Component
{
    private const float Dimness = 0.65f;
    private const float DimSeconds = 0.25f;
    private const float JumpSeconds = 0.4f;

    private static readonly Vector3 Jump = new(0.025f);

    /// <summary>The window, which jumps; the rest stands still.</summary>
    public SceneObject? GoWindow { get; set; }

    public virtual void ActionClose() => UIFeedbackController.Instance.CloseFeedbackScreen();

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
            backdrop.Color = Color.Black.WithAlpha(0);
            backdrop.FadeTo(Dimness, DimSeconds);
        }
        if (GoWindow is null)
        {
            DebugController.LogError("UIFeedbackPanelBase.StartOpenAnimation() var 'goWindow' not assigned!");
            return;
        }
        GoWindow.LocalScale = Vector3.One;
        GoWindow.PunchScale(Jump, JumpSeconds, vibrato: 5);
    }
}
