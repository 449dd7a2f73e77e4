namespace Marchwyn.UI;

/// <summary>The bar over a swarm: how far it is to the next level.</summary>
public sealed class SwarmBoidCount : Component
{
    private const float Seconds = 1;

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
            share => boidCountFillSprite.Fill = share,
            fill,
            Seconds
        );
    }

    public void KillTween() => boidCountTweener?.Stop();

    protected override void Created() => boidCountFillSprite = Object.Need<Image>();
}
