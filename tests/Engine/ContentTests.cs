/*
 * Checks how the engine turns XML and SVG content into live objects, and what it reports when that
 * content is wrong. Each test hands a TestWorld pairs of path and text, then loads or validates
 * them. Sample and its Wave entries give the loader a number, a text, a list, a reference, a
 * vector and an action to fill. Mistakes in a template surface as a ContentException, while
 * missing pictures or sounds and broken sprites or units are only logged. Tests of the logged kind
 * listen to the static Log.Written and detach before they read the collected messages, so no
 * listener outlasts its test.
 */
namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Audio;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Xunit;

public class ContentTests
{
    private sealed class Sample : Component
    {
        public int Count { get; set; }
        /// <summary>
        /// Neither nullable nor initialised, and the loader insists on it: a Sample that gets no
        /// title fails with "Sample needs 'title'", while the other members may be left out.
        /// </summary>
        public string Title { get; set; }
        public List<Wave> Waves { get; set; } = [];
        /// <summary>
        /// XML names an object here, as in #second, and the loader stores the Sample found on that
        /// object. An object without a Sample is an error.
        /// </summary>
        public Sample? Friend { get; set; }
        public Vector3 Speed { get; set; }
        public event Action? Clicked;
        public int Clicks { get; private set; }

        /// <summary>
        /// Adds instead of setting, so that an action wired twice would show: one Fire bound to
        /// Click(1) must leave exactly 1.
        /// </summary>
        public void Click(int times) => Clicks += times;

        /// <summary>
        /// C# lets only the declaring class raise an event, so the tests need this way in.
        /// </summary>
        public void Fire() => Clicked?.Invoke();
    }

    /// <summary>
    /// Not a component but a plain entry of Waves, filled from a wave element by the same rules: an
    /// unknown attribute is answered with the list "seconds, who".
    /// </summary>
    private sealed class Wave
    {
        public float Seconds { get; set; }
        public string? Who { get; set; }
    }

    /// <summary>
    /// Templates are known by file name without folder, so hud/Bar and menus/Bar collide. The
    /// message must name both files, or the reader could not find the second one.
    /// </summary>
    [Fact]
    public void Two_templates_of_one_name_are_an_error()
    {
        const string Empty = "<template><object /></template>";
        using var test = new TestWorld(("templates/hud/Bar.xml", Empty), ("templates/menus/Bar.xml", Empty));

        var error = Assert.Throws<ContentException>(test.World.Content.ValidateAll);

        Assert.Contains("content/templates/menus/Bar.xml: content/templates/hud/Bar.xml", error.Message);
    }

    /// <summary>
    /// The scene lays its own values over those of the template: title "old" becomes "new", while
    /// count 1 and tag T are inherited. The references to #second point forward, to an object that
    /// stands later in the file, so they can be resolved only once that object is known.
    /// </summary>
    [Fact]
    public void A_file_fills_members_lists_references_and_actions()
    {
        using var test = new TestWorld(
            (
                "templates/Base.xml",
                """<template><object name="base" tag="T"><Sample title="old" count="1"/></object></template>"""
            ),
            (
                "scenes/S.xml",
                """
                <scene>
                  <object name="first" template="Base" position="1 2 3">
                    <Sample title="new" speed="0 1 0" friend="#second" clicked="#second.Sample.Click(3)">
                      <waves><wave seconds="1.5" who="a b"/><wave seconds="2"/></waves>
                    </Sample>
                  </object>
                  <object name="second"><Sample title="two"/></object>
                </scene>
                """
            )
        );
        test.World.Scenes.LoadNow("S");

        // Tag T stands only in the template, so finding the object by it already proves that the
        // tag was inherited.
        var first = Scenes.FindByTag("T")!.Get<Sample>()!;
        first.Fire();

        Assert.Equal((1, "new", new Vector3(0, 1, 0)), (first.Count, first.Title, first.Speed));
        Assert.Equal((2, "a b", 2f), (first.Waves.Count, first.Waves[0].Who, first.Waves[1].Seconds));
        // Friend and the action both lead to the second object: its title is "two", and the single
        // Fire passed the 3 from the XML to its Click.
        Assert.Equal(("two", 3), (first.Friend!.Title, first.Friend.Clicks));
    }

    /// <summary>
    /// Covers templates within templates. Pair builds on Base and adds "more"; the scene then
    /// places Pair twice and changes "part" in the second copy only. References written in a
    /// template must lead into the copy they belong to, even after the copy has been renamed.
    /// </summary>
    [Fact]
    public void Copies_of_a_template_change_its_parts_and_point_to_their_own()
    {
        using var test = new TestWorld(
            (
                "templates/Base.xml",
                """
                <template><object name="base"><Sample title="root" friend="#part" clicked="#base.Sample.Click(1)"/>
                  <object name="part"><Sample title="old" count="7"/></object></object></template>
                """
            ),
            (
                "templates/Pair.xml",
                """
                <template><object name="pair" template="Base"><object name="more"><Sample title="more" friend="#part"/></object></object></template>
                """
            ),
            (
                "scenes/S.xml",
                """
                <scene>
                  <object name="first" template="Pair"/>
                  <object name="second" template="Pair"><object name="part"><Sample title="new" friend="#first/part"/></object></object>
                </scene>
                """
            )
        );
        test.World.Scenes.LoadNow("S");

        var second = Scenes.FindByName("second")!;
        var root = second.GetRequired<Sample>();
        root.Fire();

        // Two children, part and more: naming "part" again in the scene changes the inherited
        // child and adds no third. Its title is replaced and its count of 7 kept. The one click
        // shows that #base still finds the root, which is now called "second".
        Assert.Equal((2, "new", 7, 1), (second.ChildCount, root.Friend!.Title, root.Friend.Count, root.Clicks));
        // The #part written in Pair reaches a child that comes from Base, and the one in this
        // copy, not its twin under "first".
        Assert.Same(root.Friend, second.Child("more")!.GetRequired<Sample>().Friend);
        // A path with a slash crosses from one copy into the other.
        Assert.Same(Scenes.FindByName("first")!.Child("part"), root.Friend.Friend!.Object);
    }

    [Theory]
    [InlineData("""<Sample title="a" count="many"/>""", """Bad.xml:3: count is "many", expected a whole number""")]
    [InlineData("""<Sample title="a" colour="1"/>""", "Bad.xml:3: Sample has no 'colour', expected one of ")]
    [InlineData("""<Sample/>""", "Bad.xml:3: Sample needs 'title'")]
    [InlineData("""<Simple/>""", "Bad.xml:3: there is no component 'Simple'")]
    [InlineData("""<Sample title="a" friend="#nobody"/>""", "Bad.xml:3: #nobody is not in this file")]
    [InlineData("""<Sample title="a" speed="1 2"/>""", """Bad.xml:3: speed is "1 2", expected three numbers""")]
    [InlineData("""<Sample title="a">""", "Bad.xml:4: ")]
    [InlineData("""<Sample title="a" speed="1,5 0 0"/>""", """Bad.xml:3: speed is "1,5 0 0", expected three numbers""")]
    [InlineData(
        """<Image fillFrom="Left Top"/>""",
        """Bad.xml:3: fillFrom is "Left Top", expected one of Left, Right, """
    )]
    [InlineData(
        """<Sample title="a" friend="#part"/><object name="part"/>""",
        """Bad.xml:3: friend is "#part", but part has no Sample"""
    )]
    [InlineData(
        """<Sample title="a" friend="#part/inner"/><object name="part"/>""",
        """Bad.xml:3: friend is "#part/inner", but part has no inner below it"""
    )]
    [InlineData(
        """<Sample title="a" friend="#part/inner"/><object name="part"><object name="inner"/></object>""",
        """Bad.xml:3: friend is "#part/inner", but inner has no Sample"""
    )]
    [InlineData(
        """<Sample title="a" clicked="#part.Sample.Clik"/><object name="part"><Sample title="b"/></object>""",
        """Bad.xml:3: clicked is "#part.Sample.Clik", but part has no action 'Clik'"""
    )]
    [InlineData(
        """<Sample title="a" clicked="#part"/><object name="part"/>""",
        """Bad.xml:3: clicked is "#part", expected #name.Component.Action"""
    )]
    [InlineData("""<Smple title="a"/>""", "Bad.xml:3: there is no component 'Smple', expected a name such as 'S")]
    [InlineData("""<Sample title="a"/><Sample count="1"/>""", "Bad.xml:3: Sample appears twice, expected another")]
    [InlineData("""<Sample title="a"/> -->""", """Bad.xml:3: "-->" is stray text""")]
    [InlineData(
        """<Sample title="a"><waves><wave second="1"/></waves></Sample>""",
        "Bad.xml:3: Wave has no 'second', expected one of seconds, who"
    )]
    [InlineData("""<object template="Bda"/>""", "Bad.xml:3: there is no template 'Bda', expected a name such as 'Bad'")]
    [InlineData("""<object template="Bad"/>""", "Bad.xml:3: template 'Bad' contains itself")]
    [InlineData("""<object template="Around"/>""", "Around.xml:1: template 'Bad' contains itself")]
    public void A_mistake_is_told_with_file_and_line(string component, string expected)
    {
        using var test = new TestWorld(
            ("templates/Bad.xml", $"<template>\n<object>\n{component}\n</object></template>"),
            ("templates/Around.xml", """<template><object><object template="Bad"/></object></template>""")
        );
        // a second attempt reports the same error, not a follow-up error
        for (int i = 0; i < 2; i++)
            Assert.StartsWith(
                "content/templates/" + expected,
                Assert.Throws<ContentException>(() => Templates.Find("Bad")).Message
            );
    }

    /// <summary>
    /// Missing assets must not keep the object from being built. Both names in frames are missing,
    /// yet one message covers the attribute, so three attributes give three messages.
    /// </summary>
    [Fact]
    public void A_missing_picture_or_sound_is_told_with_its_place_and_stops_nothing()
    {
        using var test = new TestWorld(
            (
                "templates/T.xml",
                """
                <template><object>
                  <FlipBook frames="gone lost"/><ShadowRenderer sprite="gone"/>
                  <SoundSource sound="gone"/>
                </object></template>
                """
            )
        );
        var messages = new List<string>();
        void Listen(LogLevel level, string text) => messages.Add(text);
        Log.Written += Listen;
        var obj = Templates.Create("T");
        Log.Written -= Listen;

        // Other log lines may occur, so only those about templates are kept. The prefix
        // "content/templates/" is 18 characters long; cutting it and all from " is " onwards
        // leaves "T.xml:2: frames".
        Assert.Equal(
            ["T.xml:2: frames", "T.xml:2: sprite", "T.xml:3: sound"],
            messages
                .Where(static line => line.StartsWith("content/templates/", StringComparison.Ordinal))
                .Select(static line => line[18..].Split(" is ")[0])
        );
        Assert.True(obj.Get<ShadowRenderer>()!.Sprite.IsMissing && obj.Get<SoundSource>()!.Sound!.IsMissing);
        // Nothing is asserted from here on: playing a missing sound and letting time pass must
        // simply not throw.
        obj.Get<SoundSource>()!.Play();
        test.Advance(0.2);
    }

    [Fact]
    public void A_unit_with_a_mistake_is_told_once_and_missing_from_then_on()
    {
        using var test = new TestWorld(("units/animations.xml", "<animations/>"), ("units/block.svg", "<svg/>"));
        var messages = new List<string>();
        void Listen(LogLevel level, string text) => messages.Add(text);
        Log.Written += Listen;

        // Looked up twice on purpose: the second call must give null again without a second
        // message, which Assert.Single checks below.
        Assert.Equal((null, null), (test.World.Sprites.FindUnit("block"), test.World.Sprites.FindUnit("block")));

        Log.Written -= Listen;
        Assert.Contains("block.svg:1: <svg> needs \"data-build\"", Assert.Single(messages));
    }

    [Theory]
    [InlineData("""width="8" height="8" data-pivot="4" """, "data-pivot is \"4\", expected two numbers")]
    [InlineData("""viewBox="0 0 8" """, "viewBox is \"0 0 8\", expected four numbers")]
    [InlineData("""width="8" """, "svg needs a viewBox, or width and height")]
    public void A_mistake_in_a_sprite_is_told_with_its_line(string attributes, string expected)
    {
        using var test = new TestWorld(
            ("sprites/a/coin.svg", $"<!-- a coin -->\n<svg xmlns=\"http://www.w3.org/2000/svg\" {attributes}/>")
        );
        var messages = new List<string>();
        void Listen(LogLevel level, string text) => messages.Add(text);
        Log.Written += Listen;

        Assert.Null(test.World.Sprites.Find("a/coin"));

        Log.Written -= Listen;
        Assert.Contains($"coin.svg:2: {expected}", Assert.Single(messages));
    }

    /// <summary>
    /// A file with data-like has no picture of its own and borrows that of the sprite it names.
    /// </summary>
    [Fact]
    public void A_sprite_may_be_another_one_under_a_second_name()
    {
        using var test = new TestWorld(
            ("sprites/a/coin.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"/>"""),
            ("sprites/b/money.svg", """<svg xmlns="http://www.w3.org/2000/svg" data-like="a/coin"/>"""),
            ("sprites/b/snake.svg", """<svg xmlns="http://www.w3.org/2000/svg" data-like="b/snake"/>""")
        );
        var sprites = test.World.Sprites;

        // The same instance is expected, not an equal one. The lookups also show that a sprite is
        // found with its folder or by its bare name.
        Assert.Same(sprites.Find("a/coin"), sprites.Find("money"));
        // The snake names itself, so following it would never end; it has to count as missing.
        Assert.Null(sprites.Find("snake"));
    }
}
