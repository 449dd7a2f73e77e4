namespace Marchwyn.Environment;

/// <summary>
/// A tree under which swarms hide. Every client detects them, on and off its screen, so that all agree on who hides.
/// </summary>
public sealed class HideSwarmInTree : Component, IContactEntered, IContactLeft
{
    /// <summary>Added to the radius, because the crown covers a swarm before it reaches the trunk.</summary>
    private const float CrownMargin = 4;

    /// <summary>Seen from the camera, the crown is before the ground this far behind the trunk.</summary>
    private const float CrownDepth = 4.2f;
    private const float FadedAlpha = 0.2f;
    private const float FadeSeconds = 0.25f;

    private static int idCnt;

    private readonly List<SwarmController> swarmControllers = [];
    private SpriteRenderer spriteRenderer;
    private WindSway? sway;
    private NumberTween? tweener;

    public int Id { get; private set; }

    /// <summary>Whoever stands there is covered by the crown.</summary>
    public Vector3 CoveredGround
    {
        get
        {
            var tree = spriteRenderer.Object;
            return new Vector3(tree.Position.X, 0, tree.Position.Z + tree.Position.Y + CrownDepth * tree.Scale.Y);
        }
    }

    /// <summary>A swarm has entered. The tree fades for the player's own, so that it stays visible.</summary>
    public void HideTree(bool fadeOutTree)
    {
        Shake();
        if (fadeOutTree)
            FadeTo(FadedAlpha);
    }

    public void ShowTree(bool fadeOutTree)
    {
        Shake();
        if (
            fadeOutTree
            && !swarmControllers.Exists(static swarm => swarm.Exists() && swarm.IsPlayerSwarm() && swarm.IsMine())
        )
            FadeTo(1);
    }

    public void ContactEntered(ContactShape other)
    {
        if (other.Get<WholeSwarmCollider>()?.CurrentSwarmController is not { } swarm)
            return;
        swarmControllers.Add(swarm);
        swarm.AddHideInThisTree(Id, this);
    }

    public void ContactLeft(ContactShape other)
    {
        if (other.Get<WholeSwarmCollider>()?.CurrentSwarmController is { } swarm && swarmControllers.Remove(swarm))
            swarm.RemoveHideInThisTree(Id, this);
    }

    protected override void Created()
    {
        Id = idCnt++;
        Object.GetRequired<CircleContact>().Radius += CrownMargin;
        var tree = Object.Parent!; // the templates put it below its tree
        spriteRenderer = tree.GetRequired<SpriteRenderer>();
        sway = tree.Get<WindSway>();
    }

    protected override void Disabled()
    {
        tweener?.Stop();
        var leaving = swarmControllers.ToArray();
        swarmControllers.Clear();
        foreach (var swarm in leaving)
        {
            if (swarm.Exists())
                swarm.RemoveHideInThisTree(Id, this);
        }
    }

    private void Shake() => sway?.Shake(RandomNumbers.Shared.Range(2f, 6f));

    private void FadeTo(float alpha)
    {
        tweener ??= new NumberTween(spriteRenderer, SetAlpha);
        tweener.Play(spriteRenderer.Color.A, alpha, FadeSeconds);
    }

    private void SetAlpha(float alpha) => spriteRenderer.Color = spriteRenderer.Color.WithAlpha(alpha);
}
