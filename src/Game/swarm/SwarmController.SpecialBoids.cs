namespace Marchwyn.SwarmLogic;

/// <summary>Catapult, dragon and golden goat.</summary>
public sealed partial class SwarmController
{
    public void CheckSpecialBoids(int currentSwarmStrength)
    {
    }

    public void AddSpecialBoid(BoidPool.PoolType boidType, int currentSwarmStrength)
    {
    }

    public void UpdateSpecialBoidPosition(int currentSwarmStrength)
    {
    }

    public void RemoveSpecialBoid(Boid.BoidType specialBoidType)
    {
    }

    public void RemoveSpecialBoids()
    {
    }

    public void DeactivateSpecialBoids()
    {
    }

    public Vector3 GetDragonBoidDirection() => Vector3.UnitX;

    public Vector3 GetSpecialBoidPosition(Boid.BoidType boidType) =>
        specialBoids.Find(boid => boid.CurrentBoidType == boidType)?.Object.Position ?? currentPosition;
}
