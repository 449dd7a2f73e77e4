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
            place =
                parentSwarm.Steering.AvoidObstacles(Ground(parentSwarm.Object.Position) + stand)
                + Jostle(speed.Length() / UsualSpeed);
        }
        else
            return;
        if (gait.IsAtRest(place, speed))
            return;
        gait.Follow(place, speed, CurrentBoidType == BoidType.Catapult ? CatapultEagerness : eagerness, seconds);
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

    private Vector2 Jostle(float share)
    {
        if (share <= 0)
            return Vector2.Zero;
        float time = Time.Now + swayTime;
        return new Vector2(MathF.Sin(time * 2.1f), MathF.Sin(time * 1.7f + swayTime)) * (Sway * Math.Min(share, 1));
    }
}
