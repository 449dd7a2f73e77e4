namespace Marchwyn.Battlefield;

/// <summary>The units that swarms borrow. They are made ahead, and none is destroyed during a match.</summary>
public sealed partial class BoidPool : Component
{
    private readonly Dictionary<PoolType, List<Boid>> units = [];

    public static BoidPool Instance { get; private set; }

    // templates, each one a unit that begins inactive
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
    public int PooledHeroAmount { get; set; } = 10;
    public int PooledCatapultAmount { get; set; } = 5;
    public int PooledDragonAmount { get; set; } = 5;
    public int PooledGoldenGoatAmount { get; set; } = 2;

    /// <summary>Makes one more when all are taken.</summary>
    public bool WillGrow { get; set; } = true;

    /// <summary>A free unit, marked as taken and still inactive; none for a kind without a pool.</summary>
    public SceneObject? GetPooledObject(PoolType poolType)
    {
        if (TemplateOf(poolType) is not { } template)
            return null;
        var list = ListOf(poolType);
        foreach (var unit in list)
        {
            if (unit.Exists() && !unit.Object.IsActive && !unit.IsActive && !unit.IsCurrentlyInBoidPool)
                return Take(unit);
        }
        return WillGrow ? Take(Add(list, template)) : null;
    }

    public void FreePooledObject(Boid? boid)
    {
        if (!boid.Exists())
            return;
        boid.Object.SetActive(true);
        boid.Object.SetParent(Object);
        boid.LastAnimationCommand = default;
        boid.IsActive = false;
        boid.SetParentSwarm(null);
        boid.Object.SetActive(false);
    }

    protected override void Created() => Instance = this;

    protected override void Started()
    {
        StartRoutine(MakeSoldiers());
        foreach (var type in Enum.GetValues<PoolType>())
        {
            for (int i = 0; i < AmountOf(type); i++)
                Add(ListOf(type), TemplateOf(type)!); // every kind has one
        }
    }

    /// <summary>One a frame, so that nothing stalls.</summary>
    private IEnumerator<Wait> MakeSoldiers()
    {
        for (int i = 0; i < PooledSoldier1Amount; i++)
        {
            Add(ListOf(PoolType.Soldier1), PooledSoldier1Object);
            yield return Wait.NextFrame;
        }
    }

    private Boid Add(List<Boid> list, Template template)
    {
        var unit = template.Create<Boid>(parent: Object);
        unit.Init();
        list.Add(unit);
        return unit;
    }

    private static SceneObject Take(Boid unit)
    {
        unit.IsActive = true;
        return unit.Object;
    }

    private List<Boid> ListOf(PoolType type) => units.TryGetValue(type, out var list) ? list : units[type] = [];

    private int AmountOf(PoolType type) => type switch
    {
        PoolType.Soldier1 => 0, // these come one by one
        PoolType.Catapult => PooledCatapultAmount,
        PoolType.Dragon => PooledDragonAmount,
        PoolType.GoldenGoat => PooledGoldenGoatAmount,
        _ => PooledHeroAmount,
    };

    private Template? TemplateOf(PoolType type) => type switch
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
}
