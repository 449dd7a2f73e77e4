namespace Marchwyn.Tests.Game.Armies;

using System.Numerics;
using Xunit;

public sealed class CornerTests
{
    [Theory]
    [InlineData(10, 124, 13, 111, -45)] // a grove and the shore before it
    [InlineData(10, -39, -57, -61, -102)] // the hollow of a pond
    [InlineData(80, -68, -110, -82, -59)] // a gap that is too narrow for so many
    [InlineData(200, -69, -111, -85, -67)]
    public void An_army_that_is_caught_finds_another_way(int soldiers, float x, float z, float toX, float toZ)
    {
        using var arena = new TestArena();
        var army = arena.SpawnBotArmy(soldiers, new Vector2(x, z));
        var goal = new Vector3(toX, 0, toZ);
        float nearest = float.PositiveInfinity;

        army.MoveToPoint(goal);
        for (int i = 0; i < 30 * 5 && nearest > 3; i++)
        {
            arena.Advance(0.2);
            nearest = Math.Min(nearest, Vector3.Distance(army.GetGroupCenter(), goal));
        }

        Assert.True(nearest <= 3, $"it stands at {army.GetGroupCenter()}");
    }
}
