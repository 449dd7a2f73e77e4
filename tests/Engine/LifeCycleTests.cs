/*
 * Checks when the engine calls the hooks of a component, and that the order holds when hooks
 * themselves disable, move or destroy objects. Most tests build a small tree, act on it and
 * compare the text from HookRecorder.Drain, which also clears the lines of the setup. The callback
 * components let a test run its own code inside a hook. Created and enabled hooks run at once,
 * while started waits until TestWorld advances, so tests that expect it call Advance first.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.SceneManagement;
using Xunit;

public class LifeCycleTests
{
    /// <summary>
    /// Three recorders, of which c begins inactive and stays silent until it is activated.
    /// </summary>
    private const string Family = """
        <template>
          <object name="a"><HookRecorder/>
            <object name="b"><HookRecorder/></object>
            <object name="c" active="false"><HookRecorder/></object>
          </object>
        </template>
        """;

    [Fact]
    public void A_template_runs_all_created_hooks_before_the_first_enabled_hook()
    {
        using var test = new TestWorld(("templates/Family.xml", Family));

        var a = Templates.Create("Family");
        Assert.Equal("a.created b.created a.enabled b.enabled", HookRecorder.Drain());
        test.Advance(0.04);
        Assert.Equal("a.started b.started", HookRecorder.Drain());

        a.Child("c")!.SetActive(true);
        // Repeated on purpose: activating an active object must not run its hooks again.
        a.Child("c")!.SetActive(true);
        Assert.Equal("c.created c.enabled", HookRecorder.Drain());

        a.SetActive(false);
        Assert.Equal("a.disabled b.disabled c.disabled", HookRecorder.Drain());
        a.SetActive(true);
        Assert.Equal("a.enabled b.enabled c.enabled", HookRecorder.Drain());
        test.Advance(0.04);
        // Only c is left to start. It was switched off and on before a frame came, and a and b
        // have had their one started hook.
        Assert.Equal("c.started", HookRecorder.Drain());
    }

    [Fact]
    public void A_destroyed_object_reads_as_absent_from_the_next_line_on()
    {
        using var test = new TestWorld(("templates/Family.xml", Family));
        var a = Templates.Create("Family");
        // Both references are kept beyond the end of b, because Exists must turn false for them
        // although the C# objects are still there.
        var (b, diary) = (a.Child("b")!, a.Child("b")!.Get<HookRecorder>());
        HookRecorder.Drain();

        b.Destroy();

        Assert.Equal("b.disabled b.destroyed", HookRecorder.Drain());
        Assert.False(b.Exists() || diary.Exists());
        Assert.Null(a.Child("b"));
        Assert.Null(Scenes.FindByName("b"));
        // Destroying twice is allowed and runs no further hooks.
        b.Destroy();
        Assert.Equal("", HookRecorder.Drain());
    }

    /// <summary>
    /// Writes its line before it runs the callback, so the hook stands ahead of whatever the
    /// callback sets off.
    /// </summary>
    private sealed class EnableCallbacks : HookRecorder
    {
        public Action? WhenEnabled { get; set; }
        public Action? WhenDisabled { get; set; }

        protected override void Enabled()
        {
            base.Enabled();
            WhenEnabled?.Invoke();
        }

        protected override void Disabled()
        {
            base.Disabled();
            WhenDisabled?.Invoke();
        }
    }

    [Fact]
    public void A_hook_may_switch_off_move_or_destroy_its_own_object()
    {
        using var test = new TestWorld();
        var home = new SceneObject("home");
        // Created inactive, so that the callbacks can be set before the first enabled hook.
        var rebel = new SceneObject("rebel", active: false).Add<EnableCallbacks>();

        rebel.WhenEnabled = () => rebel.Object.SetActive(false);
        rebel.WhenDisabled = () => rebel.Object.SetParent(home);
        // One call runs through both callbacks: enabled switches the object off, and the disabled
        // hook that follows moves it under home.
        rebel.Object.SetActive(true);
        Assert.Equal("rebel.created rebel.enabled rebel.disabled", HookRecorder.Drain());
        Assert.False(rebel.Object.IsActive);
        Assert.Same(home, rebel.Object.Parent);

        // WhenDisabled is still set, so the object is moved once more on its way out; home must
        // nevertheless end up without children.
        rebel.WhenEnabled = rebel.Object.Destroy;
        rebel.Object.SetActive(true);
        Assert.Equal("rebel.enabled rebel.disabled rebel.destroyed", HookRecorder.Drain());
        Assert.Equal(0, home.ChildCount);
    }

    private sealed class ChildEnabler : Component
    {
        /// <summary>
        /// Runs while the template is being built, before the sleeper has had its own created hook.
        /// </summary>
        protected override void Created() => Object.Child("sleeper")!.GetRequired<HookRecorder>().IsEnabled = true;
    }

    [Fact]
    public void A_neighbour_that_is_enabled_before_it_was_created_is_created_first()
    {
        using var test = new TestWorld(
            (
                "templates/T.xml",
                """
                <template><object><ChildEnabler/><object name="sleeper"><HookRecorder isEnabled="false"/></object></object></template>
                """
            )
        );
        Templates.Create("T");
        Assert.Equal("sleeper.created sleeper.enabled", HookRecorder.Drain());
    }

    [Fact]
    public void Every_disabled_hook_comes_before_destroyed_even_when_one_of_them_ordered_the_end()
    {
        using var test = new TestWorld();
        var rebel = new SceneObject("rebel").Add<EnableCallbacks>();
        new SceneObject("child", rebel.Object).Add<HookRecorder>();
        // The end is ordered in the middle of switching off, when the child has not yet been told.
        // It must still get its disabled hook before its destroyed one.
        rebel.WhenDisabled = rebel.Object.Destroy;
        HookRecorder.Drain();

        rebel.Object.SetActive(false);

        Assert.Equal("rebel.disabled rebel.destroyed child.disabled child.destroyed", HookRecorder.Drain());
    }

    [Fact]
    public void What_a_dying_object_gives_back_to_a_pool_lives_on()
    {
        using var test = new TestWorld();
        var pool = new SceneObject("pool");
        var swarm = new SceneObject("swarm").Add<DestroyCallback>();
        var (soldier, banner) = (new SceneObject("soldier", swarm.Object), new SceneObject("banner", swarm.Object));
        soldier.Add<HookRecorder>();
        HookRecorder.Drain();
        // Runs while the swarm is being destroyed. The soldier is moved out in time and survives;
        // the banner stays and dies with its parent. The swarm tries to save itself as well, but
        // the pool must hold the soldier alone.
        swarm.WhenDestroyed = () =>
        {
            soldier.SetActive(true);
            soldier.SetParent(pool);
            soldier.SetActive(false);
            swarm.Object.SetParent(pool);
        };

        swarm.Object.Destroy();

        Assert.Equal((true, false, false), (soldier.Exists(), banner.Exists(), swarm.Exists()));
        Assert.Same(soldier, Assert.Single(pool.Children));
        Assert.False(soldier.IsActive);
        soldier.SetActive(true);
        Assert.EndsWith("soldier.disabled soldier.enabled", HookRecorder.Drain());
    }

    [Fact]
    public void Hooks_keep_their_order_whatever_they_do_to_each_other()
    {
        // Each seed stands for 10 frames of 4 random actions, 40 in all, with a check after each
        // frame. The failure text names the seed, so the run can be found again.
        for (int seed = 0; seed < 500; seed++)
        {
            using var test = new TestWorld();
            LifecycleFuzzer.Begin(seed);
            for (int frame = 0; frame < 10; frame++)
            {
                for (int i = 0; i < 4; i++)
                    LifecycleFuzzer.DoRandomAction();
                test.Advance(0.04);
                LifecycleFuzzer.CheckAll();
            }
            Assert.True(LifecycleFuzzer.FirstFailure is null, $"seed {seed}: {LifecycleFuzzer.FirstFailure}");
        }
    }

    private sealed class DestroyCallback : Component
    {
        public Action? WhenDestroyed { get; set; }

        protected override void Destroyed() => WhenDestroyed?.Invoke();
    }

    private sealed class FrameCallback : HookRecorder
    {
        public Action? InFrame { get; set; }

        /// <summary>
        /// Leaves no line of its own, unlike LateFrame, so the expected text shows the frame only
        /// through what the callback creates.
        /// </summary>
        protected override void Frame() => InFrame?.Invoke();

        protected override void LateFrame() => Write("late");
    }

    [Fact]
    public void What_appears_during_a_frame_is_started_before_its_first_late_frame()
    {
        using var test = new TestWorld();
        var first = new SceneObject("first").Add<FrameCallback>();
        first.InFrame = () =>
        {
            // Cleared first, or each later frame would create another object.
            first.InFrame = null;
            new SceneObject("second").Add<FrameCallback>();
        };
        test.Advance(0.04);
        // The second object appears during the frame of the first, yet it is started before any
        // late hook runs.
        Assert.Equal(
            "first.created first.enabled first.started second.created second.enabled second.started first.late second.late",
            HookRecorder.Drain()
        );
    }

    [Fact]
    public void A_fault_in_one_hook_does_not_stop_the_others()
    {
        using var test = new TestWorld();
        var faulty = new SceneObject("faulty", active: false).Add<EnableCallbacks>();
        // The exception must neither reach the SetActive call below nor keep the child from being
        // enabled.
        faulty.WhenEnabled = () => throw new InvalidOperationException("on purpose");
        var neighbour = new SceneObject("neighbour", faulty.Object).Add<HookRecorder>();

        faulty.Object.SetActive(true);

        Assert.True(neighbour.IsRunning);
    }

    [Fact]
    public void Moving_to_another_parent_keeps_the_place_in_the_world()
    {
        using var test = new TestWorld();
        var parent = new SceneObject("parent")
        {
            LocalPosition = new(10, 0, 5),
            LocalAngles = new(0, 90, 0),
            LocalScale = new(2),
        };
        var child = new SceneObject("child") { LocalPosition = new(1, 2, 3) };

        child.SetParent(parent);
        // Compared with a tolerance, since the pose is converted through a turn of 90 degrees and
        // a scale of 2.
        Assert.True((child.Position - new System.Numerics.Vector3(1, 2, 3)).Length() < 1e-4f);
        parent.LocalPosition = default;
        // The parent moved by (-10, 0, -5) and its turn and scale did not change, so the child
        // moves by the same amount: (1, 2, 3) becomes (-9, 2, -2).
        Assert.True((child.Position - new System.Numerics.Vector3(-9, 2, -2)).Length() < 1e-4f);

        var other = new SceneObject("other") { LocalPosition = new(1, 1, 1) };
        // Here the local values are kept instead, so the place in the world may change.
        other.SetParent(parent, keepWorldPose: false);
        Assert.Equal(new(1, 1, 1), other.LocalPosition);
    }
}
