/*
 * Does its off-screen drawing directly on the graphics device: pictures for sprites, and
 * screenshots of the current frame. Both go through Draw, which binds a target, runs the list
 * drawer and unbinds it again. Sprite targets are kept by name and registered as atlas pages,
 * while a screenshot's target lives only for one call.
 */
namespace Marchwyn.Desktop.Window;

using System.Numerics;
using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Microsoft.Xna.Framework.Graphics;
using SkiaSharp;

/// <summary>Renders into textures and takes screenshots.</summary>
/// <param name="shown">The draw list of the current frame.</param>
internal sealed class ScreenPictures(GraphicsDevice device, ListDrawer drawer, AtlasPages pages, DrawList shown)
    : IScreen
{
    private readonly Dictionary<string, (RenderTarget2D Target, int Page)> targets = [];

    public void DrawInto(Sprite picture, DrawList list, Vector2 size, float scale)
    {
        // A partly covered pixel needs a whole one, and an empty size still gives a valid texture
        // of 1 x 1.
        int width = Math.Max(1, (int)MathF.Ceiling(size.X * scale)),
            height = Math.Max(1, (int)MathF.Ceiling(size.Y * scale));
        var (target, page) = TargetOf(picture.Name, width, height);
        Draw(target, list, scale);
        // Dividing by the rounded size leaves out the unused edge: 20.5 pixels in a texture of 21
        // end at about 0.976.
        picture.Region = new PictureRegion(
            page,
            Vector2.Zero,
            size * scale / new Vector2(width, height),
            -picture.Pivot,
            picture.Size - picture.Pivot
        );
    }

    public void Save(string file)
    {
        var view = device.PresentationParameters;
        using var target = new RenderTarget2D(device, view.BackBufferWidth, view.BackBufferHeight);
        Draw(target, shown, 1);
        // Four bytes for each pixel, the target's default format: 1920 x 1080 needs 8,294,400.
        byte[] pixels = new byte[target.Width * target.Height * 4];
        target.GetData(pixels);
        // Opaque, so that alpha left over from drawing on a transparent ground doesn't show in the
        // file.
        var size = new SKImageInfo(target.Width, target.Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        Task.Run(() => Write(file, pixels, size));
    }

    /// <summary>
    /// Runs on a pool thread that nobody awaits, so failures to write are logged here. An existing
    /// file is overwritten.
    /// </summary>
    private static void Write(string file, byte[] pixels, SKImageInfo size)
    {
        try
        {
            using var picture = SKImage.FromPixelCopy(size, pixels);
            using var packed = picture.Encode(SKEncodedImageFormat.Png, 100);
            new FileInfo(file).Directory?.Create();
            using var output = File.Create(file);
            packed.SaveTo(output);
            Log.Info($"screenshot saved as {file}");
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"the screenshot can't be saved: {fault.Message}");
        }
    }

    private void Draw(RenderTarget2D target, DrawList list, float scale)
    {
        device.SetRenderTarget(target);
        drawer.Draw(list, Microsoft.Xna.Framework.Color.Transparent, scale);
        // Back to the window's own buffer; a target can't be read or used as a texture while it is
        // still bound.
        device.SetRenderTarget(null);
    }

    private (RenderTarget2D Target, int Page) TargetOf(string name, int width, int height)
    {
        if (targets.TryGetValue(name, out var known))
        {
            if (known.Target.Width == width && known.Target.Height == height)
                return known;
            // A page belongs to one texture, so a new size needs a new page, and the caller must
            // take its number from the result.
            pages.Remove(known.Page);
        }
        var target = new RenderTarget2D(device, width, height);
        return targets[name] = (target, pages.Add(target));
    }
}
