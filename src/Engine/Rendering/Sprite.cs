namespace Marchwyn.Engine.Rendering;

using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;

/// <summary>
/// An image's name, size, pivot and borders, in pixels at 1920 × 1080. The texture baker sets its atlas region.
/// </summary>
public sealed class Sprite(string name, Vector2 size, Vector2? pivot = null, Vector4 border = default) : IOptionalAsset
{
    /// <summary>Sprites aren't rebaked above this size: only glows and skies are stretched that far.</summary>
    private const float MaxRebakeSize = 720;

    private Dictionary<string, Sprite?>? variants;
    private Dictionary<int, Sprite>? sizes;
    private Sprite? grey;
    private Sprite? white;
    private Sprite? outline;
    private AtlasRegion region;
    private bool isRequested;

    /// <summary>"ATLAS/NAME".</summary>
    public string Name => name;

    public Vector2 Size => size;

    /// <summary>From the upper left corner, y down.</summary>
    public Vector2 Pivot { get; } = pivot ?? size / 2;

    /// <summary>
    /// Left, top, right, bottom: the nine-slice borders, which keep their size when the sprite is stretched.
    /// </summary>
    public Vector4 Border => border;

    /// <summary>Left, top, right, bottom: how far shadows and glows extend beyond the widget's rectangle.</summary>
    public Vector4 Margin { get; init; }

    /// <summary>The centre is repeated, not stretched.</summary>
    public bool IsTiled { get; init; }

    /// <summary>The size without its margins.</summary>
    public Vector2 BodySize => size - new Vector2(Margin.X + Margin.Z, Margin.Y + Margin.W);

    /// <summary>The vector file of a tile; null for sprites whose file follows from their name.</summary>
    public string? File { get; init; }

    /// <summary>The PNG or JPEG data of an external image.</summary>
    public byte[]? EncodedBytes { get; init; }

    /// <summary>A tile's offset within its file.</summary>
    public Vector2 SourceOffset { get; init; }

    /// <summary>The scale at which it is baked, relative to its file.</summary>
    public float Zoom { get; private init; } = 1;

    /// <summary>The filter applied after rasterising.</summary>
    public SpriteFilter Filter { get; private init; }

    /// <summary>The greyscale variant, for locked or disabled items.</summary>
    public Sprite Grey => grey ??= WithFilter(SpriteFilter.Grey);

    /// <summary>The white silhouette, for flashes.</summary>
    public Sprite White => white ??= WithFilter(SpriteFilter.White);

    /// <summary>A white silhouette that shows around the sprite when it is drawn behind it.</summary>
    public Sprite Outline => outline ??= WithFilter(SpriteFilter.Outline);

    /// <summary>Referenced by content, but there is no such file.</summary>
    public bool IsMissing { get; init; }

    /// <summary>A camera renders into it each frame, so it isn't baked.</summary>
    public bool IsRenderTarget { get; init; }

    /// <summary>
    /// First requested by a world camera, not by the UI; it shares atlas pages with units and scenery.
    /// </summary>
    public bool IsInWorld { get; private set; }

    /// <summary>Requested before any other frame of its unit, which is invisible until then.</summary>
    public bool IsFirstPose { get; private set; }

    /// <summary>The atlas region; empty until baked.</summary>
    public AtlasRegion Region
    {
        get => region;
        set
        {
            region = value;
            if (region.IsBaked)
                Poses?.Finished ??= this;
        }
    }

    /// <summary>The unit's other frames; null for anything but a unit's frame.</summary>
    internal PoseSet? Poses { get; init; }

    /// <summary>
    /// Requests its picture for the world before anything draws it; true once that is there, or without a window.
    /// </summary>
    public bool Prepare(World world)
    {
        RequestBake(world.TextureBaker, isInWorld: true);
        return world.TextureBaker is null || region.IsBaked;
    }

    /// <summary>Requests baking, once.</summary>
    internal void RequestBake(ITextureBaker? baker, bool isInWorld = false)
    {
        if (isRequested || IsRenderTarget || baker is null)
            return;
        isRequested = true;
        IsInWorld = isInWorld;
        if (Poses is { IsRequested: false })
            IsFirstPose = Poses.IsRequested = true;
        baker.Bake(this);
    }

    /// <summary>Frees the baked texture, for sprites too large to keep after their level is unloaded.</summary>
    internal void Release(ITextureBaker? baker)
    {
        if (!isRequested || baker is null)
            return;
        baker.Release(this);
        Region = default;
        isRequested = false;
    }

    /// <summary>A variant baked for the displayed size, in quarter-octave steps, so that it stays sharp.</summary>
    internal Sprite ForSize(Vector2 displaySize)
    {
        if (border != default || IsTiled || File is not null || displaySize.X <= 0 || displaySize.Y <= 0)
            return this;
        var ratio = displaySize / BodySize;
        int step = (int)MathF.Round(MathF.Log2(Math.Max(ratio.X, ratio.Y)) * 4);
        float zoom = MathF.Pow(2, step / 4f);
        if (step == 0 || (step > 0 && Math.Max(size.X, size.Y) * zoom > MaxRebakeSize))
            return this;
        sizes ??= [];
        if (!sizes.TryGetValue(step, out var found))
            sizes[step] = found = new Sprite(name, size * zoom, Pivot * zoom)
            {
                Margin = Margin * zoom,
                Zoom = zoom,
                Filter = Filter,
                EncodedBytes = EncodedBytes,
                IsMissing = IsMissing,
            };
        return found;
    }

    /// <summary>The sprite with this name suffix, such as "-pressed"; null if there is none.</summary>
    public Sprite? Variant(string suffix)
    {
        variants ??= [];
        if (!variants.TryGetValue(suffix, out var found))
            variants[suffix] = found = World.Current.Sprites.FindOptional(name + suffix);
        return found;
    }

    public override string ToString() => name;

    private Sprite WithFilter(SpriteFilter filter) =>
        new(name, size, Pivot, border)
        {
            Margin = Margin,
            IsTiled = IsTiled,
            File = File,
            SourceOffset = SourceOffset,
            Zoom = Zoom,
            Filter = filter,
            EncodedBytes = EncodedBytes,
            IsMissing = IsMissing,
        };
}

/// <summary>A filter applied to a sprite after rasterising.</summary>
public enum SpriteFilter
{
    None,
    Grey,
    White,
    Outline,
}
