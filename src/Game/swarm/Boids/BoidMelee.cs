namespace Marchwyn.SwarmLogic;

/// <summary>
/// While a swarm touches enemies, its soldiers near them strike, each in his own time, and sparks fly. It is purely
/// visual: the blows that cost soldiers are the registry's.
/// </summary>
internal sealed class BoidMelee(IBoidOwner owner)
{
    /// <summary>How far beyond the enemy's ring a soldier still strikes.</summary>
    private const float Reach = 2.5f;

    /// <summary>Where a blow lands, seen from the soldier.</summary>
    private const float BlowDistance = 2;

    /// <summary>Larger swarms have a longer front, and strike more sparks on it.</summary>
    private const float SmallestRadius = 5;

    private SceneObject? sparks;

    /// <summary>The direction to the enemies on the ground; null while the swarm touches none.</summary>
    public Vector2? EnemyDirection { get; private set; }

    /// <summary>Once a fixed step, for a swarm on screen.</summary>
    public void Step(List<Boid> boids)
    {
        var enemies = Vector3.Zero;
        foreach (var enemy in owner.Swarm.StayAwayFromThisSwarms)
        {
            if (!enemy.Exists() || !enemy.Object.IsActive || enemy.IsOutOfSight)
                continue;
            float reach = enemy.GetRadius() + Reach;
            if (!Helpers.In2dCircle(owner.Position, enemy.GetSwarmPosition(), owner.Swarm.GetRadius() + reach))
                continue;
            enemies += (enemy.GetSwarmPosition() - owner.Position).NormalizedOrZero();
            Strike(boids, enemy.GetSwarmPosition(), reach);
        }
        EnemyDirection = enemies == Vector3.Zero ? null : Helpers.Vector3ToVector2(enemies.NormalizedOrZero());
        bool isFighting = EnemyDirection is not null;
        if (isFighting != sparks is { IsSelfActive: true })
            ShowSparks(isFighting);
    }

    public void Stop()
    {
        EnemyDirection = null;
        if (sparks is { IsSelfActive: true })
            ShowSparks(false);
    }

    private void Strike(List<Boid> boids, Vector3 enemy, float reach)
    {
        foreach (var boid in boids)
        {
            if (!boid.Exists() || !Helpers.In2dCircle(boid.Object.Position, enemy, reach) || !boid.StrikeInMelee(enemy))
                continue;
            var direction = (enemy - boid.Object.Position) with { Y = 0 };
            sparks?.Position = boid.Object.Position + direction.NormalizedOrZero() * BlowDistance;
        }
    }

    private void ShowSparks(bool isFighting)
    {
        sparks ??= Templates.GetRequired("MeleeFx").Create(parent: owner.Swarm.Object);
        sparks.LocalScale = new Vector3(owner.Swarm.GetRadius() / SmallestRadius);
        sparks.SetActive(isFighting);
    }
}
