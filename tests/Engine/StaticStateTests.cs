namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine;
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

    [Fact]
    public void Each_world_begins_with_the_static_state_of_the_first()
    {
        using (new TestWorld())
        {
            Keeper.Instance = new Keeper();
            Keeper.Rang += () => { };
            Keeper.Table["b"] = 2;
            Keeper.Table.Remove("a");
        }
        Assert.Equal((null, 0), (Keeper.Instance, Keeper.Listeners));
        Assert.Equal(("a", 1), (Assert.Single(Keeper.Table).Key, Keeper.Table["a"]));
    }
}
