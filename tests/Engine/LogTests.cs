/*
 * Checks that a component which throws in each fixed step does not fill the log without limit.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Xunit;

public class LogTests
{
    private sealed class Faulty : Component
    {
        protected override void FixedStep() => throw new InvalidOperationException("on purpose, again and again");
    }

    [Fact]
    public void A_fault_that_comes_every_step_is_told_a_few_times_only()
    {
        using var test = new TestWorld();
        new SceneObject("faulty").Add<Faulty>();
        int messages = 0;
        void Count(LogLevel level, string text) => messages += text.Contains("again and again") ? 1 : 0;
        Log.Written += Count;
        test.Advance(10);
        // The handler would otherwise outlive the test and go on counting messages of later ones.
        Log.Written -= Count;
        Assert.Equal(10, messages);
    }
}
