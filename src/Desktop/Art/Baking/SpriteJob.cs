namespace Marchwyn.Desktop;

using Marchwyn.Engine;

internal sealed class SpriteJob(Sprite sprite, SpritePainter painter) : BakeJob
{
    private BakedPicture picture;
    private float paintedScale;

    public override void Paint(float scale)
    {
        paintedScale = scale;
        picture = painter.Paint(sprite, scale).In(sprite.Look);
    }

    public override void Place(AtlasPages pages) =>
        sprite.Region = pages.Place(picture, AtlasPages.GroupOf(sprite), paintedScale);
}
