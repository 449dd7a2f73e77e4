/*
 * Adds, places and removes the special boids that go along with the soldiers. CheckSpecialBoids
 * restores them from what the group owns, and AddSpecialBoid takes one from the pool and sets it
 * at the offset that SpecialPlace gives for its type and level. Whoever changes specialBoids must
 * also call UpdateCompleteBoidList, or the combined list goes stale.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>Catapult, dragon and golden goat: at most one of each.</summary>
public sealed partial class SwarmController
{
    public void CheckSpecialBoids(int currentSwarmStrength)
    {
        // Works only on an empty list, which keeps it from adding a second dragon or catapult. A
        // swarm that already has one of them gains the other through AddSpecialBoid, not here.
        if (specialBoids.Count == 0 && ParentGroup.Exists())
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

    public void AddSpecialBoid(BoidPool.PoolType boidType, int currentSwarmStrength)
    {
        // With no pool, or nothing to be had from it, the swarm simply goes without; callers get
        // no sign of it.
        if (!BoidPool.Instance.Exists() || BoidPool.Instance.GetPooledObject(boidType)?.Get<Boid>() is not { } boid)
            return;
        boid.Object.SetActive(true);
        var type = boidType switch
        {
            BoidPool.PoolType.Catapult => Boid.BoidType.Catapult,
            BoidPool.PoolType.Dragon => Boid.BoidType.Dragon,
            _ => Boid.BoidType.GoldenGoat,
        };
        var place = SpecialPlace(type, currentSwarmStrength);
        boid.Init(this, type, movement.Position + place, place);
        specialBoids.Add(boid);
        CloseUp();
        UpdateCompleteBoidList();
        // A boid fresh from the pool has just been switched on, so for a swarm out of sight it has
        // to be put into the invisible state separately.
        if (!IsVisible)
            SetBoidToInvisibleState(boid, movement.Position + place, place);
    }

    public void UpdateSpecialBoidPosition(int currentSwarmStrength)
    {
        foreach (var boid in specialBoids)
        {
            // The goat's offset is the same at every level, so a level change gives no reason to
            // move it.
            if (boid.CurrentBoidType == Boid.BoidType.GoldenGoat)
                continue;
            var place = SpecialPlace(boid.CurrentBoidType, currentSwarmStrength);
            boid.MoveTo(movement.Position + place, place);
        }
    }

    public void RemoveSpecialBoid(Boid.BoidType specialBoidType)
    {
        // The index is -1 when the swarm has none of this type; then nothing is given back and
        // just the complete list is refreshed.
        int index = specialBoids.FindIndex(boid => boid.CurrentBoidType == specialBoidType);
        if (index >= 0)
        {
            specialBoids[index].DeactivateIn();
            specialBoids.RemoveAt(index);
            CloseUp();
        }
        UpdateCompleteBoidList();
    }

    public void RemoveSpecialBoids()
    {
        DeactivateSpecialBoids();
        UpdateCompleteBoidList();
    }

    /// <summary>
    /// Doesn't refresh the complete list; RemoveSpecialBoids is the variant that does.
    /// </summary>
    public void DeactivateSpecialBoids() => GiveBack(specialBoids);

    /// <summary>Where the dragon looks.</summary>
    public Vector3 GetDragonBoidDirection() =>
        specialBoids.Find(static boid => boid.CurrentBoidType == Boid.BoidType.Dragon) is { } dragon
            ? Helpers.DirectionToVector(dragon.MovementDirection)
            : Vector3.UnitX;

    /// <summary>
    /// Falls back to the swarm's own position when it has no boid of this type.
    /// </summary>
    public Vector3 GetSpecialBoidPosition(Boid.BoidType boidType) =>
        specialBoids.Find(boid => boid.CurrentBoidType == boidType)?.Object.Position ?? movement.Position;

    /// <summary>A catapult rolls behind the swarm, at its left; beasts walk in its middle.</summary>
    private static Vector3 SpecialPlace(Boid.BoidType type, int level)
    {
        // The one value serves for both x and z: a radius of 10 and a factor of 0.8 put the
        // catapult at -8 on each axis. Beasts get 0.
        float aside =
            type == Boid.BoidType.Catapult
                ? -Balancing.Instance.SwarmRadius[level] * Helpers.FXLinear(level, 0, 10, 0.8f, 0.45f, false)
                : 0;
        return new Vector3(aside, LowPlace, aside);
    }
}
