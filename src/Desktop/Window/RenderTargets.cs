/*
 * Draws a draw list into an off-screen texture, either to give a sprite its picture or to write
 * the current frame to a file. DrawInto keeps one target for each sprite name and registers it as
 * an atlas page, which the sprite's region then refers to. SaveScreenshot uses a target of its
 * own, and leaves the encoding to a background task.
 */
namespace Marchwyn.Desktop.Window;

using System.Numerics;
using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Desktop.Drawing;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using SkiaSharp;

/// <summary>Renders into textures and takes screenshots.</summary>
/// <param name="screenList">The draw list of the current frame.</param>
internal sealed class RenderTargets(IPainter painter, AtlasPages pages, DrawList screenList) : IScreen
{
    private readonly Dictionary<string, (ITexture Target, int Page)> targets = [];

    public void DrawInto(Sprite sprite, DrawList list, Vector2 size, float scale)
    {
        // Rounded up to whole pixels, at least one: 10.2 units at scale 1.5 are 15.3, which takes
        // 16.
        int width = Math.Max(1, (int)MathF.Ceiling(size.X * scale)),
            height = Math.Max(1, (int)MathF.Ceiling(size.Y * scale));
        var (target, page) = GetTarget(sprite.Name, width, height);
        painter.DrawInto(target, list, pages.Textures, scale);
        // Only the drawn share of the texture is shown, 15.3 / 16 in that example, so the rounding
        // doesn't stretch the picture. The last two values are its corners, measured from the
        // pivot.
        sprite.Region = new AtlasRegion(
            page,
            Vector2.Zero,
            size * scale / new Vector2(width, height),
            -sprite.Pivot,
            sprite.Size - sprite.Pivot
        );
    }

    public void SaveScreenshot(string file)
    {
        using var target = painter.CreateTarget(painter.ScreenSize.Width, painter.ScreenSize.Height);
        painter.DrawInto(target, screenList, pages.Textures, 1);
        // Copied here because the target is disposed on return, while the task may still be
        // running.
        byte[] pixels = target.GetPixels();
        var size = new SKImageInfo(target.Width, target.Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        Task.Run(() => Write(file, pixels, size));
    }

    private static void Write(string file, byte[] pixels, SKImageInfo size)
    {
        try
        {
            using var image = SKImage.FromPixelCopy(size, pixels);
            using var encoded = image.Encode(SKEncodedImageFormat.Png, 100);
            new FileInfo(file).Directory?.Create();
            using var output = File.Create(file);
            encoded.SaveTo(output);
            Log.Info($"screenshot saved as {file}");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"the screenshot can't be saved: {exception.Message}");
        }
    }

    /// <summary>
    /// Reuses the target while its size stays the same; otherwise the old page is removed before a
    /// new one takes over the name.
    /// </summary>
    private (ITexture Target, int Page) GetTarget(string name, int width, int height)
    {
        if (targets.TryGetValue(name, out var cached))
        {
            if (cached.Target.Width == width && cached.Target.Height == height)
                return cached;
            pages.Remove(cached.Page);
        }
        var target = painter.CreateTarget(width, height);
        return targets[name] = (target, pages.Add(target));
    }
}
