namespace Marchwyn.Desktop.Art.Baking;

using Marchwyn.Engine.Rendering;

/// <param name="scale">Image pixels per reference pixel.</param>
internal sealed class SpriteJob(Sprite sprite, SpritePainter painter, PageGroup group, float scale) : BakeJob
{
    private BakedPicture? picture;

    public PageGroup Group => group;
    public Urgency Urgency => group == PageGroup.Interface ? Urgency.Interface : Urgency.Battlefield;

    /// <summary>The result is no longer needed: the sprite was released, or the resolution changed.</summary>
    public bool IsOutdated { get; set; }

    public override void Paint() => picture = painter.Paint(sprite, scale).In(sprite.Look, scale);

    public override void Place(AtlasPages pages)
    {
        if (!IsOutdated)
            sprite.Region = pages.Place(picture!, group, scale); // only rasterised jobs are uploaded
        // the job stays referenced, so release its pixels after the upload
        picture = null;
    }
}
