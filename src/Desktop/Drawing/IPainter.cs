namespace Marchwyn.Desktop.Drawing;

using Marchwyn.Engine.Rendering;

/// <summary>Draws lists of quads: on the graphics card, or on the processor where there is none.</summary>
internal interface IPainter : IDisposable
{
    /// <summary>The screen's colour where nothing is drawn.</summary>
    const uint Background = 0xff40211a;

    /// <summary>The size of the screen in pixels.</summary>
    (int Width, int Height) ScreenSize { get; }

    /// <summary>Creates an empty picture to draw from.</summary>
    ITexture CreateTexture(int width, int height);

    /// <summary>Creates an empty picture to draw into.</summary>
    ITexture CreateTarget(int width, int height);

    /// <summary>Draws a list for the screen.</summary>
    /// <param name="pages">The pictures that the list's page numbers mean.</param>
    void Draw(DrawList list, IReadOnlyList<ITexture?> pages);

    /// <summary>Shows what was drawn onto the screen.</summary>
    void Present();

    /// <summary>Clears a target and draws a list into it.</summary>
    /// <param name="scale">Target pixels per pixel of the list.</param>
    void DrawInto(ITexture target, DrawList list, IReadOnlyList<ITexture?> pages, float scale);
}
