namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.Typography;
using Xunit;

public class LayoutTests
{
    [Theory]
    [InlineData("""<Rect size="500 100"/><Row gap="10"/>""", "0 25 100x50 | 110 25 100x50 | 220 35 60x30")]
    [InlineData(
        """<Rect size="500 100"/><Row gap="10" align="bottomRight" padding="5"/>""",
        "215 5 100x50 | 325 5 100x50 | 435 5 60x30"
    )]
    [InlineData(
        """<Rect size="100 300"/><Column gap="10" stretches="true"/>""",
        "0 250 100x50 | 0 190 100x50 | 0 150 100x30"
    )]
    [InlineData("""<Column gap="10"/>""", "0 100 100x50 | 0 40 100x50 | 20 0 60x30")]
    [InlineData(
        """<Rect size="230 200"/><Grid cell="100 80" gap="10 20"/>""",
        "0 120 100x80 | 110 120 100x80 | 0 20 100x80"
    )]
    public void A_row_column_or_grid_arranges_its_active_children(string holder, string expected)
    {
        using var test = new TestWorld(
            (
                "scenes/S.xml",
                $"""
                <scene><object><Canvas/><object name="holder">{holder}
                  <object><Rect size="100 50"/></object><object active="false"><Rect size="100 50"/></object>
                  <object><Rect size="100 50"/></object><object><Rect size="60 30"/></object>
                  <object><Rect size="70 70" ignoresLayout="true"/></object>
                </object></object></scene>
                """
            )
        );
        test.World.Scenes.LoadNow("S");

        Assert.Equal(expected, PositionsIn(Scenes.FindByName("holder")!));
    }

    [Fact]
    public void A_change_below_is_felt_above_at_once()
    {
        using var test = new TestWorld(
            (
                "scenes/S.xml",
                """
                <scene><object><Canvas/><object name="bar"><Rect size="600 100"/><Row/>
                  <object name="price"><Row gap="10"/>
                    <object name="icon"><Rect size="50 50"/></object>
                    <object name="amount"><Text value="10" size="100"/></object>
                  </object>
                  <object name="rest"><Rect grow="1" size="0 20"/></object>
                </object></object></scene>
                """
            )
        );
        test.World.Scenes.LoadNow("S");
        var (price, rest) = (Scenes.FindByName("price")!, Scenes.FindByName("rest")!);

        (int, int) Widths() => ((int)MathF.Round(price.Rect.Width), (int)MathF.Round(rest.Rect.Width));

        // letters without a skeleton are 0.6 of the font size wide
        Assert.Equal((180, 420), Widths());
        Scenes.FindByName("amount")!.Get<Text>()!.Value = "1000";
        Assert.Equal((300, 300), Widths());
        Scenes.FindByName("icon")!.SetActive(false);
        Assert.Equal((240, 360), Widths());
    }

    private static string PositionsIn(SceneObject holder) =>
        string.Join(
            " | ",
            holder
                .Children.Where(child => child is { IsActive: true, Rect.IgnoresLayout: false })
                .Select(child =>
                {
                    var corner =
                        new Vector2(child.LocalPosition.X, child.LocalPosition.Y) + child.Rect.Min - holder.Rect.Min;
                    return FormattableString.Invariant(
                        $"{corner.X:0} {corner.Y:0} {child.Rect.Width:0}x{child.Rect.Height:0}"
                    );
                })
        );
}
