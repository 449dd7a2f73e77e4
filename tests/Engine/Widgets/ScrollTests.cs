/*
 * Drives scroll views with a simulated pointer and checks dragging, gliding, returning, snapping,
 * clipping of touches and nesting. Open builds a scene of ten clickable rows in a view of 300 by
 * 300, and the tests then alternate pointer gestures with Advance, which lets the list glide or
 * settle. Clicks arrive at a Counter on each row, which shows whether a gesture was taken as a tap
 * or as a pull.
 */
namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.UI.Controls;
using Xunit;

public class ScrollTests
{
    private sealed class Counter : Component
    {
        public int Clicks { get; private set; }

        public void Click() => Clicks++;
    }

    /// <summary>
    /// The first argument is pasted in as attributes of the ScrollView, the second as components of
    /// the list, which therefore has to bring its own Rect and layout. In a column the rows are 10
    /// * 100 = 1000 high, so the list can travel 1000 - 300 = 700.
    /// </summary>
    private static TestWorld Open(string view, string list)
    {
        string rows = string.Concat(
            Enumerable
                .Range(0, 10)
                .Select(i =>
                    $"""<object name="row{i}"><Rect size="300 100"/><Image/><Button click="#row{i}.Counter.Click"/><Counter/></object>"""
                )
        );
        var test = new TestWorld(
            (
                "scenes/S.xml",
                $"""
                <scene><object><Canvas/><object name="view"><Rect size="300 300"/><ScrollView content="#list" {view}/>
                  <object name="list">{list}{rows}</object></object></object></scene>
                """
            )
        );
        test.World.Scenes.LoadNow("S");
        return test;
    }

    [Fact]
    public void A_list_follows_the_finger_glides_on_and_returns_from_beyond_its_end()
    {
        using var test = Open("", """<Rect anchor="stretchTop"/><Column/>""");
        var view = Scenes.FindByName("view")!.GetRequired<ScrollView>();
        var list = Scenes.FindByName("list")!.Rect;
        var pointer = new PointerDriver(test);

        pointer.Press("row1").Move(0, -200, frames: 5);
        // The pointer went up 200 pixels, and the list's offset grows as it moves up.
        Assert.Equal(200, list.At.Y, 0.1f);
        pointer.Release();
        Assert.True(view.Velocity.Y > 100);
        // A press that turned into a pull must not click the row on which it began.
        Assert.Equal(0, Scenes.FindByName("row1")!.GetRequired<Counter>().Clicks);
        test.Advance(0.2);
        float held = list.At.Y;
        // Pressing catches the gliding list at once, so the offset read just before still holds a
        // second later. As the pointer does not move, its release counts as a click on the one row
        // beneath it.
        pointer.Press(PointerDriver.ScreenPositionOf("view") + new Vector2(0, 30));
        test.Advance(1);
        pointer.Release();
        Assert.Equal(held, list.At.Y);
        Assert.Equal(1, Enumerable.Range(0, 10).Sum(i => Scenes.FindByName($"row{i}")!.GetRequired<Counter>().Clicks));

        view.Velocity = new Vector2(0, 400);
        test.Advance(3);
        Assert.InRange(list.At.Y, held + 50, 700);
        Assert.Equal(Vector2.Zero, view.Velocity);

        // The list is at most 700 from its start, so a pull of 900 takes it beyond. It has to give
        // way visibly, but by less than the view's height of 300, and come back after the release.
        pointer.Press("view").Move(0, 900, frames: 3);
        Assert.InRange(list.At.Y, -299, -50);
        pointer.Release();
        test.Advance(2);
        Assert.Equal(0, list.At.Y, 0.1f);
        Assert.Equal(Vector2.Zero, view.NormalizedPosition);

        view.NormalizedPosition = Vector2.One;
        Assert.Equal(700, list.At.Y, 0.1f);
    }

    [Fact]
    public void What_is_scrolled_out_of_sight_can_not_be_touched()
    {
        using var test = Open("", """<Rect anchor="stretchTop"/><Column/>""");
        var pointer = new PointerDriver(test);

        // Row 2 covers 200 to 300 from the top and is the last one in view; row 3 begins just
        // where the view ends.
        pointer.Tap("row2");
        pointer.Tap("row3");

        Assert.Equal(
            (1, 0),
            (
                Scenes.FindByName("row2")!.GetRequired<Counter>().Clicks,
                Scenes.FindByName("row3")!.GetRequired<Counter>().Clicks
            )
        );
    }

    [Fact]
    public void A_snapping_view_rests_with_a_child_in_its_middle()
    {
        using var test = Open(
            """isHorizontal="true" isVertical="false" snaps="true" """,
            """<Rect anchor="left"/><Row/>"""
        );

        // The pull is 430 / 300 = 1.43 children long, and its speed may carry the list on, so the
        // test accepts the second to the fourth child. The 50 pixels sideways to the scrolling
        // direction have no effect.
        new PointerDriver(test).Press("view").Move(-430, 50, frames: 20).Release();
        test.Advance(2);

        // Each child is as wide as the view, so a whole multiple of 300 puts one exactly in the
        // middle.
        float center = Scenes.FindByName("list")!.Rect.At.X / 300;
        Assert.Equal(MathF.Round(center), center, 0.01f);
        Assert.InRange(center, -3, -1);
    }

    [Fact]
    public void A_list_on_pages_scrolls_down_and_leaves_sideways_pulls_to_the_pages()
    {
        using var test = new TestWorld(
            (
                "scenes/S.xml",
                """
                <scene><object><Canvas/><object name="pages"><Rect size="300 300"/><ScrollView content="#row" isHorizontal="true" isVertical="false"/>
                  <object name="row"><Rect anchor="left"/><Row/>
                    <object name="view"><Rect size="300 300"/><ScrollView content="#list"/>
                      <object name="list"><Rect anchor="stretchTop" size="0 900"/><Image/></object></object>
                    <object><Rect size="300 300"/><Image/></object>
                  </object></object></object></scene>
                """
            )
        );
        test.World.Scenes.LoadNow("S");
        var (row, list) = (Scenes.FindByName("row")!.Rect, Scenes.FindByName("list")!.Rect);

        new PointerDriver(test).Press("view").Move(10, -100).Release();
        Assert.True(row.At.X == 0 && list.At.Y > 90);
        // The glide has to end first, or the list would still be moving during the sideways pull
        // and the exact comparison below would fail.
        test.Advance(3);
        float rests = list.At.Y;
        new PointerDriver(test).Press("view").Move(-100, 10).Release();
        Assert.True(row.At.X < -90 && list.At.Y == rests);
    }
}
