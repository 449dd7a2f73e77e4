/*
 * Pins down when routines and delayed calls run, in what order, and what ends them. A test puts
 * the Actor component on an object in a TestWorld, starts its iterators or names its methods to
 * CallLater and CallRepeatedly, and moves time on with Advance. The Actor writes to its Log at the
 * points it reaches, so the log's content and order are the result. Advance goes in frames of 0.04
 * s by default, so times such as 0.96 and 1.24 are whole numbers of frames.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Xunit;

public class RoutineTests
{
    private sealed class Actor : Component
    {
        public List<string> Log { get; } = [];

        public IEnumerator<Wait> Walk(string name, float seconds)
        {
            Log.Add(name + "0");
            yield return Wait.Seconds(seconds);
            Log.Add(name + "1");
            yield return Wait.NextFrame;
            Log.Add(name + "2");
        }

        public IEnumerator<Wait> After(Routine other)
        {
            yield return other;
            Log.Add("after");
        }

        /// <summary>In its second step, starts another routine and then stops itself or its object.</summary>
        public IEnumerator<Wait> End(Action end)
        {
            yield return Wait.NextFrame;
            // Started from inside a running routine, Walk still runs at once to its first wait, so
            // inner0 is logged before end() is called.
            StartRoutine(Walk("inner", 0));
            // Ending can't cut an iterator short in the middle of a step: the code up to the next
            // yield still runs, and what never comes is the step after it.
            end();
            Log.Add("goes on to its next wait");
            yield return Wait.NextFrame;
            Log.Add("never");
        }

        public IEnumerator<Wait> Step(string name)
        {
            while (true)
            {
                yield return Wait.FixedStep;
                Log.Add(name);
            }
        }

        public void Again()
        {
            Log.Add("again");
            CallLater(nameof(Again), 0);
        }

        public void Ring() => Log.Add("ring");

        /// <summary>
        /// Delayed calls are ordered by name alone; this overload would log "never" if it were
        /// picked instead of the one without parameters.
        /// </summary>
        public void Ring(int times) => Log.Add("never");

        public void RingOnce()
        {
            Log.Add("once");
            CancelCalls(nameof(RingOnce));
        }
    }

    [Fact]
    public void A_routine_runs_at_once_to_its_first_wait_and_equal_moments_keep_their_order()
    {
        using var test = new TestWorld();
        var actor = new SceneObject("actor").Add<Actor>();
        actor.StartRoutine(actor.Walk("a", 1));
        actor.StartRoutine(actor.Walk("b", 1));
        Assert.Equal(["a0", "b0"], actor.Log);
        // The waits end at 1 s, the 25th frame, so after 24 frames (0.96 s) the log must still
        // hold two entries. NextFrame then takes one frame more.
        test.Advance(0.96);
        Assert.Equal(2, actor.Log.Count);
        test.Advance(0.04);
        Assert.Equal(["a0", "b0", "a1", "b1"], actor.Log);
        test.Advance(0.04);
        Assert.Equal(["a0", "b0", "a1", "b1", "a2", "b2"], actor.Log);
    }

    [Fact]
    public void Routines_end_with_their_objects_activity_but_delayed_calls_survive_it()
    {
        using var test = new TestWorld();
        var actor = new SceneObject("actor").Add<Actor>();
        var watcher = new SceneObject("watcher").Add<Actor>();
        var walk = actor.StartRoutine(actor.Walk("a", 1));
        watcher.StartRoutine(watcher.After(walk));
        actor.CallLater(nameof(Actor.Ring), 0.5f);

        // Disabling the component leaves its routines running; deactivating the object ends them
        // for good, even if it is active again at once. A routine started on an inactive object
        // comes back done without having run its first part, so d0 is missing from the log. The
        // watcher goes on because a stopped routine counts as done.
        actor.IsEnabled = false;
        Assert.False(walk.IsDone);
        actor.Object.SetActive(false);
        actor.Object.SetActive(true);
        Assert.True(walk.IsDone);
        Assert.True(actor.StartRoutine(actor.Walk("c", 0)) is { IsDone: false });
        actor.Object.SetActive(false);
        Assert.True(actor.StartRoutine(actor.Walk("d", 0)).IsDone);

        test.Advance(1);
        Assert.Equal(["a0", "c0", "ring"], actor.Log);
        Assert.Equal(["after"], watcher.Log);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_routine_may_end_itself_or_its_object_while_it_runs(bool withObject)
    {
        using var test = new TestWorld();
        var actor = new SceneObject("actor").Add<Actor>();
        Routine? routine = null;
        routine = actor.StartRoutine(
            actor.End(() =>
            {
                if (withObject)
                    actor.Object.Destroy();
                else
                    routine!.Stop(); // set when its first part has run
            })
        );
        test.Advance(0.2);
        Assert.True(routine.IsDone);
        // inner0 and the entry after end() make 2. If just the routine is stopped, inner lives on
        // and adds inner1 and inner2; destroying the object ends inner as well.
        Assert.Equal(withObject ? 2 : 4, actor.Log.Count);
        Assert.DoesNotContain("never", actor.Log);
    }

    [Fact]
    public void Equal_moments_keep_their_order_whatever_way_led_to_them()
    {
        using var test = new TestWorld();
        var actor = new SceneObject("actor").Add<Actor>();
        actor.CallLater(nameof(Actor.Ring), 0.6f);
        actor.StartRoutine(actor.Walk("a", 0.6f));
        test.Advance(0.2);
        // Two waits counted from 0 and two counted from 0.2 s all fall due at 0.6 s, and rounding
        // mustn't separate them. Routines go before calls, though ring was ordered first; within a
        // kind, the one started earlier goes first. a2 and b2 would need one more frame.
        actor.CallLater(nameof(Actor.RingOnce), 0.4f);
        actor.StartRoutine(actor.Walk("b", 0.4f));
        actor.Log.Clear();
        test.Advance(0.4);
        Assert.Equal(["a1", "b1", "ring", "once"], actor.Log);
    }

    [Fact]
    public void Who_begins_to_wait_within_a_fixed_step_goes_on_in_the_next_one()
    {
        using var test = new TestWorld();
        var actor = new SceneObject("actor").Add<Actor>();
        actor.StartRoutine(actor.Step("outside"));
        new SceneObject("starter").Add<StepStarter>().Actor = actor;
        test.Advance(0.04);
        Assert.Equal(["outside"], actor.Log);
        test.Advance(0.04);
        Assert.Equal(["outside", "outside", "inside"], actor.Log);
    }

    private sealed class StepStarter : Component
    {
        public Actor? Actor { get; set; }

        protected override void FixedStep()
        {
            Actor?.StartRoutine(Actor.Step("inside"));
            // Cleared so that "inside" is started once, not anew in each fixed step.
            Actor = null;
        }
    }

    [Fact]
    public void A_call_that_orders_itself_anew_for_now_comes_once_a_frame()
    {
        using var test = new TestWorld();
        var actor = new SceneObject("actor").Add<Actor>();
        // A negative delay is due in the next frame. Again orders itself with delay 0 while it is
        // being called; if that were served in the same frame, the frame would never end. 0.12 s
        // is 3 frames, hence 3 entries.
        actor.CallLater(nameof(Actor.Again), -1);
        test.Advance(0.12);
        Assert.Equal(["again", "again", "again"], actor.Log);
    }

    [Fact]
    public void Delayed_calls_repeat_until_they_are_cancelled()
    {
        using var test = new TestWorld();
        var actor = new SceneObject("actor").Add<Actor>();
        actor.CallRepeatedly(nameof(Actor.Ring), 0.4f, 0.4f);
        actor.CallRepeatedly(nameof(Actor.RingOnce), 0, 0.2f);
        // A name without a method must not upset the other calls. Ring comes at 0.4, 0.8 and 1.2
        // s, while RingOnce cancels its own repetition from within its first call.
        actor.CallLater("Nobody", 0);
        test.Advance(1.24);
        Assert.Equal(["once", "ring", "ring", "ring"], actor.Log);
        actor.CancelCalls();
        test.Advance(1);
        Assert.Equal(4, actor.Log.Count);
    }
}
