/*
 * Tests what is drawn while sprites still wait for their texture. SlowBaker takes the place of the
 * world's baker and only notes requests, so a sprite gets its region at the moment a test calls
 * Finish. Between those calls the tests look at the number of quads or at the picture a renderer
 * chooses.
 */
namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Typography;
using Xunit;

public class MissingPictureTests
{
    /// <summary>Bakes nothing but what the test finishes.</summary>
    private sealed class SlowBaker : ITextureBaker
    {
        public AtlasRegion White { get; } = new(0, Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.One);
        /// <summary>
        /// Shows that a sprite was asked for even though a substitute is on screen.
        /// </summary>
        public List<Sprite> Requested { get; } = [];

        public void Bake(Sprite sprite) => Requested.Add(sprite);

        public void Release(Sprite sprite) { }

        public void Bake(BakedGlyph glyph) { }

        public void Finish(Sprite sprite) =>
            sprite.Region = new AtlasRegion(0, Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.One);
    }

    [Fact]
    public void A_unit_shows_any_finished_pose_until_its_own_is_there_and_throws_no_shadow_before()
    {
        using var world = TestWorld.WithGameContent();
        var baker = new SlowBaker();
        world.TextureBaker = baker;
        var sprites = world.Sprites;
        // Fifty up, fifty back and tilted by 45 degrees, the camera looks at the origin.
        new SceneObject("camera") { Position = new Vector3(0, 50, -50), LocalAngles = new Vector3(45, 0, 0) }
            .Add<Camera>()
            .Background = Color.Clear;
        var soldier = new SceneObject("soldier");
        soldier.Add<SpriteRenderer>().Sprite = sprites.Frames("soldier", "running")[3];
        var shadow = sprites.Find("battlefield/shadow")!;
        // The shadow is ready from the start, so only the missing soldier can hold it back.
        baker.Finish(shadow);
        soldier.Add<ShadowRenderer>().Sprite = shadow;
        var list = new DrawList();

        int CountQuads()
        {
            // Time must advance before each drawing, and the list is emptied so that quads of the
            // last call do not count again.
            world.Advance(0.04);
            list.Clear();
            world.Draw(list);
            return list.QuadCount;
        }

        // The tuple is evaluated from left to right, so IsPictureComplete is read after the
        // drawing it describes.
        Assert.Equal((0, false), (CountQuads(), world.IsPictureComplete));
        baker.Finish(sprites.Frames("dragon", "idle")[0]);
        // A finished frame of another unit is no substitute.
        Assert.Equal(0, CountQuads());
        baker.Finish(sprites.Frames("soldier", "idle")[0]);
        // One quad for the soldier and one for its shadow. The idle pose is enough for a complete
        // picture, though the running frame is still only requested.
        Assert.Equal((2, true), (CountQuads(), world.IsPictureComplete));
        Assert.Contains(sprites.Frames("soldier", "running")[3], baker.Requested);
    }

    [Fact]
    public void An_outlined_unit_keeps_its_frame_until_the_next_ones_outline_is_there()
    {
        using var world = TestWorld.WithGameContent();
        var baker = new SlowBaker();
        world.TextureBaker = baker;
        var view = new CameraView(new SceneObject("camera").Add<Camera>(), new Vector2(1280, 720));
        var frames = world.Sprites.Frames("nurgrim", "idle");
        var hero = new SceneObject("hero").Add<SpriteRenderer>();
        (hero.Sprite, hero.IsOutlined) = (frames[0], true);
        baker.Finish(frames[0]);
        baker.Finish(frames[0].Outline);
        Assert.Same(frames[0], hero.FindPicture(view));

        hero.Sprite = frames[1];
        // The new frame itself is ready now, but without its outline the renderer must stay with
        // the old one and request what is missing.
        baker.Finish(frames[1]);
        Assert.Same(frames[0], hero.FindPicture(view));
        Assert.Contains(frames[1].Outline, baker.Requested);
        baker.Finish(frames[1].Outline);
        Assert.Same(frames[1], hero.FindPicture(view));
    }
}
