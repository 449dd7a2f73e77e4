namespace Marchwyn.Desktop.Drawing;

using Marchwyn.Engine.Rendering;

/// <summary>
/// Draws on all processors, for machines without a graphics card. It knows the few kinds of quads that the game has,
/// and so takes half the time of a driver that imitates a whole card.
/// </summary>
internal sealed class ProcessorPainter(WindowSurface surface) : IPainter
{
    private readonly TileRenderer renderer = new();
    private PixelTexture screen = new(1, 1);

    public (int Width, int Height) ScreenSize => surface.Size;

    public ITexture CreateTexture(int width, int height) => new PixelTexture(width, height);

    public ITexture CreateTarget(int width, int height) => new PixelTexture(width, height);

    public void Draw(DrawList list, IReadOnlyList<ITexture?> pages)
    {
        surface.Begin();
        if ((screen.Width, screen.Height) != surface.Size)
        {
            screen.Dispose();
            screen = new PixelTexture(surface.Size.Width, surface.Size.Height);
        }
        renderer.Draw(screen, list, pages, 1, PixelTexture.Swap(IPainter.Background), surface);
    }

    public void Present() => surface.Present();

    public void DrawInto(ITexture target, DrawList list, IReadOnlyList<ITexture?> pages, float scale) =>
        renderer.Draw((PixelTexture)target, list, pages, scale);

    public void Dispose()
    {
        renderer.Dispose();
        screen.Dispose();
    }
}
