namespace Marchwyn.Desktop.Art.Film;

using System.Numerics;
using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Typography;

/// <summary>Bakes each sprite synchronously onto its own page, for rendering without a GPU.</summary>
internal sealed class PaperHost(SpritePainter painter, float scale) : IPictureHost
{
    private readonly List<BakedPicture> pages = [new(1, 1, [255, 255, 255, 255], default)];

    public IReadOnlyList<BakedPicture> Pages => pages;

    public PictureRegion White { get; } = new(0, Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.One);

    public void Bake(Sprite sprite)
    {
        var picture = painter.Paint(sprite, scale).In(sprite.Look, scale);
        var to = picture.Corner + new Vector2(picture.Width, picture.Height);
        sprite.Region = new PictureRegion(pages.Count, Vector2.Zero, Vector2.One, picture.Corner / scale, to / scale);
        pages.Add(picture);
    }

    public void Drop(Sprite sprite)
    {
        // nothing to free: the process is short-lived
    }

    public void Bake(LetterPicture letter)
    {
        // film strips don't show text
    }
}
