/*
 * Turns one fade value into the alpha of boids, ring and labels, and sets the owner's layer along
 * with it. The Start methods stop both tweens and play one; its steps go through ApplyFadeIn or
 * ApplyFadeOut into Apply. There currentAlpha keeps the last value, so a fade reversed midway goes
 * on from it.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>Fades a swarm's boids, ring and labels: from 1, in the open, to 0, hidden in trees.</summary>
/// <param name="labels">Nothing fades while this object is inactive.</param>
/// <param name="isLocalPlayers">The local player's own labels never vanish completely.</param>
internal sealed class SwarmFader(
    Component owner,
    SwarmBoids boids,
    SwarmBottom ring,
    SceneObject labels,
    CanvasGroup? labelGroup,
    Func<bool> isLocalPlayers
)
{
    public const float HiddenBoidAlpha = 0.8f;

    private const float HiddenRingAlpha = 0.2f;
    private const float FadeSeconds = 0.75f;

    private float currentAlpha = 1;
    private NumberTween? fadeIn;
    private NumberTween? fadeOut;

    /// <summary>
    /// Made at first use; Stop reads the fields instead, so it never creates a tween only to stop
    /// it.
    /// </summary>
    private NumberTween FadeIn => fadeIn ??= new NumberTween(owner, ApplyFadeIn);
    private NumberTween FadeOut => fadeOut ??= new NumberTween(owner, ApplyFadeOut);

    public static void SetAlpha(IReadOnlyList<Boid> boids, float minAlpha, float fade)
    {
        for (int i = 0; i < boids.Count; i++)
            SetAlpha(boids[i].OrNull()?.BoidSpriteRenderer, minAlpha, fade);
    }

    public static void SetAlpha(SpriteRenderer? renderer, float minAlpha, float fade)
    {
        // Maps the fade to the range from minAlpha to 1: with a minimum of 0.8, a fade of 0.5
        // gives 0.9.
        if (renderer.Exists())
            renderer.Color = renderer.Color.WithAlpha(float.Lerp(minAlpha, 1, fade));
    }

    /// <summary>
    /// Begins at 0 whatever currentAlpha is.
    /// </summary>
    public void StartSpawnFade() => StartTween(FadeIn, 0, 1);

    public void StartFadeIn()
    {
        if (labels.IsActive)
            StartTween(FadeIn, currentAlpha, 1);
    }

    public void StartFadeOut()
    {
        if (labels.IsActive)
            StartTween(FadeOut, currentAlpha, 0);
    }

    public void Stop()
    {
        fadeIn?.Stop();
        fadeOut?.Stop();
    }

    public void ApplyFadeIn(float fade) => Apply(fade, minBoidAlpha: 0.75f, minOwnLabelAlpha: 0.8f, "Swarm");

    public void ApplyFadeOut(float fade) => Apply(fade, HiddenBoidAlpha, minOwnLabelAlpha: 0.75f, "TransparentSwarm");

    private void StartTween(NumberTween tween, float from, float to)
    {
        // Both tweens write the same alphas, so two at once would overwrite each other.
        Stop();
        tween.Play(from, to, FadeSeconds).Ease(Ease.OutQuint);
    }

    private void Apply(float fade, float minBoidAlpha, float minOwnLabelAlpha, string layer)
    {
        // Leaves before currentAlpha changes, so it stays at the last value that was really
        // applied.
        if (!labels.IsActive)
            return;
        currentAlpha = fade;
        boids.SetFade(minBoidAlpha, fade);
        ring.SetSwarmAlpha(float.Lerp(HiddenRingAlpha, 1, fade));
        // Halfway through a fade out, the player's own labels are at 0.875 and those of others at
        // 0.5.
        if (labelGroup is not null)
            labelGroup.Alpha = isLocalPlayers() ? float.Lerp(minOwnLabelAlpha, 1, fade) : fade;
        // Switches with the first step of a fade, not at its end.
        owner.Object.Layer = Layer.Named(layer);
    }
}
