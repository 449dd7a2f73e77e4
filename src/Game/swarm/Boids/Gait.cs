namespace Marchwyn.SwarmLogic;

/// <summary>
/// How a unit gets about: it runs after its place in the swarm as if a spring pulled it, and every one has a spring of
/// its own. So a crowd starts, turns and stops one after another, and never moves as one picture.
/// </summary>
internal struct Gait
{
    /// <summary>Whoever is farther away runs no faster than from here.</summary>
    private const float LongestPull = 2.5f;

    /// <summary>Braking any harder would look like a jolt.</summary>
    private const float MaxBrakingRate = 30;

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

    /// <summary>
    /// Sheds the speed that would carry it past a goal that has slowed down: a critically damped spring overshoots when
    /// its closing speed is more than stiffness times distance.
    /// </summary>
    public void Brake(Vector2 goal, Vector2 goalSpeed, float stiffness, float seconds)
    {
        var closing = Speed - goalSpeed;
        float ahead = Vector2.Dot(goal - Place, closing);
        if (ahead <= 0 || Vector2.Dot(closing, goalSpeed) < 0)
            return;
        float rate = Math.Min(closing.LengthSquared() / ahead - stiffness, MaxBrakingRate);
        if (rate > 0)
            Speed = goalSpeed + closing * MathF.Exp(-rate * seconds);
    }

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
