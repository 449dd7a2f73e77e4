/*
 * Checks that disposing a world puts the static state of the game assemblies, here the test
 * assembly, back to what it was before: fields, properties, event handlers and the contents of a
 * readonly dictionary.
 */
namespace Marchwyn.Tests.Engine;

using Xunit;

public class StaticStateTests
{
    private sealed class StaticHolder
    {
        public static StaticHolder? Instance;
        public static event Action? Rang;
        public static readonly Dictionary<string, int> Table = new() { ["a"] = 1 };
        public static int Listeners => Rang?.GetInvocationList().Length ?? 0;
    }

    /// <summary>
    /// A generic type has separate statics for each type argument, so Instance belongs to
    /// Singleton&lt;DerivedSingleton&gt; and has to be found through the derived class.
    /// </summary>
    private abstract class Singleton<T>
    {
        public static T? Instance { get; set; }
    }

    private sealed class DerivedSingleton : Singleton<DerivedSingleton>;

    [Fact]
    public void Each_world_begins_with_the_static_state_of_the_first()
    {
        using (new TestWorld())
        {
            StaticHolder.Instance = new StaticHolder();
            DerivedSingleton.Instance = new DerivedSingleton();
            StaticHolder.Rang += () => { };
            StaticHolder.Table["b"] = 2;
            StaticHolder.Table.Remove("a");
        }
        Assert.Equal((null, null, 0), (StaticHolder.Instance, DerivedSingleton.Instance, StaticHolder.Listeners));
        Assert.Equal(("a", 1), (Assert.Single(StaticHolder.Table).Key, StaticHolder.Table["a"]));
    }
}
