namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>
/// All boids that are drawn for one swarm: soldiers, special boids (catapult, dragon, golden goat) and the hero. Every
/// client derives its own from the swarm's count; nothing here is sent or decides anything.
/// </summary>
internal sealed class SwarmBoids
{
    /// <summary>How far beyond the swarm's radius a boid may be.</summary>
    private const float StrayDistance = 3;

    private const float AttackSeconds = 0.7f;

    private readonly IBoidOwner owner;
    private readonly List<Boid> specialBoids = [];
    private readonly List<Boid> completeBoidList = [];
    private readonly BoidMelee melee;
    private SwarmAnimation currentSwarmAnimation;
    private float animationTime;

    public SwarmBoids(IBoidOwner owner)
    {
        this.owner = owner;
        Soldiers = new SoldierBoids(owner);
        Soldiers.OnChanged += RebuildList;
        melee = new BoidMelee(owner);
    }

    public SoldierBoids Soldiers { get; }
    public BoidSteering Steering { get; } = new();
    public BoidFormation Formation => Soldiers.Formation;

    /// <inheritdoc cref="BoidMelee.EnemyDirection"/>
    public Vector2? EnemyDirection => melee.EnemyDirection;

    public int SpecialCount => specialBoids.Count;
    public bool HasHero { get; set; }

    /// <summary>
    /// The animation last requested for all boids; new boids start with it, unless it is an attack that is over.
    /// </summary>
    public SwarmAnimation Animation =>
        !Boid.IsAttack(currentSwarmAnimation) || Time.Now < animationTime + AttackSeconds ? currentSwarmAnimation
        : owner.Swarm.SwarmAtTarget ? SwarmAnimation.Idle
        : SwarmAnimation.Move;

    /// <summary>Before the first march he stands towards the player, or the dragon in the middle would hide him.</summary>
    private Vector3 HeroDirection => owner.SwarmDirection == Vector3.Zero ? -Vector3.UnitZ : owner.SwarmDirection;

    /// <summary>The army's hero, if he walks with this swarm. The golden goat runs without him.</summary>
    public Boid? Hero => HasHero && owner.ParentGroup.OrNull() is { IsGoldenGoat: false } army ? army.GetHero() : null;

    public void RebuildList()
    {
        completeBoidList.Clear();
        completeBoidList.AddRange(Soldiers.List);
        completeBoidList.AddRange(specialBoids);
        if (Hero is { } hero)
            completeBoidList.Add(hero);
    }

    public void ClearList() => completeBoidList.Clear();

    /// <summary>Empties the lists for a swarm that is reused.</summary>
    public void Reset()
    {
        Soldiers.List.Clear();
        specialBoids.Clear();
    }

    /// <summary>Returns the boids to the pool; the hero stays with the army.</summary>
    public void DespawnAll()
    {
        Soldiers.DespawnAll();
        DespawnSpecials();
        ClearList();
        HasHero = false;
    }

    public void AddHero(Boid hero)
    {
        HasHero = true;
        hero.Object.SetActive(true);
        var offset = BoidFormation.GetHeroOffset(HeroDirection, owner.BoidCount);
        hero.Init(owner.Swarm, Boid.BoidType.Hero, owner.Position + offset, offset);
        Soldiers.ApplyFade(hero);
    }

    public void SpawnSpecial(BoidPool.PoolType poolType, int level)
    {
        var type = poolType switch
        {
            BoidPool.PoolType.Catapult => Boid.BoidType.Catapult,
            BoidPool.PoolType.Dragon => Boid.BoidType.Dragon,
            _ => Boid.BoidType.GoldenGoat,
        };
        // a card that replaces one of its own kind brings no second unit
        if (FindSpecial(type) is not null || BoidPooling.Rent(poolType) is not { } boid)
            return;
        boid.Object.SetActive(true);
        var offset = BoidFormation.GetSpecialOffset(type, level);
        boid.Init(owner.Swarm, type, owner.Position + offset, offset);
        Soldiers.ApplyFade(boid);
        specialBoids.Add(boid);
        RebuildList();
        if (!owner.IsVisible)
            PlaceOffScreen(boid, owner.Position + offset, offset);
    }

    public Boid? FindSpecial(Boid.BoidType type)
    {
        foreach (var boid in specialBoids)
        {
            if (boid.CurrentBoidType == type)
                return boid;
        }
        return null;
    }

    public void UpdateSpecialOffsets(int level)
    {
        foreach (var boid in specialBoids)
        {
            if (boid.CurrentBoidType == Boid.BoidType.GoldenGoat)
                continue;
            var offset = BoidFormation.GetSpecialOffset(boid.CurrentBoidType, level);
            boid.MoveTo(owner.Position + offset, offset);
        }
    }

    public void DespawnSpecial(Boid.BoidType type)
    {
        if (FindSpecial(type) is { } boid)
        {
            boid.DeactivateIn();
            specialBoids.Remove(boid);
        }
        RebuildList();
    }

    public void DespawnSpecials() => BoidPooling.ReturnAll(specialBoids);

    /// <summary>One fixed step of a swarm on screen. The hero moves to the front.</summary>
    public void Step(float radius, Vector3 heading)
    {
        var center = owner.Position;
        Steering.FindObstacles(center, heading, radius + StrayDistance);
        if (owner.ParentGroup.OrNull() is not { } army)
            return;
        var front = (HeroDirection.NormalizedOrZero() * radius) with { Y = Boid.DefaultHeight };
        foreach (var boid in completeBoidList)
        {
            if (!boid.Exists())
                continue;
            boid.Move(center, front);
            boid.JoinArmy(army);
        }
        Steering.TrackLargeUnits(Hero?.DrawnOffset, FindSpecial(Boid.BoidType.Dragon)?.DrawnOffset, radius);
        melee.Step(completeBoidList);
    }

    /// <summary>Moves all boids at once, with a swarm that has jumped.</summary>
    public void Shift(Vector3 offset)
    {
        foreach (var boid in completeBoidList)
            boid.OrNull()?.Shift(offset);
    }

    /// <summary>Gives new offsets to the boids that are too far out for this radius.</summary>
    public void RecallStrays(float radius)
    {
        foreach (var boid in completeBoidList)
        {
            if (Vector3.Distance(boid.Object.Position, owner.Position) > radius + StrayDistance)
                Formation.AssignRandomOffset(boid, owner.BoidCount);
        }
    }

    /// <summary>
    /// Attaches all boids to the swarm, the soldiers at new offsets, or parks them inactive under the army.
    /// </summary>
    public void SetOnScreen(bool isOnScreen)
    {
        if (owner.ParentGroup.OrNull() is not { } army)
            return;
        if (isOnScreen)
            Formation.ClearOffsets();
        else
            melee.Stop();
        foreach (var boid in completeBoidList)
        {
            boid.Object.SetActive(true);
            if (isOnScreen)
                Attach(boid);
            else
                Detach(boid, army.Object);
            if (boid.CurrentBoidType == Boid.BoidType.Hero)
                boid.IsParented = true;
        }
    }

    public void PlaceOffScreen(Boid boid, Vector3 position, Vector3 offset)
    {
        if (!owner.ParentGroup.Exists())
            return;
        boid.Object.SetActive(true);
        boid.SetPositionInstantly(position, offset, owner.ParentGroup.Object, parentToSwarm: false);
        boid.Object.SetActive(false);
    }

    public void SetFade(float minAlpha, float fade)
    {
        Soldiers.Fade = fade;
        SwarmFader.SetAlpha(Soldiers.List, minAlpha, fade);
        SwarmFader.SetAlpha(specialBoids, minAlpha, fade);
        SwarmFader.SetAlpha(Hero.OrNull()?.BoidSpriteRenderer, minAlpha, fade);
    }

    public void Play(SwarmAnimation animation, Vector3 direction)
    {
        foreach (var boid in completeBoidList)
            boid.OrNull()?.SetAnimation(animation, direction, false);
        (currentSwarmAnimation, animationTime) = (animation, Time.Now);
    }

    public void StrikeAt(Vector3 enemy)
    {
        foreach (var boid in completeBoidList)
            boid.OrNull()?.SetAnimation(SwarmAnimation.Fight, enemy - boid.Object.Position, false);
    }

    /// <param name="alsoRunning">Otherwise running soldiers run on.</param>
    public void StartCheering(bool alsoRunning)
    {
        foreach (var boid in completeBoidList)
        {
            // soldiers who have just changed sides run to their offsets first
            if (boid is { IsParented: true, CurrentBoidType: Boid.BoidType.Soldier or Boid.BoidType.Hero })
                boid.Cheer(owner.SwarmDirection, alsoRunning);
        }
    }

    public void StopCheering()
    {
        foreach (var boid in completeBoidList)
            boid.OrNull()?.StopCheering();
    }

    private void Attach(Boid boid)
    {
        if (boid.CurrentBoidType == Boid.BoidType.Soldier)
            Formation.AssignRandomOffset(boid, owner.BoidCount);
        var drawnOffset = boid.DrawnOffset;
        var position = owner.Position + Helpers.Vector2ToVector3(drawnOffset);
        boid.SetPositionInstantly(position, boid.CurrentLocalPosition, owner.Swarm.Object, parentToSwarm: true);
        boid.DrawnOffset = drawnOffset;
    }

    private static void Detach(Boid boid, SceneObject army)
    {
        boid.IsParented = false;
        boid.Object.SetParent(army);
        boid.Object.SetActive(false);
    }
}
