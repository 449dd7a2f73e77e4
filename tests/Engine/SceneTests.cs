namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine;
using Xunit;

public class SceneTests
{
    private static readonly (string, string)[] Scenery =
    [
        ("scenes/One.xml", """<scene><object name="one" tag="Spot"><Diary/></object></scene>"""),
        ("arenas/Two.xml", """<arena><object name="two" tag="Spot"/></arena>"""),
        ("scenes/Beside.xml", """<scene><object name="beside"/></scene>"""),
    ];

    [Fact]
    public void A_level_load_replaces_the_level_and_nothing_else()
    {
        using var test = new TestWorld(Scenery);
        var kept = new SceneObject("kept");
        Scenes.Load("Beside");
        Scenes.LoadLevel("One");
        test.Advance(0.2);
        var byCode = new SceneObject("created in the level");

        var load = Scenes.LoadLevel("Two");
        load.MayActivate = false;
        test.Advance(0.2);
        Assert.Equal(0.9f, load.Progress);
        Assert.Equal("One", Scenes.LevelName);
        load.MayActivate = true;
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
        Diary.Take();
        Scenes.Unload("One");
        Assert.Equal((null, ""), (Scenes.FindByTag("Spot"), Diary.Take()));
        test.Advance(0.04);
        Assert.Equal("one.disabled one.destroyed", Diary.Take());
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
