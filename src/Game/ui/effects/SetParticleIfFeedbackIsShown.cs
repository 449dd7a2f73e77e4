namespace Marchwyn.UI;

/// <summary>Holds particles back while certain popups are open.</summary>
public sealed class SetParticleIfFeedbackIsShown : Component
{
    private ParticleSystem particles;

    public List<FeedbackScreen> DisableIfOneOfThisFeedbackScreensIsShown { get; set; } = [];

    /// <summary>Those that fly may run out.</summary>
    public bool IsFadeOutParticleSystem { get; set; }

    protected override void Created() => particles = Object.Need<ParticleSystem>();

    protected override void Enabled() => UIFeedbackController.OnFeedbackScreenChanged += HandleOnFeedbackScreenChanged;

    protected override void Disabled() => UIFeedbackController.OnFeedbackScreenChanged -= HandleOnFeedbackScreenChanged;

    private void HandleOnFeedbackScreenChanged(FeedbackScreen feedbackScreen)
    {
        bool isHeldBack = DisableIfOneOfThisFeedbackScreensIsShown.Contains(feedbackScreen);
        if (IsFadeOutParticleSystem)
            particles.IsEmitting = !isHeldBack;
        else if (isHeldBack)
            particles.Stop();
        else
            particles.Play();
    }
}
