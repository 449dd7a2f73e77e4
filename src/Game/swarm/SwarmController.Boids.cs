namespace Marchwyn.SwarmLogic;

/// <summary>Operations on the boids that are drawn for the swarm; <see cref="SwarmBoids"/> carries them out.</summary>
public sealed partial class SwarmController : IBoidOwner
{
    private const float CheerSeconds = 2.2f;

    private readonly SwarmBoids boids;

    /// <summary>The army's hero walks with this swarm.</summary>
    public bool HasHero
    {
        get => boids.HasHero;
        set => boids.HasHero = value;
    }

    internal BoidSteering Steering => boids.Steering;

    /// <inheritdoc cref="BoidMelee.EnemyDirection"/>
    internal Vector2? EnemyDirection => boids.EnemyDirection;

    SwarmController IBoidOwner.Swarm => this;
    Vector3 IBoidOwner.Position => movement.Position;

    /// <summary>The soldier boids; the list itself, not a copy.</summary>
    public List<Boid> GetBoids() => boids.Soldiers.List;

    [PublicAPI]
    public int GetAmountOfAllVisibleBoids() => GetBoids().Count + boids.SpecialCount;

    [PublicAPI]
    public int GetVisibleBoidCountOfGivenBoidCount(int currentBoidCount) =>
        BoidFormation.GetVisibleCount(currentBoidCount);

    [PublicAPI]
    public Vector3 GetRandomBoidLocalPosition(int currentBoidCount) =>
        boids.Formation.GetRandomOffset(currentBoidCount);

    public void UpdateCompleteBoidList() => boids.RebuildList();

    public void InitHeroAndBoids(int newBoidCount)
    {
        // a late joiner sets up an army's swarms one by one, and only one of them gets the hero
        if (
            ParentGroup.Exists()
            && ParentGroup.GetHero() is { } hero
            && !ParentGroup.GetSwarms().Exists(swarm => swarm != this && swarm.HasHero)
        )
            InitHero(hero);
        // only the missing ones: a remote swarm is set up twice, by its creation record and by the master's package
        boids.Soldiers.SpawnMissing(newBoidCount, withInitDelay: true, firstInit: true);
    }

    public void InitHero(Boid heroBoid) => boids.AddHero(heroBoid);

    [PublicAPI]
    public void AddVisibleBoid(Vector3 position, Vector3 localPosition, bool withInitDelay, bool firstInit) =>
        boids.Soldiers.Spawn(position, localPosition, withInitDelay, firstInit);

    [PublicAPI]
    public void InitVisibleBoid(
        Boid boid,
        Vector3 position,
        Vector3 localPosition,
        bool withInitDelay,
        bool firstInit
    ) => boids.Soldiers.Add(boid, position, localPosition, withInitDelay, firstInit);

    /// <summary>Brings the number of soldier boids to the one that depicts the count.</summary>
    public void CheckVisibleBoidCount(bool addBoids) => boids.Soldiers.MatchCount(addBoids);

    /// <summary>Does nothing if no boid would be left.</summary>
    [PublicAPI]
    public void RemoveVisibleBoids(int countOfVisibleBoidsToRemove) =>
        boids.Soldiers.Despawn(countOfVisibleBoidsToRemove);

    public void RemoveBoidsFromList(List<Boid> boidsToRemoveFromList)
    {
        boids.Soldiers.Remove(boidsToRemoveFromList);
        boidsToRemoveFromList.Clear();
    }

    public void RemoveAllVisibleBoids()
    {
        DeactivateBoids();
        UpdateCompleteBoidList();
    }

    public void DeactivateBoids() => boids.Soldiers.DespawnAll();

    /// <summary>The boids nearest to the point are the first to die or to change sides.</summary>
    public void SortBoidsByDistanceTo(Vector3 point) => boids.Soldiers.SortByDistanceTo(point);

    /// <summary>All soldier boids play their death.</summary>
    public void KillAllBoids() => KillBoids(GetBoids().Count);

    /// <summary>Adds the special boids that the army is entitled to, unless the swarm has any.</summary>
    public void CheckSpecialBoids(int currentSwarmStrength)
    {
        if (boids.SpecialCount == 0 && ParentGroup.Exists())
        {
            if (ParentGroup.HasDragon)
                AddSpecialBoid(BoidPool.PoolType.Dragon, currentSwarmStrength);
            if (ParentGroup.HasCatapult)
                AddSpecialBoid(BoidPool.PoolType.Catapult, currentSwarmStrength);
            if (IsGoldenGoat)
                AddSpecialBoid(BoidPool.PoolType.GoldenGoat, currentSwarmStrength);
        }
        UpdateCompleteBoidList();
    }

    public void AddSpecialBoid(BoidPool.PoolType boidType, int currentSwarmStrength) =>
        boids.SpawnSpecial(boidType, currentSwarmStrength);

    public void UpdateSpecialBoidPosition(int currentSwarmStrength) => boids.UpdateSpecialOffsets(currentSwarmStrength);

    public void RemoveSpecialBoid(Boid.BoidType specialBoidType) => boids.DespawnSpecial(specialBoidType);

    public void RemoveSpecialBoids()
    {
        DeactivateSpecialBoids();
        UpdateCompleteBoidList();
    }

    public void DeactivateSpecialBoids() => boids.DespawnSpecials();

    public Vector3 GetDragonBoidDirection() =>
        boids.FindSpecial(Boid.BoidType.Dragon) is { } dragon
            ? Helpers.DirectionToVector(dragon.MovementDirection)
            : Vector3.UnitX;

    [PublicAPI]
    public Vector3 GetSpecialBoidPosition(Boid.BoidType boidType) =>
        boids.FindSpecial(boidType)?.Object.Position ?? movement.Position;

    [PublicAPI]
    public void ChangeFormation() => MoveBoidsIntoFormation();

    /// <summary>Sizes the colliders and the ring for the swarm's level.</summary>
    public void MoveBoidsIntoFormation()
    {
        if (!SwarmCenterGo.Exists())
            return;
        float radius = GetRadius();
        SwarmCenter.UpdateColliderSize(radius);
        if (SwarmUI.IsActive && SwarmBottom.Exists())
            SwarmBottom.SetSwarmBottomSprite(radius);
        SetRotation();
    }

    /// <summary>Recalls the boids that are too far out.</summary>
    public void CheckVisibleBoidPositions()
    {
        if (SwarmCenterGo.Exists())
            boids.RecallStrays(SwarmCenter.GetSwarmRadius());
    }

    public void SetParentingToBoids(bool setToActive) => boids.SetOnScreen(setToActive);

    [PublicAPI]
    public void SetBoidToInvisibleState(Boid boid, Vector3 targetPosition, Vector3 localPosition) =>
        boids.PlaceOffScreen(boid, targetPosition, localPosition);

    public SwarmAnimation GetCurrentSwarmAnimation() => boids.Animation;

    public void SetAnimationToBoids(SwarmAnimation swarmAnimation, Vector3 swarmDirection) =>
        boids.Play(swarmAnimation, swarmDirection);

    /// <summary>All boids strike towards the point, whatever the swarm's direction.</summary>
    public void StrikeAt(Vector3 enemy) => boids.StrikeAt(enemy);

    /// <summary>The soldiers cheer for a moment, or until the next order.</summary>
    /// <param name="alsoRunning">Otherwise running soldiers run on.</param>
    public void Cheer(bool alsoRunning)
    {
        CancelCalls(nameof(StopCheering));
        boids.StartCheering(alsoRunning);
        CallLater(nameof(StopCheering), CheerSeconds);
    }

    private void StopCheering() => boids.StopCheering();

    /// <summary>Kills the boids that are too many for this count.</summary>
    private void KillSurplusBoids(int newCount) => KillBoids(-boids.Soldiers.CountMissing(newCount));

    private void KillBoids(int count) =>
        boids.Soldiers.Kill(
            count,
            currentSwarmState == SwarmState.Split ? 0 : Balancing.Instance.DeathAnimationTimeToWait
        );

    private void CloseRanks() => boids.Formation.CloseRanks(boidCount);
}
