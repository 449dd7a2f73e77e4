namespace Marchwyn.Engine.Rendering;

using Marchwyn.Engine.Typography;

/// <summary>
/// Bakes sprites and glyphs into atlas textures. The window implements it; without one, nothing is drawn.
/// </summary>
public interface ITextureBaker
{
    /// <summary>Called when a sprite is first drawn; sets its region now or in a later frame.</summary>
    void Bake(Sprite sprite);

    /// <summary>Frees the texture memory of a sprite that is no longer drawn.</summary>
    void Release(Sprite sprite);

    /// <summary>
    /// Called when a glyph is first drawn in a style and size; sets its regions now or in a later frame. Glyphs and UI
    /// sprites that share a page are drawn in one batch.
    /// </summary>
    void Bake(BakedGlyph glyph);

    /// <summary>Called when a text lacks a glyph that is still being baked, and has no other size of it to show.</summary>
    void AwaitText() { }

    /// <summary>A region with one white pixel, for solid colours.</summary>
    AtlasRegion White { get; }
}
