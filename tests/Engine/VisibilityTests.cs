namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Xunit;

public class VisibilityTests
{
    [Fact]
    public void A_renderer_that_is_asked_late_knows_whether_it_was_seen_and_reports_only_changes()
    {
        using var test = new TestWorld();
        new SceneObject("camera")
        {
            Position = new Vector3(0, 50, -50),
            LocalAngles = new Vector3(45, 0, 0),
        }.Add<Camera>();
        var near = new SceneObject("near").Add<SpriteRenderer>();
        var far = new SceneObject("far") { Position = new Vector3(200, 0, 0) }.Add<SpriteRenderer>();
        test.Advance(0.08);
        var fresh = new SceneObject("fresh").Add<SpriteRenderer>();
        string events = "";
        near.CameIntoView += () => events += "near";
        fresh.CameIntoView += () => events += "fresh";

        Assert.Equal((true, false, false), (near.IsInView, far.IsInView, fresh.IsInView));
        far.Object.Position = Vector3.Zero;
        test.Advance(0.04);
        Assert.Equal(("fresh", true), (events, far.IsInView));
    }

    [Fact]
    public void Renderers_hear_whether_a_camera_sees_them_although_nothing_is_drawn()
    {
        using var test = new TestWorld();
        var camera = new SceneObject("camera")
        {
            Position = new Vector3(0, 50, -50),
            LocalAngles = new Vector3(45, 0, 0),
        }.Add<Camera>();
        var flag = new SceneObject("flag").Add<SpriteRenderer>();
        flag.Sprite = new Sprite("flag", new Vector2(100));
        string events = "";
        flag.CameIntoView += () => throw new InvalidOperationException("on purpose");
        flag.CameIntoView += () => events += "+";
        flag.WentOutOfView += () => events += "-";

        string After(Action change)
        {
            events = "";
            change();
            test.Advance(0.08);
            return events;
        }

        Assert.Equal("+", After(() => { }));
        Assert.Equal("", After(() => flag.Color = Color.Clear));
        Assert.Equal("", After(() => flag.IsEnabled = false));
        Assert.Equal("-", After(() => flag.Object.Position = new Vector3(200, 0, 0)));
        Assert.Equal("+", After(() => camera.Object.Position += new Vector3(200, 0, 0)));
        Assert.Equal("-", After(() => flag.Object.SetActive(false)));
        Assert.Equal("+", After(() => flag.Object.SetActive(true)));
        Assert.Equal("-", After(() => camera.IsEnabled = false));
    }
}
