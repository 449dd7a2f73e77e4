namespace Marchwyn.Tests.Engine;

using Xunit;

public class StaticStateTests
{
    private sealed class Keeper
    {
        public static Keeper? Instance;
        public static event Action? Rang;
        public static readonly Dictionary<string, int> Table = new() { ["a"] = 1 };
        public static int Listeners => Rang?.GetInvocationList().Length ?? 0;
    }

    private abstract class Single<T>
    {
        public static T? Instance { get; set; }
    }

    private sealed class Only : Single<Only>;

    [Fact]
    public void Each_world_begins_with_the_static_state_of_the_first()
    {
        using (new TestWorld())
        {
            Keeper.Instance = new Keeper();
            Only.Instance = new Only();
            Keeper.Rang += () => { };
            Keeper.Table["b"] = 2;
            Keeper.Table.Remove("a");
        }
        Assert.Equal((null, null, 0), (Keeper.Instance, Only.Instance, Keeper.Listeners));
        Assert.Equal(("a", 1), (Assert.Single(Keeper.Table).Key, Keeper.Table["a"]));
    }
}
