namespace Marchwyn.UI;

/// <summary>The bar above a swarm: its progress to the next level.</summary>
public sealed class SwarmBoidCount : Component
{
    private const float FillSeconds = 1;

    private Image boidCountFillSprite;
    private Tween? boidCountTweener;

    public void SetBoidCount(int boidCount, int maxBoidCount)
    {
        KillTween();
        float fill =
            maxBoidCount > 0 ? Math.Clamp((float)boidCount / maxBoidCount, 0, 1)
            : boidCount > 0 ? 1
            : 0;
        boidCountTweener = Tweens.Value(
            this,
            () => boidCountFillSprite.Fill,
            value => boidCountFillSprite.Fill = value,
            fill,
            FillSeconds
        );
    }

    public void KillTween() => boidCountTweener?.Stop();

    protected override void Created() => boidCountFillSprite = Object.GetRequired<Image>();
}
