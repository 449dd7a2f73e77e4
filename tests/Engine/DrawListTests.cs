/*
 * Checks how DrawList bends a leaning sprite: it is cut into stacked strips of four vertices, each
 * shifted sideways as a whole.
 */
namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Rendering;
using Xunit;

public sealed class DrawListTests
{
    [Fact]
    public void A_tree_in_the_wind_consists_of_upright_strips_that_join()
    {
        var size = new Vector2(100, 200);
        var tree = new Sprite("tree", size) { Region = new(0, Vector2.Zero, Vector2.One, new(-50, -200), new(50, 0)) };
        var list = new DrawList();
        list.Add(tree, default, Vector2.UnitX, Vector2.UnitY, uint.MaxValue, lean: 0.03f);

        var strips = list.Vertices.ToArray().Chunk(4).ToList();
        Assert.All(strips, static strip => Assert.Equal(strip[0].Position.X, strip[3].Position.X));
        foreach (var (upper, lower) in strips.Zip(strips.Skip(1)))
        {
            Assert.Equal(upper[2].Position.Y, lower[0].Position.Y, 3);
            Assert.Equal(upper[2].Uv.Y, lower[0].Uv.Y, 5);
            // Neighbours may be offset by about half a unit at most, so the steps stay small.
            Assert.InRange(upper[0].Position.X - lower[0].Position.X, 0, 0.51f);
        }
        // The top moves by height times lean, 200 * 0.03 = 6, to about -44; the foot stays at -50.
        Assert.Equal(-50 + 200 * 0.03f, strips[0][0].Position.X, 0.3f);
        Assert.Equal(-50, strips[^1][0].Position.X, 0.3f);
    }
}
