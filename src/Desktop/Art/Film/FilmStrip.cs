/*
 * Plays one effect of the effects scene in a world without a window and saves sixteen moments of
 * it as a grid in one PNG. Run builds the world and writes the file, while Record loads the scene,
 * aims the camera and steps time, and Copy puts each rendered frame into its cell. The baker is
 * set before anything is drawn, because the canvas looks up each batch's page in that baker's
 * list.
 */
namespace Marchwyn.Desktop.Art.Film;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Playground;
using SkiaSharp;

/// <summary>
/// Renders sixteen frames of an effect, on the ground and among soldiers, as a preview:
/// <c>dotnet run --project src/Desktop -- film NAME out.png [seconds] [size]</c>.
/// </summary>
public static class FilmStrip
{
    private const int Columns = 4;
    private const int Rows = 4;

    /// <summary>The size of one frame, at the scale of a 1280 × 720 screen.</summary>
    private const int Width = 360;
    private const int Height = 270;
    private const float ScreenHeight = 720;

    public static void Run(string content, string name, string file, float seconds, float size)
    {
        using var world = new World(
            new WorldSettings
            {
                ContentFolder = content,
                GameAssemblies = [typeof(GameController).Assembly],
                Seed = 1,
            }.WithPlayground()
        );
        using var sheet = Record(world, content, name, seconds, size);
        // Opened only after recording has succeeded, so that an unknown effect name doesn't
        // truncate an existing image.
        using var output = File.Create(file);
        sheet.Encode(output, SKEncodedImageFormat.Png, 100);
    }

    private static SKBitmap Record(World world, string content, string name, float seconds, float size)
    {
        using var cache = new ImageCache(Path.Combine(Path.GetTempPath(), "marchwyn-film"));
        var baker = new SoftwareBaker(
            new SpriteRasterizer(world.Sprites, content, cache, new ImageCacheKeys()),
            ScreenHeight / 1080 * size
        );
        world.TextureBaker = baker;
        world.Input.Resize(new Vector2(Width, Height));
        world.Scenes.LoadNow("effects", isLevel: true);
        world.Advance(0.1);
        var stand =
            EffectGallery.Instance?.Find(name)
            ?? throw new ContentException(
                $"src/Playground/content/scenes/effects.xml: there is no stand with the effect '{name}'"
            );
        var camera = Camera.Main!; // the scene has one
        camera.Object.GetRequired<ArenaTour>().IsEnabled = false;
        // A frame has 270 of the screen's 720 rows, so at size 1 the camera's size shrinks to
        // 0.375 of its value. Size 2 halves that again, and the baker's scale doubles to match.
        camera.Size *= Height / ScreenHeight / size;
        camera.Object.Position = stand.Object.Position + new Vector3(0, 100, -96);

        var sheet = new SKBitmap(Width * Columns, Height * Rows);
        var (list, canvas) = (new DrawList(), new SoftwareCanvas(Width, Height));
        stand.Play();
        for (int i = 0; i < Columns * Rows; i++)
        {
            // Time moves before each picture: with 2 seconds, the frames show 0.125 to 2 seconds
            // after Play, not the start itself.
            world.Advance(seconds / (Columns * Rows), 1 / 60.0);
            list.Clear();
            world.Draw(list);
            canvas.Draw(list, baker.Pages);
            // Frame 6 goes to column 2 of row 1, at left 720 and top 270.
            Copy(canvas, sheet, i % Columns * Width, i / Columns * Height);
        }
        return sheet;
    }

    private static void Copy(SoftwareCanvas canvas, SKBitmap sheet, int left, int top)
    {
        // Skipping the last two rows and columns keeps a gap between neighbouring frames.
        for (int y = 0; y < canvas.Height - 2; y++)
        for (int x = 0; x < canvas.Width - 2; x++)
        {
            // Blending can push a channel above 1, which would no longer fit a byte after scaling.
            var pixel = Vector4.Clamp(canvas.Pixels[y * canvas.Width + x], Vector4.Zero, Vector4.One) * 255;
            sheet.SetPixel(left + x, top + y, new SKColor((byte)pixel.X, (byte)pixel.Y, (byte)pixel.Z));
        }
    }
}
