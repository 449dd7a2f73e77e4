namespace Marchwyn.UI;

/// <summary>Arrows around a swarm's ring that move outward or inward and fade while the ring changes its size.</summary>
public sealed class RingArrows : Component
{
    private readonly List<SpriteRenderer> arrows = [];
    private NumberTween? tween;

    public SwarmBottom Bottom { get; set; }
    public float StartScale { get; set; }
    public float EndScale { get; set; }

    /// <summary>Moves the arrows <paramref name="times"/> times within the seconds.</summary>
    public void Play(float seconds, Ease ease, int times)
    {
        Object.SetActive(true);
        Show(0);
        if (tween is null)
            (tween = new NumberTween(this, Show)).OnEnd(Stop);
        tween.Play(0, 1, seconds / times).Ease(ease).Loop(times);
    }

    public void Stop()
    {
        tween?.Stop();
        Object.SetActive(false);
    }

    protected override void Created() =>
        arrows.AddRange(Object.Children.Select(static child => child.GetRequired<SpriteRenderer>()));

    private void Show(float progress)
    {
        Object.LocalScale = new Vector3(float.Lerp(StartScale, EndScale, progress));
        // only the player's own swarm shows them, and not while it hides in trees
        float alpha = Bottom.ParentSwarm is { IsLocalPlayersSwarm: true, IsHiddenInTrees: false } ? 1 - progress : 0;
        foreach (var arrow in arrows)
            arrow.Color = arrow.Color.WithAlpha(alpha);
    }
}
