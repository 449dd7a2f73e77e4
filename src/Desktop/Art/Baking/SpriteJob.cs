namespace Marchwyn.Desktop.Art.Baking;

using Marchwyn.Engine.Rendering;

/// <param name="scale">The picture's pixels in one pixel of 1920 × 1080.</param>
internal sealed class SpriteJob(Sprite sprite, SpritePainter painter, PageGroup group, float scale) : BakeJob
{
    private BakedPicture? picture;

    public PageGroup Group => group;
    public Urgency Urgency => group == PageGroup.Interface ? Urgency.Interface : Urgency.Battlefield;

    /// <summary>It was painted for nothing: another size is wanted now, or none.</summary>
    public bool IsOutdated { get; set; }

    public override void Paint() => picture = painter.Paint(sprite, scale).In(sprite.Look, scale);

    public override void Place(AtlasPages pages)
    {
        if (!IsOutdated)
            sprite.Region = pages.Place(picture!, group, scale); // only painted jobs are placed
        // the job is remembered, its pixels are on the graphics card now
        picture = null;
    }
}
