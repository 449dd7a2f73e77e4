/*
 * Checks that an object moved in fixed steps is drawn at positions in between, and that a jump is
 * not smoothed. Mover shifts the cart by Pace in each fixed step, and DrawProbe notes where the
 * cart's child appears while the camera draws.
 */
namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Xunit;

public class InterpolationTests
{
    [Fact]
    public void What_moves_in_steps_is_drawn_between_them_but_never_glides_over_a_jump()
    {
        using var test = new TestWorld();
        var cart = new SceneObject("cart") { IsInterpolated = true };
        var child = new SceneObject("child", cart) { LocalPosition = new Vector3(0, 0, 1) };
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Object.Add<DrawProbe>().Watched = child;
        var mover = cart.Add<Mover>();

        float Drawn()
        {
            test.World.Advance(0.02, 0.02);
            test.World.Draw(new DrawList());
            return camera.Get<DrawProbe>()!.Seen;
        }

        Drawn();
        // Half a unit per frame of 0.02 at a pace of 1 means one step every two frames.
        Assert.Equal([0, 0.5f, 1, 1.5f], [Drawn(), Drawn(), Drawn(), Drawn()]);
        // Outside drawing the true position is read, already 2 while 1.5 was drawn last.
        Assert.Equal(2, child.Position.X);
        mover.Pace = 0;
        // With the cart at rest, two frames let the drawn position catch up.
        Drawn();
        Drawn();

        // as a pool does it: activated first, positioned afterwards
        cart.SetActive(false);
        cart.SetActive(true);
        cart.Position = new Vector3(50, 0, 0);
        Assert.Equal([50, 50], [Drawn(), Drawn()]);
        cart.Position = new Vector3(90, 0, 0);
        // Without this call the cart would glide from 50 to 90.
        cart.SkipInterpolation();
        Assert.Equal([90, 90], [Drawn(), Drawn()]);
    }

    private sealed class Mover : Component
    {
        public float Pace { get; set; } = 1;

        protected override void FixedStep() => Object.Position += new Vector3(Pace, 0, 0);
    }

    /// <summary>Records another object's position during drawing.</summary>
    private sealed class DrawProbe : Renderer
    {
        public SceneObject? Watched { get; set; }
        public float Seen { get; private set; }

        protected override float BoundsRadius => 1;

        // set by the test
        protected override void Draw(DrawList list, in CameraView view) => Seen = Watched!.Position.X;
    }
}
