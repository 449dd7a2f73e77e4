namespace Marchwyn.SwarmLogic;

/// <summary>
/// The soldier boids of a swarm: how they join it, change swarms and die. Removals take from the front.
/// </summary>
internal sealed class SoldierBoids
{
    /// <summary>How long a blow takes to fell a whole army, from the attacker to its far side.</summary>
    private const float SpreadSeconds = 0.25f;

    private readonly IBoidOwner owner;
    private readonly List<Boid> boids = [];
    private Vector3? attackerPosition;

    public SoldierBoids(IBoidOwner owner)
    {
        this.owner = owner;
        Formation = new BoidFormation(boids);
    }

    /// <summary>Boids were removed, or their number has been checked.</summary>
    public event Action? OnChanged;

    public List<Boid> List => boids;
    public BoidFormation Formation { get; }

    /// <summary>The swarm's fade value, which new boids inherit: 0 while it hides in trees.</summary>
    public float Fade { get; set; } = 1;

    private int SoldierUpgrade => owner.ParentGroup.OrNull()?.SoldierUpgrade ?? 0;

    /// <summary>How many more boids this soldier count needs; negative when there are too many.</summary>
    public int CountMissing(int boidCount) => BoidFormation.GetVisibleCount(boidCount) - boids.Count;

    /// <summary>Adds a boid from the pool, if it has one.</summary>
    public void Spawn(Vector3 position, Vector3 offset, bool withInitDelay, bool firstInit)
    {
        if (BoidPooling.Rent((BoidPool.PoolType)SoldierUpgrade) is { } boid)
            Add(boid, position, offset, withInitDelay, firstInit);
    }

    /// <summary>Adds the boids that this soldier count needs, each at its own offset.</summary>
    public void SpawnMissing(int boidCount, bool withInitDelay, bool firstInit) =>
        SpawnMissingAround(owner.Position, boidCount, withInitDelay, firstInit);

    public void SpawnMissingAround(Vector3 center, int boidCount, bool withInitDelay, bool firstInit)
    {
        for (int missing = CountMissing(boidCount); missing > 0; missing--)
        {
            var offset = Formation.GetRandomOffset(boidCount);
            Spawn(center + offset, offset, withInitDelay, firstInit);
        }
    }

    /// <summary>Adds boids that run in from start positions, which are asked for by index.</summary>
    public void SpawnFrom(int count, int boidCount, Func<int, Vector3> getStartPosition)
    {
        for (int i = 0; i < count; i++)
        {
            var offset = Formation.GetRandomOffset(boidCount);
            Spawn(getStartPosition(i), offset, withInitDelay: true, firstInit: false);
        }
    }

    public void Add(Boid boid, Vector3 position, Vector3 offset, bool withInitDelay, bool firstInit)
    {
        bool isVisible = owner.IsVisible;
        boid.SetArmyColor(Color.White);
        if (owner.ParentGroup.Exists())
            boid.Object.SetParent(owner.ParentGroup.Object);
        if (!isVisible)
        {
            offset = Formation.GetRandomOffset(owner.BoidCount);
            position = owner.Position + offset;
        }
        boid.Object.SetActive(firstInit || isVisible);
        if (firstInit)
            boid.Init(owner.Swarm, Boid.BoidType.Soldier, position, offset);
        else
            boid.Init(owner.Swarm, position, offset, withInitDelay && isVisible, isVisible);
        Formation.FillCenter(boid);
        ApplyFade(boid);
        boids.Add(boid);
    }

    /// <summary>A boid that joins may still have the alpha of the swarm that it left.</summary>
    public void ApplyFade(Boid boid) => SwarmFader.SetAlpha(boid.BoidSpriteRenderer, SwarmFader.HiddenBoidAlpha, Fade);

    /// <summary>
    /// Removes the boids that are too many for the swarm's count and, if asked, adds the missing ones.
    /// </summary>
    public void MatchCount(bool addMissing)
    {
        if (addMissing)
            SpawnMissing(owner.BoidCount, withInitDelay: false, firstInit: false);
        Despawn(-CountMissing(owner.BoidCount));
    }

    /// <summary>Returns the first boids to the pool at once, unless none would be left.</summary>
    public void Despawn(int count)
    {
        if (count > 0 && count < boids.Count)
        {
            for (int i = 0; i < count; i++)
                boids[i].DeactivateIn();
            boids.RemoveRange(0, count);
        }
        OnChanged?.Invoke();
    }

    public void DespawnAll() => BoidPooling.ReturnAll(boids);

    /// <summary>The boids nearest to the attacker are the next to die or to change sides.</summary>
    public void SortByDistanceTo(Vector3 attacker)
    {
        attackerPosition = attacker;
        boids.Sort(
            (a, b) =>
                Vector3
                    .DistanceSquared(a.Object.Position, attacker)
                    .CompareTo(Vector3.DistanceSquared(b.Object.Position, attacker))
        );
    }

    /// <summary>
    /// The first boids leave the swarm, fall one after the other from the attacker outwards, and lie there for a while.
    /// </summary>
    public void Kill(int count, float seconds)
    {
        if (count <= 0)
            return;
        var attacker = attackerPosition ?? owner.Position;
        var (nearest, farthest) = MeasureDistances(count, attacker);
        float secondsPerUnit = SpreadSeconds / Math.Max(farthest - nearest, 1);
        for (int i = 0; i < count; i++)
        {
            float distance = Vector3.Distance(boids[i].Object.Position, attacker);
            boids[i].Fall(attacker, (distance - nearest) * secondsPerUnit, seconds);
        }
        attackerPosition = null;
        boids.RemoveRange(0, count);
        OnChanged?.Invoke();
    }

    /// <summary>Takes a boid of another swarm, which walks over from where it stands if it was on screen.</summary>
    public void Adopt(Boid boid, int boidCount, SwarmController.SwarmAnimation animation)
    {
        var offset = Formation.GetRandomOffset(boidCount);
        var position = boid.Object.IsActive ? boid.Object.Position : owner.Position + offset;
        Add(boid, position, offset, withInitDelay: false, firstInit: false);
        boid.SetAnimation(animation, owner.SwarmDirection, false);
    }

    /// <summary>
    /// Replaces a boid of an army with another upgrade by one of this army's kind, in the same position.
    /// </summary>
    public Boid ConvertToOwnUpgrade(Boid boid, int upgrade)
    {
        if (upgrade == SoldierUpgrade || BoidPooling.Rent((BoidPool.PoolType)SoldierUpgrade) is not { } replacement)
            return boid;
        replacement.Object.Position = boid.Object.Position;
        replacement.Object.SetActive(boid.Object.IsActive);
        boid.DeactivateIn();
        return replacement;
    }

    /// <summary>Drops boids that another swarm has adopted.</summary>
    public void Remove(List<Boid> adopted)
    {
        foreach (var boid in adopted)
            boids.Remove(boid);
        OnChanged?.Invoke();
    }

    /// <summary>Parks half of the boids with the army, for the swarm that a split creates.</summary>
    public void ParkHalf(int splittingSwarmId)
    {
        if (!owner.ParentGroup.Exists())
            return;
        int half = boids.Count / 2;
        for (int i = 0; i < half; i++)
            owner.ParentGroup.AddGroupPoolBoids(splittingSwarmId, boids[i]);
        boids.RemoveRange(0, half);
    }

    public void TakeParked(int splittingSwarmId)
    {
        if (owner.ParentGroup.OrNull() is not { } army || army.GetGroupPoolBoids(splittingSwarmId) is not { } parked)
            return;
        foreach (var boid in parked)
        {
            boid.IsCurrentlyInBoidPool = false;
            boid.Object.SetActive(true);
            boid.Object.SetParent(owner.Swarm.Object);
            boid.SetParentSwarm(owner.Swarm);
            boids.Add(boid);
        }
        army.RemoveBoidsFromGroupPool(splittingSwarmId);
    }

    private (float Nearest, float Farthest) MeasureDistances(int count, Vector3 point)
    {
        var (nearest, farthest) = (float.MaxValue, 0f);
        for (int i = 0; i < count; i++)
        {
            float distance = Vector3.Distance(boids[i].Object.Position, point);
            (nearest, farthest) = (Math.Min(nearest, distance), Math.Max(farthest, distance));
        }
        return (nearest, farthest);
    }
}
