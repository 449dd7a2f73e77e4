namespace Marchwyn.SwarmLogic;

/// <summary>How a unit follows its place, seen from frame to frame.</summary>
public sealed partial class Boid
{
    // some are quick, some slow; heavy things are slower than all
    private const float LeastEagerness = 6;
    private const float MostEagerness = 12;
    private const float CatapultEagerness = 4;

    /// <summary>How far runners jostle each other aside.</summary>
    private const float Sway = 0.4f;
    private const float UsualSpeed = 10;
    private const float MaxTrail = 0.8f;

    private readonly float eagerness = RandomNumbers.Shared.Range(LeastEagerness, MostEagerness);
    private readonly float swayTime = RandomNumbers.Shared.Range(0f, 100f);
    private Gait gait;

    /// <summary>It hangs under its swarm and goes where that goes.</summary>
    private bool IsCarried => parentSwarm.Exists() && Object.Parent == parentSwarm.Object;

    private void Run(float seconds)
    {
        if (seconds <= 0)
            return;
        Vector2 place,
            speed;
        float stiffness = CurrentBoidType == BoidType.Catapult ? CatapultEagerness : eagerness;
        if (isMoveInProgress)
        {
            place = Ground(Vector3.Lerp(lastGoal, goal, Time.StepShare));
            speed = Ground(goal - lastGoal) / Time.Step;
        }
        else if (IsCarried && CurrentBoidType != BoidType.GoldenGoat)
        {
            speed = parentSwarm!.Steering.GetVelocityAt(
                DrawnOffset,
                parentSwarm.SwarmDirection,
                parentSwarm.SwarmCenter.GetSwarmRadius()
            ); // who is carried has a swarm
            var stand = CurrentBoidType == BoidType.Soldier ? parentSwarm.Steering.AvoidHero(DrawnOffset) : DrawnOffset;
            place = parentSwarm.Steering.AvoidObstacles(Ground(parentSwarm.Object.Position) + stand);
            gait.Brake(place, speed, stiffness, seconds);
            place += GetRunningOffset(speed);
        }
        else
            return;
        if (gait.IsAtRest(place, speed))
            return;
        gait.Follow(place, speed, stiffness, seconds);
        Object.Position = new Vector3(gait.Place.X, Height, gait.Place.Y);
    }

    /// <summary>Its swarm has jumped, and it with the swarm.</summary>
    public void Shift(Vector3 way)
    {
        goal += way;
        lastGoal += way;
        moveFromPosition += way;
        gait.RunAt(gait.Place + Ground(way), gait.Speed);
        Object.Position = new Vector3(gait.Place.X, Height, gait.Place.Y);
    }

    /// <summary>A running boid sways, and trails its place by the distance that it needs to stop there.</summary>
    private Vector2 GetRunningOffset(Vector2 velocity)
    {
        float speed = velocity.Length();
        if (speed <= 0)
            return Vector2.Zero;
        float time = Time.Now + swayTime;
        float sway = Sway * Math.Min(speed / UsualSpeed, 1);
        float trail = sway + Math.Min(speed / (2 * eagerness), MaxTrail);
        return new Vector2(MathF.Sin(time * 2.1f), MathF.Sin(time * 1.7f + swayTime)) * sway
            - velocity * (trail / speed);
    }
}
