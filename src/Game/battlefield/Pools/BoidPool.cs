/*
 * Keeps a list of boids for each kind, filled at the start and grown on demand. GetPooledObject
 * marks a boid as taken and returns its inactive object for the caller to activate;
 * FreePooledObject resets the boid and switches its object off again. Boids stay in their list
 * while in use, so whether one is free depends on its state and not on membership. That also lets
 * a newly loaded sprite atlas reach boids in use.
 */
namespace Marchwyn.Battlefield;

/// <summary>The pool of all boids. They are reused, and never destroyed during a match.</summary>
public sealed partial class BoidPool : Component
{
    private readonly Dictionary<PoolType, List<Boid>> pools = [];

    public static BoidPool Instance { get; private set; }

    public Template PooledSoldier1Object { get; set; }
    public Template PooledHero1Object { get; set; }
    public Template PooledHero2Object { get; set; }
    public Template PooledHero3Object { get; set; }
    public Template PooledHero4Object { get; set; }
    public Template PooledHero5Object { get; set; }
    public Template PooledHero6Object { get; set; }
    public Template PooledCatapultObject { get; set; }
    public Template PooledDragonObject { get; set; }
    public Template PooledGoldenGoatObject { get; set; }

    public int PooledSoldier1Amount { get; set; } = 500;

    /// <summary>Copies of each hero.</summary>
    public int PooledHeroAmount { get; set; } = 10;
    public int PooledCatapultAmount { get; set; } = 5;
    public int PooledDragonAmount { get; set; } = 5;
    public int PooledGoldenGoatAmount { get; set; } = 2;

    /// <summary>Whether an exhausted pool creates another boid.</summary>
    public bool WillGrow { get; set; } = true;

    /// <summary>Takes a free boid, still inactive; null for a type without a pool.</summary>
    public SceneObject? GetPooledObject(PoolType poolType)
    {
        if (GetTemplate(poolType) is not { } template)
            return null;
        var pool = GetPool(poolType);
        // The boid's own flag is checked besides its object's, because a boid may be handed out
        // but not yet activated; Exists rules out destroyed ones.
        var free = pool.Find(static boid =>
            !boid.IsActive && !boid.IsCurrentlyInBoidPool && boid.Exists() && !boid.Object.IsActive
        );
        // Destroyed boids are cleared out only when the search fails, which spares the usual call
        // a second pass.
        if (free is null)
            pool.RemoveAll(static boid => !boid.Exists());
        if (free is null && WillGrow)
            free = Instantiate(template, pool);
        // Reached when WillGrow is false and no boid is free, so callers must expect null for
        // pooled kinds too.
        if (free is null)
            return null;
        // Reserves the boid now; otherwise a second call before the caller activates the object
        // would return the same one.
        free.IsActive = true;
        return free.Object;
    }

    public void FreePooledObject(Boid? boid)
    {
        if (!boid.Exists())
            return;
        // Reset runs while the object is active and back under the pool. Switching off comes last,
        // since the search accepts only inactive objects.
        boid.Object.SetActive(true);
        boid.Object.SetParent(Object);
        boid.Reset();
        boid.Object.SetActive(false);
    }

    protected override void Created() => Instance = this;

    protected override void Enabled() => AtlasManager.OnSpriteAtlasLoaded += HandleOnSpriteAtlasLoaded;

    protected override void Disabled() => AtlasManager.OnSpriteAtlasLoaded -= HandleOnSpriteAtlasLoaded;

    protected override void Started()
    {
        // By default the 500 soldiers take 500 frames, about 8 seconds at 60 frames a second. If
        // none is free before that, GetPooledObject creates one when WillGrow is set, and the fill
        // still adds its full amount.
        StartRoutine(FillSoldiers());
        foreach (
            var hero in (PoolType[])
                [PoolType.Hero1, PoolType.Hero2, PoolType.Hero3, PoolType.Hero4, PoolType.Hero5, PoolType.Hero6]
        )
            Fill(hero, PooledHeroAmount);
        Fill(PoolType.Catapult, PooledCatapultAmount);
        Fill(PoolType.Dragon, PooledDragonAmount);
        Fill(PoolType.GoldenGoat, PooledGoldenGoatAmount);
    }

    /// <summary>Creates one soldier per frame, so that the start of a match doesn't stall.</summary>
    private IEnumerator<Wait> FillSoldiers()
    {
        for (int i = 0; i < PooledSoldier1Amount; i++)
        {
            Instantiate(PooledSoldier1Object, GetPool(PoolType.Soldier1));
            yield return Wait.NextFrame;
        }
    }

    private void Fill(PoolType poolType, int amount)
    {
        for (int i = 0; i < amount; i++)
            Instantiate(GetTemplate(poolType)!, GetPool(poolType)); // only called for kinds that have a pool
    }

    private Boid Instantiate(Template template, List<Boid> pool)
    {
        var boid = template.Create<Boid>(parent: Object);
        boid.Init();
        pool.Add(boid);
        return boid;
    }

    /// <summary>
    /// Adds an empty list on first use, so the atlas handler can walk a kind before any boid of it
    /// exists.
    /// </summary>
    private List<Boid> GetPool(PoolType poolType)
    {
        if (!pools.TryGetValue(poolType, out var pool))
            pools[poolType] = pool = [];
        return pool;
    }

    private Template? GetTemplate(PoolType poolType) =>
        poolType switch
        {
            PoolType.Soldier1 => PooledSoldier1Object,
            PoolType.Hero1 => PooledHero1Object,
            PoolType.Hero2 => PooledHero2Object,
            PoolType.Hero3 => PooledHero3Object,
            PoolType.Hero4 => PooledHero4Object,
            PoolType.Hero5 => PooledHero5Object,
            PoolType.Hero6 => PooledHero6Object,
            PoolType.Catapult => PooledCatapultObject,
            PoolType.Dragon => PooledDragonObject,
            PoolType.GoldenGoat => PooledGoldenGoatObject,
            _ => null,
        };

    /// <summary>Heroes look the same in every arena.</summary>
    private void HandleOnSpriteAtlasLoaded()
    {
        foreach (
            var poolType in (PoolType[])[PoolType.Soldier1, PoolType.Catapult, PoolType.Dragon, PoolType.GoldenGoat]
        )
        foreach (var boid in GetPool(poolType))
            if (boid.Exists())
                boid.UpdatedAtlas();
    }
}
