namespace Marchwyn.SwarmLogic;

/// <summary>The few soldiers that are drawn for all, oldest first.</summary>
public sealed partial class SwarmController
{
    // soldiers; catapult, dragon and golden goat; and all together with the hero
    private List<Boid> boids = [];
    private List<Boid> specialBoids = [];
    private readonly List<Boid> completeBoidList = [];

    /// <summary>The soldiers that are drawn; the list itself.</summary>
    public List<Boid> GetBoids() => boids;

    public int GetAmountOfAllVisibleBoids() => boids.Count + specialBoids.Count;

    /// <summary>How many soldiers stand for so many: more with every level, fewer on a weak machine.</summary>
    public int GetVisibleBoidCountOfGivenBoidCount(int currentBoidCount)
    {
        var balancing = Balancing.Instance;
        var quality = OptionController.Instance.CurrentQuality;
        int level = GetSwarmStrength(currentBoidCount);
        float share =
            level == 0 || quality == Enums.Quality.High ? 1
            : quality == Enums.Quality.Medium ? 0.5f
            : 0.25f;
        float fewest = share * balancing.VisibleStartBoids[level];
        if (level > 0 && quality == Enums.Quality.Low)
            fewest = Math.Max(fewest, balancing.MaxAdditionalVisibleBoids[0]);
        float most = fewest + share * balancing.MaxAdditionalVisibleBoids[level];
        float from = level == 0 ? 0 : balancing.MaxCollectableBoids[level - 1];
        float shown = Helpers.FXLinear(
            currentBoidCount,
            from,
            balancing.MaxCollectableBoids[level],
            fewest,
            most,
            false
        );
        return (int)Math.Clamp(shown, 0, most);
    }

    public void AddVisibleBoid(Vector3 position, Vector3 localPosition, bool withInitDelay, bool firstInit)
    {
        if (!BoidPool.Instance.Exists())
            return;
        var kind = (BoidPool.PoolType)(ParentGroup.OrNull()?.SoldierUpgrade ?? 0);
        if (BoidPool.Instance.GetPooledObject(kind)?.Get<Boid>() is { } boid)
            InitVisibleBoid(boid, position, localPosition, withInitDelay, firstInit);
    }

    public void InitVisibleBoid(Boid boid, Vector3 position, Vector3 localPosition, bool withInitDelay, bool firstInit)
    {
        boid.SetArmyColor(Color.White);
        if (ParentGroup.Exists())
            boid.Object.SetParent(ParentGroup.Object);
        if (!IsVisible)
        {
            localPosition = GetRandomBoidLocalPosition(boidCount);
            position = movement.Position + localPosition;
        }
        boid.Object.SetActive(firstInit || IsVisible);
        if (firstInit)
            boid.Init(this, Boid.BoidType.Soldier, position, localPosition);
        else
            boid.Init(this, position, localPosition, withInitDelay && IsVisible, IsVisible);
        CloseUp(boid);
        SetAlphaValueOfSpriteRenderer(boid.BoidSpriteRenderer, AlphaOfHidden, currentAlpha);
        boids.Add(boid);
    }

    public void InitHeroAndBoids(int newBoidCount)
    {
        // he is with one of the army's swarms; whoever joins late gets to know them one after another
        if (
            ParentGroup.Exists()
            && ParentGroup.GetHero() is { } hero
            && !ParentGroup.GetSwarms().Exists(swarm => swarm != this && swarm.HasHero)
        )
            InitHero(hero);
        // an army from elsewhere is set up twice: by its owner's word and by the master's
        for (int i = boids.Count; i < GetVisibleBoidCountOfGivenBoidCount(newBoidCount); i++)
        {
            var place = GetRandomBoidLocalPosition(newBoidCount);
            AddVisibleBoid(movement.Position + place, place, withInitDelay: true, firstInit: true);
        }
    }

    public void InitHero(Boid heroBoid)
    {
        HasHero = true;
        heroBoid.Object.SetActive(true);
        var place = (SwarmDirection.NormalizedOrZero() * GetRadius()) with { Y = LowPlace };
        heroBoid.Init(this, Boid.BoidType.Hero, movement.Position + place, place);
    }

    /// <summary>Brings the drawn soldiers to the number that stands for all.</summary>
    public void CheckVisibleBoidCount(bool addBoids)
    {
        int surplus = boids.Count - GetVisibleBoidCountOfGivenBoidCount(boidCount);
        if (surplus > 0)
            RemoveVisibleBoids(surplus);
        for (; surplus < 0 && addBoids; surplus++)
        {
            var place = GetRandomBoidLocalPosition(boidCount);
            AddVisibleBoid(movement.Position + place, place, withInitDelay: false, firstInit: false);
        }
        UpdateCompleteBoidList();
    }

    /// <summary>Never the last one.</summary>
    public void RemoveVisibleBoids(int countOfVisibleBoidsToRemove)
    {
        if (countOfVisibleBoidsToRemove > 0 && countOfVisibleBoidsToRemove < boids.Count)
        {
            for (int i = 0; i < countOfVisibleBoidsToRemove; i++)
                boids[i].DeactivateIn();
            boids.RemoveRange(0, countOfVisibleBoidsToRemove);
        }
        UpdateCompleteBoidList();
    }

    public void UpdateCompleteBoidList()
    {
        completeBoidList.Clear();
        completeBoidList.AddRange(boids);
        completeBoidList.AddRange(specialBoids);
        if (HasHero && ParentGroup.Exists() && ParentGroup.GetHero() is { } hero)
            completeBoidList.Add(hero);
    }

    public void RemoveAllVisibleBoids()
    {
        DeactivateBoids();
        UpdateCompleteBoidList();
    }

    public void DeactivateBoids() => GiveBack(boids);

    private static void GiveBack(List<Boid> units)
    {
        if (!BoidPool.Instance.Exists())
            return;
        foreach (var unit in units)
        {
            if (unit.Exists())
                unit.DeactivateIn();
        }
        units.Clear();
    }

    /// <summary>A new half begins with the soldiers that the whole has put aside for it.</summary>
    private void TakeParkedBoids(int splittingSwarmId)
    {
        if (!ParentGroup.Exists() || ParentGroup.GetGroupPoolBoids(splittingSwarmId) is not { } parked)
            return;
        foreach (var boid in parked)
        {
            boid.IsCurrentlyInBoidPool = false;
            boid.Object.SetActive(true);
            boid.Object.SetParent(Object);
            boid.SetParentSwarm(this);
            boids.Add(boid);
        }
        ParentGroup.RemoveBoidsFromGroupPool(splittingSwarmId);
    }
}
