/*
 * Checks how frames, fixed steps, pausing, closing and the time scale work together. A Walker logs
 * each call that it gets, and the tests compare the order. Advance lets time pass in frames of
 * 0.04 seconds, as long as a step, while World.Frame plays a single frame of any length.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Xunit;

public class ClockTests
{
    private sealed class Walker : Component
    {
        public List<string> Log { get; } = [];

        /// <summary>
        /// During a step the general clock must show the step's time, so that code reading Time.Now
        /// and Time.Delta works in both kinds of call.
        /// </summary>
        protected override void FixedStep() =>
            Log.Add(Time.Now == Time.FixedNow && Time.Delta == Time.Step ? "step" : "wrong clock");

        protected override void Frame() => Log.Add("frame");

        protected override void AppPaused(bool paused) => Log.Add(paused ? "paused" : "resumed");

        protected override void Quitting() => Log.Add("quitting");
    }

    [Fact]
    public void Nothing_goes_on_while_the_app_is_paused_and_closing_pauses_first()
    {
        using var test = new TestWorld();
        var log = new SceneObject("walker").Add<Walker>().Log;
        test.Advance(0.04);
        test.World.Pause(true);
        test.Advance(60);
        Assert.Equal((0.04f, 0.04f), (Time.Real, Time.Now));
        test.World.Pause(false);
        test.Advance(0.04);
        test.World.Quit();
        test.Advance(1);
        Assert.Equal(["step", "frame", "paused", "resumed", "step", "frame", "paused", "quitting"], log);
    }

    [Fact]
    public void A_stall_is_caught_up_with_a_few_steps_and_the_time_scale_leaves_real_time_alone()
    {
        using var test = new TestWorld();
        var log = new SceneObject("walker").Add<Walker>().Log;
        // Three seconds would need 75 steps, but only five run and game time grows by 0.2, while
        // real time takes all 3.
        test.World.Frame(3);
        Assert.Equal(["step", "step", "step", "step", "step", "frame"], log);
        log.Clear();
        Time.Scale = 0.5f;
        // At half speed a frame brings 0.02 seconds of game time, so only every second frame has a
        // step.
        test.Advance(0.16);
        Assert.Equal(["frame", "step", "frame", "frame", "step", "frame"], log);
        Assert.Equal((3.16f, 0.28f), (Time.Real, Time.Now));
    }

    [Fact]
    public void Endless_movements_stay_smooth_in_a_game_that_has_been_open_for_days()
    {
        using var test = new TestWorld();
        Time.Scale = 100_000;
        for (int frame = 0; frame < 20; frame++)
            test.World.Frame(0.2); // more than five hours
        Time.Scale = 1;
        for (int frame = 0; frame < 10; frame++)
        {
            float before = Time.Cyclic;
            // After 400,000 seconds a float moves in steps of about 0.03, more than this frame, so
            // Time.Cyclic can't simply be the total time as a float.
            test.World.Frame(0.016);
            Assert.Equal(0.016, Time.Cyclic - before, 0.005);
        }
    }
}
