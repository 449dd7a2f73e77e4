/*
 * Checks where the camera stands and how it moves while it follows an army, jumps to a distant one
 * or shows the place of a defeat. A test spawns armies, lets simulated time pass and compares the
 * position of View with the group centre plus a fixed offset. View reads the camera through a
 * static instance, so it is only meaningful while the arena of the running test is alive; xUnit
 * builds a new one for each case.
 */
namespace Marchwyn.Tests.Game.Armies;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Xunit;

public sealed class CameraTests : IDisposable
{
    private readonly TestArena arena = new();

    private static SceneObject View => CameraController.Instance.Object;

    public void Dispose() => arena.Dispose();

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void The_camera_leads_the_army_without_a_jump_and_comes_to_rest_behind_it(int framesPerSecond)
    {
        // The six seconds let the camera settle on the army first, because the measurement below
        // starts from a pace of zero.
        var army = TestArena.SpawnPlayerArmy(10, new Vector2(-20, -20));
        arena.Advance(6);
        float strongest = 0;
        Vector3 last = View.Position,
            pace = default;
        void Play(double seconds)
        {
            // The number of frames grows with the rate, so 3 seconds are 90 frames at 30 and 432
            // at 144, and both cases cover the same time.
            for (int i = 0; i < seconds * framesPerSecond; i++)
            {
                World.Current.Advance(1.0 / framesPerSecond, 1.0 / framesPerSecond);
                // Differences between frames are scaled by the frame rate twice: once to get units
                // per second, then to get the change of that pace per second. This makes the limit
                // of 300 comparable between both rates.
                var next = (View.Position - last) * framesPerSecond;
                strongest = Math.Max(strongest, (next - pace).Length() * framesPerSecond);
                (last, pace) = (View.Position, next);
            }
        }

        army.MoveToPoint(new Vector3(100, 0, -20));
        Play(3);
        Assert.InRange(View.Position.X - army.GetGroupCenter().X, 10, 30);
        // The army turns round at full march, the hardest moment for a smooth camera. Its lead has
        // to swing from 10 to 30 units on the right to as much on the left.
        army.MoveToPoint(new Vector3(-100, 0, -20));
        Play(3);
        Assert.InRange(View.Position.X - army.GetGroupCenter().X, -30, -10);
        // a higher acceleration is felt as a jolt
        Assert.InRange(strongest, 1, 300);

        // An order to gather at its own centre makes the army halt, so that the resting offset of
        // 21 up and 20 back can be checked.
        army.MoveToSwarmCenter(army.GetGroupCenter());
        Play(12);
        Assert.True(
            Vector3.Distance(army.GetGroupCenter() + new Vector3(0, 21, -20), View.Position) < 0.01f,
            $"the camera is at {View.Position}"
        );
        Assert.Equal(
            Balancing.Instance.DefaultZoom + Balancing.Instance.StandingZoomOut[0],
            View.GetRequired<Camera>().Size,
            0.01f
        );
    }

    [Theory]
    [InlineData(10)]
    [InlineData(200)]
    public void An_army_that_marches_down_stays_below_the_mission_panel(int soldiers)
    {
        const float labelHeight = 9;
        var army = TestArena.SpawnPlayerArmy(soldiers, new Vector2(-20, 100));
        arena.Advance(6);

        army.MoveToPoint(new Vector3(-20, 0, -100));
        arena.Advance(2.5f);

        var camera = View.GetRequired<Camera>();
        var top = army.GetGroupCenter() + new Vector3(0, 0, army.GetWholeSwarmGroupRadius());
        // Z + 21 is taken as the ground point the view is centred on. The army's upper edge is
        // measured from there, shortened to picture units, and raised by the label above it. It
        // must end at least 6 units below camera.Size.
        float above = (top.Z - View.Position.Z - 21) * CameraController.Foreshortening + labelHeight;
        // Marching down means towards smaller Z, so a leading camera looks at a point with a
        // smaller Z than the army's centre.
        Assert.True(View.Position.Z + 21 < army.GetGroupCenter().Z, "the camera does not lead");
        Assert.InRange(above, 0, camera.Size - 6);
    }

    [Fact]
    public void An_army_that_comes_far_away_is_in_the_picture_at_once()
    {
        TestArena.SpawnPlayerArmy(10, new Vector2(90, -80));
        // Two fixed steps are too short for a glide across the island; only a jump gets within 2
        // units.
        arena.Advance(0.08);
        Assert.True(
            Vector3.Distance(new Vector3(90, 21, -100), View.Position) < 2,
            $"the camera is at {View.Position}"
        );
    }

    [Fact]
    public void Where_the_camera_jumps_to_no_army_lacks_its_soldiers_for_a_frame()
    {
        const double frame = 0.01; // a quarter of a fixed step
        var neighbour = arena.SpawnBotArmy(10, new Vector2(70, -80));
        arena.Advance(1);
        // The neighbour has to be out of sight beforehand, or its visibility after the jump would
        // prove nothing.
        Assert.False(neighbour.GetSwarms()[0].IsVisible);

        var army = TestArena.SpawnPlayerArmy(10, new Vector2(90, -80));
        var start = View.Position;
        // Stops in the very frame in which the camera moves, without advancing further, as a later
        // frame could hide a late update. Twenty frames are 0.2 seconds, and the check below fails
        // if no jump came by then.
        for (int i = 0; i < 20 && View.Position == start; i++)
            World.Current.Advance(frame, frame);

        Assert.NotEqual(start, View.Position);
        Assert.Equal((true, true), (army.GetSwarms()[0].IsVisible, neighbour.GetSwarms()[0].IsVisible));
    }

    [Fact]
    public void The_place_where_an_army_fell_is_shown_until_there_is_another_to_follow()
    {
        CameraController.Instance.ZoomToLastSwarm(new Vector3(30, 0, 40), false);
        arena.Advance(12);
        Assert.True(
            Vector3.Distance(new Vector3(30, 23, 20), View.Position) < 0.01f,
            $"the camera is at {View.Position}"
        );
        Assert.Equal(17, View.GetRequired<Camera>().Size, 0.01f);

        var other = arena.SpawnBotArmy(10, new Vector2(-20, -20));
        // The followed army stands at (-20, -20), so this view settles at an offset of (-15, -9,
        // -20) from it, unlike the view of the player's army.
        CameraController.Instance.FollowSwarm(other, true);
        arena.Advance(12);
        Assert.True(
            Vector3.Distance(new Vector3(-35, -9, -40), View.Position) < 0.01f,
            $"the camera is at {View.Position}"
        );
        // With the followed object gone, the camera must keep its last place instead of drifting
        // or failing.
        other.Object.Destroy();
        arena.Advance(3);
        Assert.True(
            Vector3.Distance(new Vector3(-35, -9, -40), View.Position) < 0.01f,
            $"the camera is at {View.Position}"
        );
    }
}
