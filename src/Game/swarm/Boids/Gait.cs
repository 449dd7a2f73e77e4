namespace Marchwyn.SwarmLogic;

/// <summary>
/// How a unit gets about: it runs after its place in the swarm as if a spring pulled it, and every one has a spring of
/// its own. So a crowd starts, turns and stops one after another, and never moves as one picture.
/// </summary>
internal struct Gait
{
    /// <summary>Whoever is farther away runs no faster than from here.</summary>
    private const float LongestPull = 2.5f;

    /// <summary>Where it is on the ground, and how fast it moves there.</summary>
    public Vector2 Place { get; private set; }
    public Vector2 Speed { get; private set; }

    public void StandAt(Vector2 place)
    {
        Place = place;
        Speed = Vector2.Zero;
    }

    /// <summary>Arrives somewhere at a run.</summary>
    public void RunAt(Vector2 place, Vector2 speed)
    {
        Place = place;
        Speed = speed;
    }

    /// <summary>There is nothing to do for whoever stands at a place that stands.</summary>
    public readonly bool IsAtRest(Vector2 goal, Vector2 goalSpeed) =>
        goalSpeed == Vector2.Zero && Vector2.DistanceSquared(Place, goal) < 1e-4f && Speed.LengthSquared() < 1e-3f;

    /// <summary>A critically damped spring whose far end moves steadily, solved exactly: it swings at no frame rate.</summary>
    public void Follow(Vector2 goal, Vector2 goalSpeed, float eagerness, float seconds)
    {
        var gap = Place - goal;
        float distance = gap.Length();
        if (distance > LongestPull)
        {
            gap *= LongestPull / distance;
            goal = Place - gap;
        }
        gap += goalSpeed * seconds;
        var drift = Speed - goalSpeed;
        var pull = (drift + eagerness * gap) * seconds;
        float x = eagerness * seconds;
        float fade = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x); // close to exp(-x)
        Place = goal + (gap + pull) * fade;
        Speed = goalSpeed + (drift - eagerness * pull) * fade;
    }
}
