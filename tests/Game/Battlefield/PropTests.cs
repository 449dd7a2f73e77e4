namespace Marchwyn.Tests.Game.Battlefield;

using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Typography;
using Marchwyn.Environment;
using Marchwyn.Tests.Game.Armies;
using Marchwyn.UI;
using Xunit;

public sealed class PropTests
{
    [Fact]
    public void A_gold_mine_bursts_after_ten_seconds_and_refills_thirty_after_the_swarm_has_left()
    {
        using var arena = new TestArena();
        var army = TestArena.SpawnPlayerArmy(10, new Vector2(-10, 0));
        TestArena.EndProtection(army);
        arena.Advance(2);
        var mine = Templates.GetRequired("GoldMine").Create(new Vector3(-10, 0, 0)).GetRequired<GoldMine>();

        arena.Advance(9.5);
        Assert.True(mine.ChestFx.IsActive);
        arena.Advance(1);
        Assert.False(mine.ChestFx.IsActive);
        Assert.True(mine.CoinsFx.IsAlive);

        army.GetSwarms()[0].TeleportToPoint(new Vector3(44, 0, 0), 0, 0);
        arena.Advance(29);
        Assert.False(mine.ChestFx.IsActive);
        arena.Advance(2);
        Assert.True(mine.ChestFx.IsActive);
    }

    [Fact]
    public void Justified_text_is_spread_evenly_along_its_curve_whenever_it_changes()
    {
        using var world = new GameWorld();
        var text = world.Add<Text>();
        text.Align = TextAlign.Justified;
        var curve = text.Object.Add<BezierCurve>();
        (curve.Start, curve.Control1, curve.Control2, curve.End) = (new(0, 0), new(100, 90), new(200, 90), new(300, 0));
        text.Object.Add<SplineText>();

        foreach (string value in new[] { "Skol", "Ho" })
        {
            text.Value = value;
            for (int i = 0; i < value.Length; i++)
                Assert.True(Vector2.Distance(curve.GetPoint((i + 0.5f) / value.Length), text.Glyphs[i].Center) < 0.01f);
            Assert.True(text.Glyphs[0].Right.Y > 0 && text.Glyphs[^1].Right.Y < 0);
        }
    }
}
