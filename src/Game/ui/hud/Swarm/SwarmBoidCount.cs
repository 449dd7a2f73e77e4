/*
 * Converts a count and its maximum into a fill and moves the bar there from its present fill,
 * reusing one tween.
 */
namespace Marchwyn.UI;

/// <summary>The bar above a swarm: its progress to the next level.</summary>
public sealed class SwarmBoidCount : Component
{
    private const float FillSeconds = 1;

    private Image boidCountFillSprite;
    private NumberTween? boidCountTweener;

    public void SetBoidCount(int boidCount, int maxBoidCount)
    {
        // 5 of 20 gives 0.25 and 25 of 20 gives 1. Without a positive maximum, any positive count
        // fills the bar.
        float fill =
            maxBoidCount > 0 ? Math.Clamp((float)boidCount / maxBoidCount, 0, 1)
            : boidCount > 0 ? 1
            : 0;
        boidCountTweener ??= new NumberTween(this, value => boidCountFillSprite.Fill = value);
        boidCountTweener.Play(boidCountFillSprite.Fill, fill, FillSeconds);
    }

    [PublicAPI]
    public void KillTween() => boidCountTweener?.Stop();

    protected override void Created() => boidCountFillSprite = Object.GetRequired<Image>();
}
