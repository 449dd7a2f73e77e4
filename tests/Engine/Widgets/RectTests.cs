/*
 * Checks how a rectangle's anchor, inset, size, pivot and offset become a place in the world, and
 * how that place reacts to a new screen size, a moved object or a new parent. Each test opens its
 * own TestWorld, builds a canvas from scene XML or in code, and compares world positions through
 * AssertNear. The canvas measures 1920 by 1080 units around its middle, and 15 of them make one
 * world unit.
 */
namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.UI;
using Marchwyn.Engine.UI.Layout;
using Xunit;

public class RectTests
{
    /// <summary>
    /// Edges are given in canvas units from the middle, so the screen's left is -960 and its top
    /// 540. In the first case the pivot follows the anchor: left is -960 + 24 = -936, top is 540 -
    /// 24 = 516. An inset counts left, top, right, bottom. On a stretched axis the size is added to
    /// the parent's, so -100 leaves 1820.
    /// </summary>
    [Theory]
    [InlineData("""anchor="topLeft" at="24 -24" size="292 134" """, -936, 382, -644, 516)]
    [InlineData("""anchor="stretch" inset="10 20 30 40" """, -950, -500, 930, 520)]
    [InlineData("""inset="10 20 30 40" anchor="stretch" """, -950, -500, 930, 520)]
    [InlineData("""anchor="stretchTop" size="-100 80" """, -910, 460, 910, 540)]
    [InlineData("""anchor="bottomRight" size="100 60" pivot="0 0" at="-200 10" """, 760, -530, 860, -470)]
    [InlineData("""anchor="0.25 0 0.75 1" size="0 0" """, -480, -540, 480, 540)]
    public void A_rectangle_lies_where_its_attributes_say(
        string attributes,
        float left,
        float bottom,
        float right,
        float top
    )
    {
        using var test = new TestWorld(
            (
                "scenes/S.xml",
                $"""<scene><object><Canvas/><object name="it"><Rect {attributes}/></object></object></scene>"""
            )
        );
        test.World.Scenes.LoadNow("S");
        var it = Scenes.FindByName("it")!;

        var (min, max) = (it.ToWorld(new Vector3(it.Rect.Min, 0)), it.ToWorld(new Vector3(it.Rect.Max, 0)));

        AssertNear(new Vector3(left, bottom, 0) / 15, min);
        AssertNear(new Vector3(right, top, 0) / 15, max);
    }

    [Theory]
    [InlineData(1920, 1080, 64, 36)]
    [InlineData(1280, 720, 64, 36)]
    [InlineData(1024, 768, 64, 48)] // narrower than drawn: the width stays
    [InlineData(2160, 1080, 72, 36)] // wider than drawn: the height stays
    [InlineData(1920, 1010, 68.44f, 36)] // a maximised window above a task bar
    public void The_interface_fills_the_screen_and_follows_its_size(float wide, float high, float x, float y)
    {
        using var test = new TestWorld();
        var canvas = new SceneObject("canvas");
        canvas.Add<Canvas>();
        var corner = new SceneObject("corner", canvas);
        corner.Rect.Anchor = Anchor.At(1, 1);
        AssertNear(new Vector3(64, 36, 0), corner.Position);

        test.World.Input.Resize(new Vector2(wide, high));

        AssertNear(new Vector3(x, y, 0), corner.Position);
        // Screen pixels count downwards from the top, so the top right corner is (wide, 0).
        Assert.True(Vector2.Distance(new Vector2(wide, 0), Widgets.ToScreen(corner.Position)) < 0.01f);
    }

    [Fact]
    public void Moving_the_object_moves_its_anchored_position_and_the_other_way_round()
    {
        using var test = new TestWorld();
        var canvas = new SceneObject("canvas");
        canvas.Add<Canvas>();
        var it = new SceneObject("it", canvas);
        it.Rect.Anchor = Anchor.At(0, 0);
        it.Rect.At = new Vector2(15, 30);
        // The bottom left corner is (-64, -36), and (15, 30) / 15 adds (1, 2).
        AssertNear(new Vector3(-63, -34, 0), it.Position);

        it.Position = new Vector3(0, 0, -20);
        AssertNear(new Vector3(960, 540, 0), new Vector3(it.Rect.At, 0));
        it.Rect.At += new Vector2(0, 15);
        AssertNear(new Vector3(0, 1, -20), it.Position);

        var other = new SceneObject("other", canvas);
        other.Rect.Size = new Vector2(300, 300);
        it.SetParent(other);
        AssertNear(new Vector3(0, 1, -20), it.Position);
        // Height stays and width grows by 300, so the left edge, to which the object is anchored,
        // moves 150 canvas units, or 10 in the world.
        other.Rect.Size = new Vector2(600, 300);
        AssertNear(new Vector3(-10, 1, -20), it.Position);
    }

    internal static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"expected {expected}, got {actual}");
}
