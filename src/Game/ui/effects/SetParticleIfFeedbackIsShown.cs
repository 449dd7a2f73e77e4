/*
 * Listens while enabled for changes of the popup, and suspends or resumes the particle system on
 * its object by whether the list contains the new one.
 */
namespace Marchwyn.UI;

/// <summary>Suspends a particle system while certain popups are open.</summary>
public sealed class SetParticleIfFeedbackIsShown : Component
{
    /// <summary>
    /// Found in Created and required, so the handler needs no null check.
    /// </summary>
    private ParticleSystem particles;

    public List<FeedbackScreen> DisableIfOneOfThisFeedbackScreensIsShown { get; set; } = [];

    /// <summary>Only stops the emission, so that live particles finish.</summary>
    public bool IsFadeOutParticleSystem { get; set; }

    protected override void Created() => particles = Object.GetRequired<ParticleSystem>();

    protected override void Enabled() => UIFeedbackController.OnFeedbackScreenChanged += HandleOnFeedbackScreenChanged;

    protected override void Disabled() => UIFeedbackController.OnFeedbackScreenChanged -= HandleOnFeedbackScreenChanged;

    private void HandleOnFeedbackScreenChanged(FeedbackScreen feedbackScreen)
    {
        // Decided anew on each change, so switching from a listed popup to an unlisted one resumes
        // the particles.
        bool isSuspended = DisableIfOneOfThisFeedbackScreensIsShown.Contains(feedbackScreen);
        if (IsFadeOutParticleSystem)
            particles.IsEmitting = !isSuspended;
        else if (isSuspended)
            particles.Stop();
        else
            particles.Play();
    }
}
