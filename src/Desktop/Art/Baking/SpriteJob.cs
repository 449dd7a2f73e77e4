namespace Marchwyn.Desktop.Art.Baking;

using Marchwyn.Engine.Rendering;

/// <param name="scale">Image pixels per reference pixel.</param>
internal sealed class SpriteJob(Sprite sprite, SpriteRasterizer rasterizer, PageGroup group, float scale) : BakeJob
{
    private BakedImage? image;
    private SpriteMesh? mesh;
    private bool isOpaque;

    public PageGroup Group => group;
    public BakePriority Priority =>
        group == PageGroup.Interface ? BakePriority.Interface
        : sprite.IsFirstPose ? BakePriority.Unit
        : BakePriority.World;

    /// <summary>The result is no longer needed: the sprite was released, or the resolution changed.</summary>
    public bool IsOutdated { get; set; }

    public override void Rasterize()
    {
        image = rasterizer.Rasterize(sprite, scale).WithFilter(sprite.Filter, scale);
        mesh = group == PageGroup.World ? SpriteMeshBuilder.Build(image) : null;
        isOpaque = group == PageGroup.Ground && image.IsOpaque();
    }

    public override void Upload(AtlasPages pages)
    {
        if (!IsOutdated && image is not null)
            sprite.Region =
                group == PageGroup.Ground
                    ? pages.AddTile(image, isOpaque, scale)
                    : pages.Pack(image, group, scale) with
                    {
                        Mesh = mesh,
                    };
        // the job stays referenced, so release its pixels after the upload
        image = null;
    }
}
