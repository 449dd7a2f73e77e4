/*
 * Checks the geometry that bots steer by: when they can meet a moving target, where an enemy
 * stands, how to run along a shore and how to walk around rocks. The first two are tested as plain
 * functions; the tests of shores and ways create an arena first and dispose of it at the end.
 */
namespace Marchwyn.Tests.Game.Bots;

using System.Numerics;
using Marchwyn.AI;
using Marchwyn.Environment;
using Marchwyn.Tests.Game.Armies;
using Xunit;
using static Marchwyn.AI.ActionBounceOfBorder;

public sealed class CourseTests
{
    /// <summary>
    /// Position and velocity are those of the target, seen from a hunter at the origin. At speed 5
    /// against 20 the gap of 100 closes by 25 a second, which gives 4; the later solution, 6.67,
    /// comes after they have passed. For the target passing by, 10t = √(30² + (8t)²) gives 5. The
    /// result is 0 for a target that can't be caught, and also for one that stands still.
    /// </summary>
    [Theory]
    [InlineData(10, 0, 100, 0, 0, 0)] // the target stands still
    [InlineData(10, 0, 100, 0, 10, 0)] // it flees at the same speed
    [InlineData(10, 0, 100, 0, 20, 0)] // … and faster
    [InlineData(10, 0, 100, 0, -10, 5)] // it approaches
    [InlineData(5, 0, 100, 0, -20, 4)] // the earlier of two solutions
    [InlineData(10, 30, 0, 0, 8, 5)] // it passes by
    public void The_time_to_a_meeting_is_the_first_that_lies_ahead(
        float speed,
        float x,
        float z,
        float vx,
        float vz,
        float seconds
    ) =>
        Assert.Equal(
            seconds,
            InterceptTarget.FirstOrderInterceptTime(speed, new Vector3(x, 0, z), new Vector3(vx, 0, vz)),
            0.001f
        );

    /// <summary>
    /// Each direction covers 45 degrees, 22.5 to either side. The third row is about 22.4 degrees
    /// off the top, so it still counts as Top.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, RelativePosition.Top)]
    [InlineData(0.7071f, 0, 0.7071f, RelativePosition.TopRight)]
    [InlineData(0.38f, 0, 0.92f, RelativePosition.Top)]
    [InlineData(-1, 0, 0, RelativePosition.Left)]
    public void An_enemy_stands_in_one_of_eight_directions(float x, float y, float z, RelativePosition expected) =>
        Assert.Equal(expected, GetRelativeEnemyPosition(new Vector3(x, y, z)));

    /// <summary>
    /// On a straight border the result has 1 along the shore and 0.25 away from it, and isn't
    /// scaled to length 1. Corners have results of their own, such as (-0.25, 0) at the bottom
    /// right with the enemy above.
    /// </summary>
    [Theory]
    [InlineData(Border.Bottom, RelativePosition.Top, 1, 0.25f)]
    [InlineData(Border.Top, RelativePosition.Left, 1, -0.25f)]
    [InlineData(Border.Top, RelativePosition.Right, -1, -0.25f)] // the left corner is as far as the right one
    [InlineData(Border.Left, RelativePosition.Bottom, 0.25f, 1)]
    [InlineData(Border.Right, RelativePosition.Top, -0.25f, 1)]
    [InlineData(Border.TopRight, RelativePosition.Bottom, -1, -0.25f)]
    [InlineData(Border.TopRight, RelativePosition.Left, 0.25f, -1)]
    [InlineData(Border.BottomRight, RelativePosition.Top, -0.25f, 0)]
    [InlineData(Border.BottomLeft, RelativePosition.Right, -0.25f, 1)]
    [InlineData(Border.TopLeft, RelativePosition.Bottom, 1, -0.25f)]
    public void Whoever_is_chased_to_the_shore_runs_along_it(Border border, RelativePosition enemy, float x, float z)
    {
        using var arena = new TestArena();
        Assert.Equal(new Vector3(x, 0, z), GetEscapeDirection(Vector3.Zero, Vector3.Zero, enemy, border));
    }

    [Fact]
    public void Ways_lead_around_rocks_that_are_too_near_each_other()
    {
        using var arena = new TestArena();
        var map = NavigationMap.Current;
        foreach (float radius in (float[])[5, 12, 24])
        {
            var position = new Vector3(-46, 0, -20);
            var goal = new Vector3(-46, 0, 70); // behind the grove
            for (int stops = 0; position != goal; stops++)
            {
                // The loop compares positions exactly, so the last waypoint must be the goal
                // itself, after eight waypoints at most.
                Assert.True(stops < 8, $"an army of {radius} is still at {position}");
                var next = map.FindNextWaypoint(position, goal, radius);
                var offset = next - position;
                Assert.True(
                    map.GetFreeDistance(position, Vector3.Normalize(offset), offset.Length(), radius)
                        > offset.Length() - 0.1f,
                    $"from {position} it can't walk to {next}"
                );
                position = next;
            }
        }
    }

    [Fact]
    public void A_path_is_walked_corner_by_corner()
    {
        using var arena = new TestArena();
        var vision = arena.SpawnBotArmy(10, Vector2.Zero).AiVision!;
        var (start, goal) = (new Vector3(-46, 0, -20), new Vector3(-46, 0, 70)); // behind the grove
        Assert.Equal(NavigationPath.PathStatus.Invalid, vision.GetNavMeshPathStatus());
        // The vision remembers its path: this first call works it out and returns the start, while
        // the same call in the loop below returns the next corner.
        Assert.Equal(start, vision.GetNextWaypointToTarget(start, goal));
        Assert.Equal(NavigationPath.PathStatus.Complete, vision.GetNavMeshPathStatus());

        var position = start;
        for (int corners = 0; position != goal; corners++)
        {
            Assert.True(corners < 8, $"the path is still at {position}");
            position = vision.GetNextWaypointToTarget(position, goal);
            Assert.True(BattlefieldInfo.IsPointOnNavMesh(position, 0));
        }
        Assert.Equal(goal, vision.GetNextWaypointToTarget(position, goal));

        // a rock is no target, but the ground beside it is
        var rock = EnvironmentController.Instance.GetSceneObstacles()[0].Position;
        // A target without a path gives back the position passed in, and the status falls from
        // Complete to Invalid.
        Assert.Equal(start, vision.GetNextWaypointToTarget(start, rock));
        Assert.Equal(NavigationPath.PathStatus.Invalid, vision.GetNavMeshPathStatus());
        // Vector3.Zero is the answer when no ground lies within the given distance; 20 is enough
        // to get off the rock.
        Assert.Equal(Vector3.Zero, BattlefieldInfo.ClampPointToNavMesh(rock, 1));
        Assert.True(BattlefieldInfo.IsPointOnNavMesh(BattlefieldInfo.ClampPointToNavMesh(rock, 20), 0));
    }
}
