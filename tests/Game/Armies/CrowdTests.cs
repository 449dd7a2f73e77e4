/*
 * Watches the drawn soldiers of one army, frame by frame for 20 seconds, while it is ordered back
 * and forth and shoved by two equal armies. Positions and speeds of the previous frame are kept by
 * index and replaced after each check, which works only as long as the list of boids keeps its
 * order and length. The island has no free soldiers, who could join and change it.
 */
namespace Marchwyn.Tests.Game.Armies;

using System.Numerics;
using Marchwyn.Engine.Runtime;
using Marchwyn.SwarmLogic;
using Xunit;

public sealed class CrowdTests : IDisposable
{
    private const double Frame = 1 / 60.0;

    private readonly Island island = new();

    public void Dispose() => island.Dispose();

    [Fact]
    public void Soldiers_turn_one_after_another_and_none_ever_jumps()
    {
        var army = Island.Own(60, new Vector2(-20, -20));
        var others = new[] { island.Other(60, new Vector2(20, -20)), island.Other(60, new Vector2(-20, 30)) };
        var swarm = army.GetSwarms()[0];
        // Sixty seconds cover the 3 of settling and the 20 of the test.
        foreach (var one in SwarmsController.Instance.GetAllSwarmGroups())
            one.GetSwarms()[0].SetInvincible(60); // they shove, but take no soldiers
        island.Advance(3);
        int soldiers = swarm.GetBoids().Count,
            mixedFrames = 0;
        var places = swarm.GetBoids().ConvertAll(static boid => boid.Object.Position);
        // Speeds start at zero, so the soldiers must have come to rest before the first frame is
        // measured.
        var speeds = places.ConvertAll(static _ => Vector3.Zero);

        for (int frame = 0; frame < 60 * 20; frame++)
        {
            // A new order each second, by turns right and left, with a varying Z: frame 0 gives
            // (30, 0, 0) and frame 60 gives (-30, 0, 20).
            if (frame % 60 == 0)
                army.MoveToPoint(swarm.GetSwarmPosition() + new Vector3(frame % 120 == 0 ? 30 : -30, 0, frame % 7 * 5));
            if (frame % 200 == 0)
                foreach (var other in others)
                    other.MoveToPoint(army.GetGroupCenter()); // equals don't fight, they shove each other about
            World.Current.Advance(Frame, Frame);

            int toTheLeft = swarm.GetBoids().Count(static boid => boid.BoidSpriteRenderer.IsMirrored);
            // Counts the frames in which only a part of the soldiers has turned.
            mixedFrames += toTheLeft > 0 && toTheLeft < soldiers ? 1 : 0;
            for (int i = 0; i < soldiers; i++)
            {
                var place = swarm.GetBoids()[i].Object.Position;
                // twice the fastest march: who was shoved aside runs to catch up, and nobody flies
                var speed = (place - places[i]) / (float)Frame;
                Assert.True(speed.Length() < 25, $"a soldier runs {speed.Length()} units a second in frame {frame}");
                Assert.True(
                    Vector3.Distance(speed, speeds[i]) < 12,
                    $"a soldier is jolted by {speed - speeds[i]} in frame {frame}"
                );
                (places[i], speeds[i]) = (place, speed);
            }
        }
        // Twenty orders should give 3 to 25 mixed frames each. Fewer would mean that all turn at
        // once, more that they flicker or turn too slowly.
        Assert.InRange(mixedFrames, 20 * 3, 20 * 25);
    }
}
