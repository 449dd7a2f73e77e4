namespace Marchwyn.Tests.Game.Armies;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Physics;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI;
using Marchwyn.SwarmLogic;
using Xunit;

public sealed class TapTests : IDisposable
{
    private static readonly Vector2 Home = new(-20, -20);
    private static readonly Vector3 Far = new(20, 0, 10);

    private readonly TestArena arena = new();
    private int orders;

    public TapTests()
    {
        TestArena.SpawnPlayerArmy(10, Home);
        arena.SpawnBotArmy(10, new Vector2(10, -20));
        var coin = new SceneObject("Coin") { Layer = Layer.Named("Items"), Position = new Vector3(-5, 0, 0) };
        coin.Add<CircleContact>().Radius = 2;
        arena.Advance(3);
        SwarmGroupController.OnNewSwarmGroupMoveOrder += (_, _) => orders++;
        InputController.Instance.AllowInput(true);
    }

    private static InputController Taps => InputController.Instance;

    public void Dispose() => arena.Dispose();

    [Theory]
    [InlineData(-40, -10, "MoveMark")]
    [InlineData(-5, 0, "GatherMark")] // a coin
    [InlineData(-20, -20, "GatherMark")] // the own army
    [InlineData(10, -20, "MoveMark")] // another one
    [InlineData(-170, -20, "MoveMark")] // the sea: as far as the shore
    public void A_tap_sends_the_army_to_the_point_under_the_finger(float x, float z, string mark)
    {
        CameraController.Instance.IsEnabled = false;
        Tap(new Vector3(x, 0, z));

        var shown = new[] { Taps.TapEffectFX!, Taps.TapCenterEffectFX! }.SingleOrDefault(static mark => mark.IsActive);
        Assert.Equal(mark, shown?.Name ?? "");
        if (shown is not null)
            Assert.True(
                Vector3.Distance(new Vector3(x, 1, z), shown.Position) < 0.1f,
                $"the mark is at {shown.Position}"
            );
        Assert.Equal(mark == "MoveMark" ? 1 : 0, orders);
    }

    [Fact]
    public void Taps_in_a_hurry_count_once_and_wait_after_a_skill()
    {
        Tap(Far);
        Tap(Far);
        Assert.Equal(1, orders);
        arena.Advance(0.2);
        Tap(Far);
        Assert.Equal(2, orders);

        Taps.ActionFreezeCoolDownIsActive = true;
        arena.Advance(0.2);
        Tap(Far);
        Assert.Equal(2, orders);
        arena.Advance(0.1);
        Assert.False(Taps.ActionFreezeCoolDownIsActive);
        Tap(Far);
        Assert.Equal(3, orders);
    }

    [Fact]
    public void What_the_interface_covers_is_not_tapped()
    {
        var panel = new SceneObject("Panel", new SceneObject("Interface").Add<Canvas>().Object);
        panel.Add<Image>().Rect.Size = new Vector2(500, 500);

        // the camera looks down
        Tap(Camera.Main!.ScreenToRay(World.Current.Input.ScreenSize / 2).IntersectGround()!.Value);

        Assert.Equal(0, orders);
    }

    private void Tap(Vector3 point)
    {
        var screenPoint = Camera.Main!.ToScreen(point); // the start scene has one
        World.Current.Input.PressPointer(screenPoint);
        World.Current.Input.ReleasePointer(screenPoint);
        arena.Advance(0.08);
    }
}
