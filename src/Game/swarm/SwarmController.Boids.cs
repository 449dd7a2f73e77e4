namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    // those that are drawn: soldiers, catapult and dragon, and all together with the hero
    private List<Boid> boids = [];
    private List<Boid> specialBoids = [];
    private readonly List<Boid> completeBoidList = [];

    /// <summary>The soldiers that are drawn; the list itself.</summary>
    public List<Boid> GetBoids() => boids;

    public int GetAmountOfAllVisibleBoids() => boids.Count + specialBoids.Count;

    /// <summary>How many soldiers stand for so many.</summary>
    public int GetVisibleBoidCountOfGivenBoidCount(int currentBoidCount) => 0;

    /// <summary>A place within the swarm.</summary>
    public Vector3 GetRandomBoidLocalPosition(int currentBoidCount) => Vector3.Zero;

    public void AddVisibleBoid(Vector3 position, Vector3 localPosition, bool withInitDelay, bool firstInit)
    {
    }

    public void InitVisibleBoid(Boid boid, Vector3 position, Vector3 localPosition, bool withInitDelay, bool firstInit)
    {
    }

    public void InitHeroAndBoids(int newBoidCount)
    {
    }

    public void InitHero(Boid heroBoid)
    {
    }

    /// <summary>Brings the drawn soldiers to the number that stands for all.</summary>
    public void CheckVisibleBoidCount(bool addBoids)
    {
    }

    public void RemoveVisibleBoids(int countOfVisibleBoidsToRemove)
    {
    }

    public void UpdateCompleteBoidList()
    {
    }

    public void RemoveAllVisibleBoids()
    {
    }

    public void DeactivateBoids()
    {
    }
}
