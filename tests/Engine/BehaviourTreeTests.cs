/*
 * Runs small behaviour trees written as XML and compares what their Say tasks have recorded. Run
 * builds a world with one tree, ticks it by hand and returns the record as one text; the last test
 * lets the trees tick by themselves instead. The record is a static list shared by all tests of
 * the class, so it must be cleared before the ticks that count.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.BehaviourTrees;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;
using Xunit;

public class BehaviourTreeTests
{
    /// <summary>
    /// Notes that it ran and returns the result that the XML asks for, so a test can steer the
    /// group around it. Without a who attribute it takes the tree's variable of the same name,
    /// hence "I:a"; with who='' it says just "b".
    /// </summary>
    private sealed class Say : TreeAction
    {
        public static List<string> Said { get; } = [];

        public SharedText Who { get; set; } = new();
        public string What { get; set; } = "";
        public TreeResult Result { get; set; } = TreeResult.Success;
        public float Urgency { get; set; }
        public override float Priority => Urgency;

        protected override TreeResult Update()
        {
            Said.Add(Who.Value + What);
            return Result;
        }
    }

    private static string Run(string tasks, int ticks = 1, Action<BehaviourTree>? between = null)
    {
        using var test = new TestWorld(
            (
                "trees/T.xml",
                $"<tree><variables><SharedText name=\"Who\" value=\"I:\"/><SharedFloat name=\"Speed\"/></variables>{tasks}</tree>"
            ),
            (
                "trees/Part.xml",
                "<tree><variables><SharedText name=\"Who\" value=\"not I:\"/></variables><Say what=\"part\"/></tree>"
            ),
            ("templates/T.xml", """<template><object><BehaviourTree layout="T"/></object></template>""")
        );
        Say.Said.Clear();
        var tree = Templates.Create("T").GetRequired<BehaviourTree>();
        for (int i = 0; i < ticks; i++)
        {
            // The action between comes after the tick and before time moves on, so the tree sees
            // its effects only at the next tick, 0.2 seconds later.
            World.Current.Trees.Tick(tree);
            between?.Invoke(tree);
            test.Advance(0.2);
        }
        return string.Join(' ', Say.Said);
    }

    /// <summary>
    /// Two cases show less obvious rules. A group passes on the urgency of its tasks, so the
    /// Sequence with 5 beats the plain Say with 1. An included tree takes the outer tree's value
    /// for a variable that both have, so Part says "I:" and not "not I:".
    /// </summary>
    [Theory]
    [InlineData("<Sequence><Say what='a'/><Say what='b' result='failure'/><Say what='c'/></Sequence>", "I:a I:b")]
    [InlineData("<Selector><Say what='a' result='failure'/><Say who='' what='b'/><Say what='c'/></Selector>", "I:a b")]
    [InlineData("<Selector><Inverter><Say what='a'/></Inverter><Say what='b'/></Selector>", "I:a I:b")]
    [InlineData(
        "<PrioritySelector><Say what='a' urgency='1'/><Sequence><Say what='b' urgency='5'/></Sequence></PrioritySelector>",
        "I:b"
    )]
    [InlineData(
        "<Parallel><Succeed><Say what='a' result='failure'/></Succeed><Say what='b' result='running'/><Say what='c'/></Parallel>",
        "I:a I:b I:c"
    )]
    [InlineData("<Sequence><Include tree='Part'/><Say what='b'/></Sequence>", "I:part I:b")]
    public void Groups_run_their_tasks_as_they_should(string tasks, string expected) =>
        Assert.Equal(expected, Run(tasks.Replace('\'', '"')));

    /// <summary>
    /// The ticks come at 0, 0.2, 0.4 and so on up to 1.0. The first says a and starts the wait of
    /// 0.3, the second still waits, and the third says b and ends the root. The other three repeat
    /// this.
    /// </summary>
    [Fact]
    public void A_running_task_keeps_its_place_and_a_finished_root_starts_again() =>
        Assert.Equal(
            "I:a I:b I:a I:b",
            Run("""<Sequence><Say what="a"/><Wait min="0.3"/><Say what="b"/></Sequence>""", ticks: 6)
        );

    [Fact]
    public void Events_wait_until_the_tree_looks_and_disabling_forgets_them()
    {
        const string tasks = """
            <Sequence><HasReceivedEvent event="Hit" into="Speed"/><Compare left="@Speed" is="greater" right="2"/><Say what="hit"/></Sequence>
            """;
        // Each tick is followed by an event with 1.5 more than the last Speed. The second tick
        // reads 1.5, which is not above 2, and the third reads 3 and speaks.
        Assert.Equal("I:hit", Run(tasks, 3, tree => tree.SendEvent("Hit", tree.GetVariable<float>("Speed") + 1.5f)));
        Assert.Equal(
            "",
            Run(
                tasks,
                3,
                tree =>
                {
                    // The value 5 would pass the comparison at the next tick, so the empty record
                    // shows that the event itself is gone.
                    tree.SendEvent("Hit", 5f);
                    tree.DisableTree();
                    tree.EnableTree();
                }
            )
        );
    }

    [Theory]
    [InlineData(TreeUpdateInterval.Manual, 0)]
    [InlineData(TreeUpdateInterval.SpecifySeconds, 3)]
    [InlineData(TreeUpdateInterval.EveryFrame, 25)]
    public void Trees_can_run_by_themselves(TreeUpdateInterval interval, int ticksPerSecond)
    {
        using var test = new TestWorld(
            ("trees/T.xml", "<tree><Say/></tree>"),
            ("templates/T.xml", """<template><object><BehaviourTree layout="T"/></object></template>""")
        );
        (World.Current.Trees.UpdateInterval, World.Current.Trees.UpdateIntervalSeconds) = (interval, 0.4f);
        // The second tree is disabled and must add nothing, so the count belongs to the first
        // alone: every 0.4 seconds makes three ticks in a second, and every frame of 0.04 makes
        // 25.
        var trees = (Templates.Create("T"), Templates.Create("T"));
        trees.Item2.GetRequired<BehaviourTree>().DisableTree();
        Say.Said.Clear();
        test.Advance(1);
        Assert.Equal(ticksPerSecond, Say.Said.Count);

        trees.Item1.SetActive(false);
        test.Advance(1);
        Assert.Equal(ticksPerSecond, Say.Said.Count);
    }
}
