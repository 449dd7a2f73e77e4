/*
 * Checks how UprightLayers splits a draw list where upright and turned quads alternate, and that a
 * leaning sprite is built from upright quads. The layer tests queue runs of equal quads through
 * Add and compare the starts that FindStarts returns, which count quads from the beginning of the
 * list.
 */
namespace Marchwyn.Tests.Window;

using System.Numerics;
using Marchwyn.Desktop.Window;
using Marchwyn.Engine.Rendering;
using Xunit;

public sealed class UprightLayersTests
{
    private readonly DrawList list = new();
    private readonly UprightLayers layers = new();

    [Fact]
    public void Rings_are_a_layer_of_their_own_between_ground_and_soldiers()
    {
        Add(100, isTurned: false);
        Add(50, isTurned: true);
        Add(300, isTurned: false);
        // The turned run starts after 100 quads and the next upright run after 150. The upright
        // run at the beginning gets no entry.
        Assert.Equal([100, 150], FindStarts());
    }

    [Fact]
    public void A_few_turned_quads_among_many_soldiers_are_not_worth_a_layer()
    {
        for (int i = 0; i < 10; i++)
        {
            Add(60, isTurned: false);
            Add(1, isTurned: true);
        }
        Assert.Empty(FindStarts());
    }

    [Fact]
    public void Small_upright_quads_between_effects_are_not_worth_a_layer()
    {
        Add(40, isTurned: true);
        // Each of these quads covers 25 square pixels in place of the usual 2500, so even a
        // hundred do not split the effects around them.
        Add(100, isTurned: false, size: 5);
        Add(40, isTurned: true);
        Assert.Equal([0], FindStarts());
    }

    [Fact]
    public void A_tree_in_the_wind_consists_of_upright_strips_that_join()
    {
        var size = new Vector2(100, 200);
        // The region reaches from -200 to 0 in height, so the origin is at the foot of the tree
        // and the lean moves the top most.
        var tree = new Sprite("tree", size) { Region = new(0, Vector2.Zero, Vector2.One, new(-50, -200), new(50, 0)) };
        list.Add(tree, default, Vector2.UnitX, Vector2.UnitY, uint.MaxValue, lean: 0.03f);

        var strips = list.Vertices.ToArray().Chunk(4).ToList();
        // Corners 0 and 3 are the upper and lower end of the left edge, and equal X values make it
        // vertical.
        Assert.All(strips, static strip => Assert.Equal(strip[0].Position.X, strip[3].Position.X));
        foreach (var (upper, lower) in strips.Zip(strips.Skip(1)))
        {
            Assert.Equal(upper[2].Position.Y, lower[0].Position.Y, 3);
            Assert.Equal(upper[2].Uv.Y, lower[0].Uv.Y, 5);
            // Neighbouring strips may be offset by about half a pixel at most, which keeps the
            // steps in the trunk small.
            Assert.InRange(upper[0].Position.X - lower[0].Position.X, 0, 0.51f);
        }
        // The top moves by 200 * 0.03 = 6, so its left edge is near -44, while the foot stays near
        // -50.
        Assert.Equal(-50 + 200 * 0.03f, strips[0][0].Position.X, 0.3f);
        Assert.Equal(-50, strips[^1][0].Position.X, 0.3f);
    }

    private IReadOnlyList<int> FindStarts()
    {
        layers.Find(list);
        return layers.Starts;
    }

    private void Add(int count, bool isTurned, float size = 50)
    {
        // A turned quad keeps its right angles but has slanted edges: right is (50, 3) and down is
        // (-3, 50).
        var right = new Vector2(size, isTurned ? 3 : 0);
        var down = new Vector2(isTurned ? -3 : 0, size);
        for (int i = 0; i < count; i++)
            list.Add(0, default, right, right + down, down, default, Vector2.One, uint.MaxValue);
    }
}
