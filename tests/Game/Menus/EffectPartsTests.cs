/*
 * Checks three visual components by the values they leave behind: the tints of particles, the
 * whiteness of an image and the places of glyphs. Each test builds its objects in a GameWorld of
 * its own, and only the blend needs game time to pass.
 */
namespace Marchwyn.Tests.Game.Menus;

using System.Numerics;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Particles;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Typography;
using Marchwyn.Engine.UI;
using Marchwyn.Modes;
using Marchwyn.UI;
using Xunit;

public class EffectPartsTests
{
    [Fact]
    public void Chests_and_cards_glow_in_their_own_colours()
    {
        using var game = new GameWorld();
        var sceneObject = new SceneObject("Prize");
        var glow = new SceneObject("Glow", sceneObject).Add<ParticleSystem>();
        var sparks = new SceneObject("Sparks", sceneObject).Add<ParticleSystem>();

        var chest = sceneObject.Add<SetColorOfChestFx>();
        chest.SetFXColor(Chest.ChestType.Tutorial);
        chest.SetFXColor(Chest.ChestType.None);
        // Read only after the second call, so these are the tints that None leaves after Tutorial.
        Assert.Equal((chest.WoodColor, Color.White), (glow.Tint, sparks.Tint));

        var card = sceneObject.Add<SetFXColorByStars>();
        card.SilverColor = Color.Hex("#b9c9de");
        card.SetFXColor(2);
        Assert.Equal((card.SilverColor.WithAlpha(0.5f), card.SilverColor), (glow.Tint, sparks.Tint));
        card.SetFXColor(5);
        Assert.Equal(card.SilverColor, sparks.Tint);
    }

    [Fact]
    public void A_picture_blends_over_waits_and_blends_back()
    {
        using var game = new GameWorld();
        var sceneObject = new SceneObject("Picture", new SceneObject("Canvas").Add<Canvas>().Object, active: false);
        var picture = sceneObject.Add<Image>();
        var blend = sceneObject.Add<BlendShaderProperty>();
        (blend.Duration, blend.StartDelay, blend.BlendBack, blend.BlendBackDelay) = (2, 1, true, 1.5f);

        // The object was created inactive so that the blend starts with its timings already set.
        sceneObject.SetActive(true);
        var seen = new List<float>();
        for (int i = 0; i < 5; i++)
        {
            // The samples fall at 0.9, 2.9, 4.9, 6.9 and 8.9 s. The shorter first step puts the
            // first one inside the delay of one second; the fourth catches the picture on its way
            // back.
            game.Advance(i == 0 ? 0.9 : 2);
            seen.Add(MathF.Round(picture.White, 1));
        }

        Assert.Equal([0, 1, 1, 0.6f, 0], seen);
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

        // The second word is shorter, so places kept from the first would be wrong.
        foreach (string value in new[] { "Skol", "Ho" })
        {
            text.Value = value;
            // Each glyph sits in the middle of its equal share of the curve: "Skol" at 1/8, 3/8,
            // 5/8 and 7/8, "Ho" at 1/4 and 3/4.
            for (int i = 0; i < value.Length; i++)
                Assert.True(Vector2.Distance(curve.GetPoint((i + 0.5f) / value.Length), text.Glyphs[i].Center) < 0.01f);
            // The curve rises and then falls, so the first glyph must be tilted upwards and the
            // last one downwards.
            Assert.True(text.Glyphs[0].Right.Y > 0 && text.Glyphs[^1].Right.Y < 0);
        }
    }
}
