/*
 * Moves the drawn boids: MoveBoids steps each around movement.Position and passes the hero's stand
 * to Steering, while ShiftBoids makes the same boids jump by one offset.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    internal BoidSteering Steering { get; } = new();

    /// <summary>A step of all boids. The hero walks ahead.</summary>
    private void MoveBoids()
    {
        if (!ParentGroup.Exists())
            return;
        // A zero heading stays zero, so the hero is then sent to the middle instead of the rim.
        var front = (SwarmDirection.NormalizedOrZero() * SwarmCenter.GetSwarmRadius()) with { Y = HighPlace };
        var color = ParentGroup.GroupColor;
        Vector2? heroOffset = null;
        foreach (var boid in completeBoidList)
        {
            if (!boid.Exists())
                continue;
            bool isHero = boid.CurrentBoidType == Boid.BoidType.Hero;
            boid.Move(movement.Position, isHero ? front : Vector3.Zero);
            boid.SetArmyColor(color);
            if (isHero)
                heroOffset = boid.Stand;
        }
        // Null goes out too when the list held no hero.
        Steering.TrackHero(heroOffset);
    }

    private void ShiftBoids(Vector3 offset)
    {
        foreach (var boid in completeBoidList)
        {
            if (boid.Exists())
                boid.JumpBy(offset);
        }
    }
}
