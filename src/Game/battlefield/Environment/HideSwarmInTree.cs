namespace Marchwyn.Environment;

/// <summary>
/// A tree under which swarms hide. It only looks out for them while the player sees it: hiding is his view of things, and
/// nobody else's.
/// </summary>
public sealed class HideSwarmInTree : Component, IContactEntered, IContactLeft
{
    /// <summary>A swarm hides behind a crown before it stands at the trunk.</summary>
    private const float CrownReach = 4;
    private const float FaintestAlpha = 0.2f;
    private const float FadeSeconds = 0.25f;

    private static int idCnt;

    private readonly List<SwarmController> swarmControllers = [];
    private CircleContact sphereCollider;
    private SpriteRenderer spriteRenderer;
    private Swaying? trunk;
    private Tween? tweener;

    public int Id { get; private set; }

    /// <summary>A swarm has come; the player's own stays in sight through the leaves.</summary>
    public void HideTree(bool fadeOutTree)
    {
        if (!spriteRenderer.IsSeen)
            return;
        Shake();
        if (fadeOutTree)
            FadeTo(FaintestAlpha);
    }

    public void ShowTree(bool fadeOutTree)
    {
        if (!spriteRenderer.IsSeen)
        {
            tweener?.Stop();
            spriteRenderer.Color = spriteRenderer.Color.WithAlpha(1);
            return;
        }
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
        sphereCollider = Object.Need<CircleContact>();
        sphereCollider.Radius += CrownReach;
        var tree = Object.Parent!; // it lies below the tree that it is about
        spriteRenderer = tree.Need<SpriteRenderer>();
        trunk = tree.Get<Swaying>();
        spriteRenderer.CameIntoView += HandleCameIntoView;
        spriteRenderer.WentOutOfView += HandleWentOutOfView;
        sphereCollider.IsEnabled = spriteRenderer.IsSeen;
    }

    protected override void Disabled()
    {
        tweener?.Stop();
        RemoveHideInThisTree();
    }

    private void HandleCameIntoView() => sphereCollider.IsEnabled = true;

    private void HandleWentOutOfView()
    {
        sphereCollider.IsEnabled = false;
        RemoveHideInThisTree();
    }

    private void RemoveHideInThisTree()
    {
        var leaving = swarmControllers.ToArray();
        swarmControllers.Clear();
        foreach (var swarm in leaving)
        {
            if (swarm.Exists())
                swarm.RemoveHideInThisTree(Id, this);
        }
    }

    private void Shake() => trunk?.Tremble(RandomNumbers.Shared.Range(2f, 6f));

    private void FadeTo(float alpha)
    {
        tweener?.Stop();
        tweener = spriteRenderer.FadeTo(alpha, FadeSeconds);
    }
}
