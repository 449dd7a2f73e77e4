namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.Typography;
using Marchwyn.Engine.UI;
using Xunit;

public class InterfaceDrawingTests
{
    /// <summary>Bakes synchronously: glyphs on page 1, sprites on page 0.</summary>
    private sealed class InstantBaker : ITextureBaker
    {
        public AtlasRegion White { get; } = new(0, new Vector2(0.5f), new Vector2(0.5f), default, Vector2.One);

        public List<float> Widths { get; } = [];
        public List<BakedGlyph> Letters { get; } = [];

        /// <summary>While set, sprites wait here unbaked, and letters are not baked either.</summary>
        public List<Sprite>? Backlog { get; set; }

        public void Bake(Sprite sprite)
        {
            if (Backlog is not null)
            {
                Backlog.Add(sprite);
                return;
            }
            Widths.Add(sprite.Size.X);
            sprite.Region = new AtlasRegion(0, Vector2.Zero, Vector2.One, -sprite.Pivot, sprite.Size - sprite.Pivot);
        }

        public void Release(Sprite sprite) { }

        public void Bake(BakedGlyph letter)
        {
            if (Backlog is not null)
                return;
            Letters.Add(letter);
            var size = new Vector2(letter.Pixels);
            letter.Face = new AtlasRegion(
                1,
                Vector2.Zero,
                Vector2.One,
                size * new Vector2(0, -0.7f),
                size * new Vector2(0.5f, 0)
            );
            letter.Backing = letter.Style.Outline > 0 ? letter.Face : default;
        }
    }

    [Fact]
    public void A_screen_with_hundreds_of_widgets_takes_few_batches_and_no_memory()
    {
        string cells = string.Concat(
            Enumerable
                .Range(0, 100)
                .Select(i =>
                    $"""
                        <object><Image color="#ff0000"/><Button/>
                          <object><Rect anchor="top"/><Text value="Number {i}" size="24" style="label"/></object>
                          <object><Rect anchor="bottom" size="20 20"/><Image fill="0.5"/></object></object>
                        """
                )
        );
        using var test = new TestWorld(
            (
                "scenes/S.xml",
                $"""<scene><object><Canvas/><object><Rect size="1900 1000"/><Grid cell="180 90" gap="5 5"/>{cells}</object></object></scene>"""
            )
        );
        test.World.TextureBaker = new InstantBaker();
        test.World.Scenes.LoadNow("S");
        var list = new DrawList();
        void Draw()
        {
            test.Advance(0.04);
            list.Clear();
            test.World.Draw(list);
        }
        for (int i = 0; i < 5; i++)
            Draw();

        Assert.Equal(0, Garbage.Measure(Draw));
        Assert.InRange(list.Batches.Count, 1, 4);
        Assert.True(list.QuadCount > 1500);
    }

    [Fact]
    public void Pictures_are_only_drawn_together_where_the_order_stays()
    {
        using var test = new TestWorld(
            (
                "scenes/S.xml",
                """
                <scene><object><Canvas/>
                  <object><Rect size="100 100"/><Image color="#ff0000"/></object>
                  <object><Rect size="100 100"/><Text value="a" size="100"/></object>
                  <object><Rect size="100 100"/><Image color="#00ff00"/></object>
                  <object><Rect size="100 100" at="500 0"/><Image color="#0000ff"/></object>
                  <object><Rect size="100 100" at="500 0"/><Text value="b" size="100"/></object>
                </object></scene>
                """
            )
        );
        test.World.TextureBaker = new InstantBaker();
        test.World.Scenes.LoadNow("S");
        var list = new DrawList();
        test.World.Draw(list);

        var pages = list.Batches.Select(static batch => (batch.Page, batch.QuadCount));

        Assert.Equal([(0, 1), (1, 1), (0, 2), (1, 1)], pages);
    }

    [Fact]
    public void A_number_has_all_digits_baked_before_it_changes_also_after_they_were_evicted()
    {
        using var test = new TestWorld(
            (
                "scenes/S.xml",
                """<scene><object><Canvas/><object><Text value="7" size="100"/></object></object></scene>"""
            )
        );
        var baker = new InstantBaker();
        test.World.TextureBaker = baker;
        test.World.Scenes.LoadNow("S");
        test.World.Draw(new DrawList());
        Assert.Equal(10, baker.Letters.Count);

        // as the baker does after the window was resized
        baker.Letters.ForEach(static letter => letter.Evict());
        test.World.Draw(new DrawList());

        Assert.Equal(20, baker.Letters.Count);
    }

    [Fact]
    public void Text_shrinks_with_the_window_before_its_letters_are_baked_anew()
    {
        using var test = new TestWorld(
            (
                "scenes/S.xml",
                """<scene><object><Canvas/><object><Text value="a" size="100"/></object></object></scene>"""
            )
        );
        var baker = new InstantBaker();
        test.World.TextureBaker = baker;
        test.World.Scenes.LoadNow("S");
        float DrawWidth()
        {
            var list = new DrawList();
            for (int i = 0; i < 3; i++)
            {
                test.Advance(0.04);
                list.Clear();
                test.World.Draw(list);
            }
            return list.Vertices[1].Position.X - list.Vertices[0].Position.X;
        }
        Assert.Equal(50, DrawWidth());

        baker.Backlog = [];
        test.World.Input.Resize(new Vector2(960, 540));

        Assert.Equal(25, DrawWidth());
    }

    [Theory]
    [InlineData("", "0 20 280 300")]
    [InlineData("""fill="0.5" """, "0 20 130 150")] // a bar gets shorter and keeps its ends
    [InlineData("""fill="0.5" fillFrom="right" """, "150 170 280 300")]
    public void Borders_keep_their_size(string more, string edges)
    {
        using var test = new TestWorld(
            (
                "sprites/ui/bar.svg",
                """<svg xmlns="http://www.w3.org/2000/svg" width="100" height="40" data-border="20 0 20 0"/>"""
            ),
            (
                "scenes/S.xml",
                $"""<scene><object><Canvas/><object><Rect size="300 40"/><Image sprite="ui/bar" {more}/></object></object></scene>"""
            )
        );
        test.World.TextureBaker = new InstantBaker();
        test.World.Scenes.LoadNow("S");
        var list = new DrawList();
        test.World.Draw(list);

        var positions = list
            .Vertices.ToArray()
            .Select(static vertex => (int)MathF.Round(vertex.Position.X) - 810)
            .Distinct()
            .Order();

        Assert.Equal(edges, string.Join(' ', positions));
    }

    [Fact]
    public void A_picture_is_painted_for_the_size_in_which_it_stays()
    {
        using var test = new TestWorld(
            ("sprites/ui/star.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="100" height="100"/>"""),
            (
                "scenes/S.xml",
                """<scene><object name="top"><Canvas/><object><Rect size="50 50"/><Image sprite="ui/star"/></object></object></scene>"""
            )
        );
        var host = new InstantBaker();
        test.World.TextureBaker = host;
        test.World.Scenes.LoadNow("S");
        var star = Scenes.FindByName("top")!.Child(0).GetRequired<Image>();
        foreach (float size in (float[])[50, 50, 60, 80, 150, 200, 200, 200])
        {
            star.Rect.Size = new Vector2(size);
            test.World.Draw(new DrawList());
        }

        Assert.Equal([100, 50, 200], host.Widths);
    }

    [Fact]
    public void An_image_that_changes_faster_than_it_is_baked_shows_the_late_frame()
    {
        using var test = new TestWorld(
            (
                "scenes/S.xml",
                """<scene><object name="top"><Canvas/><object><Rect size="50 50"/><Image/></object></object></scene>"""
            )
        );
        var baker = new InstantBaker();
        test.World.TextureBaker = baker;
        test.World.Scenes.LoadNow("S");
        var image = Scenes.FindByName("top")!.Child(0).GetRequired<Image>();
        int DrawPage(string frame)
        {
            image.Sprite = new Sprite(frame, new Vector2(50));
            var list = new DrawList();
            test.World.Draw(list);
            return list.Batches.Single().Page;
        }
        DrawPage("old");
        baker.Backlog = [];
        Assert.Equal(0, DrawPage("first"));

        baker.Backlog[0].Region = new AtlasRegion(7, Vector2.Zero, Vector2.One, new Vector2(-25), new Vector2(25));

        Assert.Equal(7, DrawPage("second"));
    }

    [Fact]
    public void A_text_that_grows_needs_no_letters_for_the_sizes_in_between()
    {
        using var test = new TestWorld(
            (
                "scenes/S.xml",
                """<scene><object><Canvas/><object name="T"><Text value="V" size="40"/></object></object></scene>"""
            )
        );
        var baker = new InstantBaker();
        test.World.TextureBaker = baker;
        test.World.Scenes.LoadNow("S");
        var text = Scenes.FindByName("T");

        for (int frame = 0; frame <= 30; frame++)
        {
            text!.LocalScale = new Vector3(frame / 30f);
            test.World.Frame(0.02);
            // a frame that has waited for images is drawn again
            test.World.Draw(new DrawList());
            test.World.Draw(new DrawList());
        }

        Assert.InRange(baker.Letters.Count, 1, 4);
    }
}
