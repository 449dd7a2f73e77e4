/*
 * Checks how scenes and levels are loaded, held back, replaced and unloaded. The tests write small
 * XML scenes into a TestWorld, ask for them through the static Scenes class and advance frames,
 * since a load asked for there takes effect during later frames; World.Scenes.LoadNow is the way
 * round that wait. HookRecorder components note their lifecycle hooks as text, and
 * HookRecorder.Drain hands that text over and empties it, so a test drains first when earlier
 * hooks don't matter.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.SceneManagement;
using Xunit;

public class SceneTests
{
    /// <summary>
    /// Scenes are asked for by file name without folder or extension, whether they lie in scenes or
    /// in arenas. One and Two share the tag Spot, so a search by tag shows which of them is there.
    /// </summary>
    private static readonly (string, string)[] Scenery =
    [
        ("scenes/One.xml", """<scene><object name="one" tag="Spot"><HookRecorder/></object></scene>"""),
        ("arenas/Two.xml", """<arena><object name="two" tag="Spot"/></arena>"""),
        ("scenes/Beside.xml", """<scene><object name="beside"/></scene>"""),
    ];

    [Fact]
    public void A_level_load_replaces_the_level_and_nothing_else()
    {
        using var test = new TestWorld(Scenery);
        // Made before there is a level, so it belongs to none and outlives the change; an object
        // created while One is the level goes away with One.
        var kept = new SceneObject("kept");
        Scenes.Load("Beside");
        Scenes.LoadLevel("One");
        test.Advance(0.2);
        var byCode = new SceneObject("created in the level");

        var load = Scenes.LoadLevel("Two");
        // While activation is held back, progress stops at 0.9 and the old level stays in charge.
        // Once it is allowed, a single frame completes the change.
        load.CanActivate = false;
        test.Advance(0.2);
        Assert.Equal(0.9f, load.Progress);
        Assert.Equal("One", Scenes.LevelName);
        load.CanActivate = true;
        test.Advance(0.04);

        Assert.Equal((1, true), (load.Progress, load.IsDone));
        Assert.Equal("Two", Scenes.LevelName);
        Assert.False(byCode.Exists());
        Assert.True(kept.Exists() && Scenes.IsLoaded("Beside"));
        Assert.Equal("two", Assert.Single(Scenes.FindAllByTag("Spot")).Name);
    }

    [Fact]
    public void An_unloaded_scene_is_passed_over_at_once_and_ends_on_a_later_frame()
    {
        using var test = new TestWorld(Scenery);
        test.World.Scenes.LoadNow("One");
        // Throws away the hooks from loading, so that what follows shows the unloading alone.
        HookRecorder.Drain();
        Scenes.Unload("One");
        // Searches skip the scene straight away, but its disabled and destroyed hooks wait for the
        // next frame.
        Assert.Equal((null, ""), (Scenes.FindByTag("Spot"), HookRecorder.Drain()));
        test.Advance(0.04);
        Assert.Equal("one.disabled one.destroyed", HookRecorder.Drain());
    }

    [Fact]
    public void Levels_come_in_the_order_in_which_they_were_asked_for()
    {
        // A hundred objects make the first level the biggest, so the small ones behind it would
        // overtake it if order weren't kept.
        string many = string.Concat(Enumerable.Repeat("<object/>", 100));
        using var test = new TestWorld([.. Scenery, ("scenes/Large.xml", $"<scene>{many}</scene>")]);
        var seen = new List<string>();
        // ToList makes the requests here and just once; a bare Select would not ask for anything
        // until the loads were checked at the end. Nowhere has no file: its load must end too,
        // without blocking One and Two.
        var loads = new[] { "Large", "Nowhere", "One", "Two" }.Select(Scenes.LoadLevel).ToList();
        for (int i = 0; i < 10; i++)
        {
            test.Advance(0.04);
            // LevelName is "" before the first level, which equals the default for an empty list,
            // so that state isn't recorded.
            if (Scenes.LevelName != seen.LastOrDefault(""))
                seen.Add(Scenes.LevelName);
        }
        Assert.Equal(["Large", "One", "Two"], seen);
        Assert.All(loads, static load => Assert.True(load.IsDone));
    }

    [Fact]
    public void A_scene_that_is_unloaded_while_it_loads_never_appears()
    {
        using var test = new TestWorld(Scenery);
        var load = Scenes.Load("One");
        load.CanActivate = false;
        test.Advance(0.04);
        // Unload hits the load that is under way but not the one asked for afterwards. The first
        // ends with an error and no scene, though activation is allowed again; the second appears
        // normally, so the hooks are recorded once.
        Scenes.Unload("One");
        load.CanActivate = true;
        var second = Scenes.Load("One");
        test.Advance(0.2);
        Assert.Equal((true, true, null), (load.IsDone, load.Error is not null, load.Scene));
        Assert.NotNull(second.Scene);
        Assert.Equal("one.created one.enabled one.started", HookRecorder.Drain());
    }

    private sealed class SelfUnloader : HookRecorder
    {
        protected override void Enabled()
        {
            base.Enabled();
            // Asked for twice on purpose: the second request must neither fail nor end the scene a
            // second time.
            Scenes.Unload("Cave");
            Scenes.Unload("Cave");
        }
    }

    [Fact]
    public void A_scene_that_its_own_hooks_unload_appears_whole_and_ends_on_the_next_frame()
    {
        using var test = new TestWorld(
            (
                "scenes/Cave.xml",
                """
                <scene><object name="hermit"><SelfUnloader/></object><object name="guest"><HookRecorder/></object></scene>
                """
            )
        );
        var load = Scenes.LoadLevel("Cave");
        test.Advance(0.04);
        // The unload comes from the hermit's Enabled, yet the guest is still enabled and both are
        // started. Hooks go through the whole scene in stages: created for both, then enabled,
        // then started. On the next frame the objects end in reverse order, guest first.
        Assert.Equal(
            "hermit.created guest.created hermit.enabled guest.enabled hermit.started guest.started",
            HookRecorder.Drain()
        );
        Assert.Equal((true, null), (load.IsDone, load.Error));
        test.Advance(0.04);
        Assert.Equal("guest.disabled guest.destroyed hermit.disabled hermit.destroyed", HookRecorder.Drain());
        Assert.Equal("", Scenes.LevelName);
    }

    [Fact]
    public void A_level_that_turns_out_to_be_broken_leaves_the_old_one_as_it_is()
    {
        using var test = new TestWorld([
            .. Scenery,
            (
                "scenes/Broken.xml",
                """<scene><object name="a"><DropDown label="#a/b" list="#b" entry="E"/></object><object name="b"/></scene>"""
            ),
            ("templates/E.xml", "<template><object/></template>"),
        ]);
        test.World.Scenes.LoadNow("One", isLevel: true);
        var load = Scenes.LoadLevel("Broken");
        test.Advance(0.2);
        Assert.Equal("content/scenes/Broken.xml:1: label is \"#a/b\", but a has no b below it", load.Error);
        Assert.Equal("One", Scenes.LevelName);
        Assert.NotNull(Scenes.FindByName("one"));
    }

    [Fact]
    public void A_missing_scene_ends_the_load_with_an_error()
    {
        using var test = new TestWorld(Scenery);
        var load = Scenes.LoadLevel("Nowhere");
        test.Advance(0.1);
        Assert.True(load.IsDone);
        Assert.Contains("Nowhere", load.Error);
    }
}
