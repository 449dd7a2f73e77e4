namespace Marchwyn.Engine.Rendering;

using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;

/// <summary>
/// An image's name, size, pivot and borders, in pixels at 1920 × 1080. The texture baker sets its atlas region.
/// </summary>
public sealed class Sprite(string name, Vector2 size, Vector2? pivot = null, Vector4 border = default) : IMayBeMissing
{
    /// <summary>Sprites aren't rebaked above this size: only glows and skies are stretched that far.</summary>
    private const float LargestRedrawn = 700;

    private Dictionary<string, Sprite?>? variants;
    private Dictionary<int, Sprite>? sizes;
    private Sprite? grey;
    private Sprite? white;
    private Sprite? blurred;
    private bool isWanted;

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

    /// <summary>What lies between the borders is repeated, not stretched.</summary>
    public bool IsTiled { get; init; }

    /// <summary>The size without its margins.</summary>
    public Vector2 BodySize => size - new Vector2(Margin.X + Margin.Z, Margin.Y + Margin.W);

    /// <summary>The vector file of a tile; null for sprites whose file follows from their name.</summary>
    public string? File { get; init; }

    /// <summary>The PNG or JPEG data of an external image.</summary>
    public byte[]? Photo { get; init; }

    /// <summary>A tile's offset within its file.</summary>
    public Vector2 Corner { get; init; }

    /// <summary>The scale at which it is baked, relative to its file.</summary>
    public float Zoom { get; private init; } = 1;

    /// <summary>The filter applied after rasterising.</summary>
    public SpriteLook Look { get; private init; }

    /// <summary>The greyscale variant, for locked or disabled items.</summary>
    public Sprite Grey => grey ??= In(SpriteLook.Grey);

    /// <summary>The white silhouette, for flashes.</summary>
    public Sprite White => white ??= In(SpriteLook.White);

    /// <summary>The blurred variant, for backgrounds.</summary>
    public Sprite Blurred => blurred ??= In(SpriteLook.Blurred);

    /// <summary>Referenced by content, but there is no such file.</summary>
    public bool IsMissing { get; init; }

    /// <summary>A camera renders into it each frame, so it isn't baked.</summary>
    public bool IsLive { get; init; }

    /// <summary>
    /// First requested by a world camera, not by the UI; it shares atlas pages with units and scenery.
    /// </summary>
    public bool IsOnBattlefield { get; private set; }

    /// <summary>The atlas region; empty until baked.</summary>
    public PictureRegion Region { get; set; }

    /// <summary>Requests baking, once.</summary>
    internal void Want(IPictureHost? host, bool onBattlefield = false)
    {
        if (isWanted || IsLive || host is null)
            return;
        isWanted = true;
        IsOnBattlefield = onBattlefield;
        host.Bake(this);
    }

    /// <summary>Frees the baked texture, for sprites too large to keep after their level is unloaded.</summary>
    internal void Drop(IPictureHost? host)
    {
        if (!isWanted || host is null)
            return;
        host.Drop(this);
        Region = default;
        isWanted = false;
    }

    /// <summary>A variant baked for the displayed size, in quarter-octave steps, so that it stays sharp.</summary>
    internal Sprite For(Vector2 shown)
    {
        if (border != default || IsTiled || File is not null || shown.X <= 0 || shown.Y <= 0)
            return this;
        var ratio = shown / BodySize;
        int step = (int)MathF.Round(MathF.Log2(Math.Max(ratio.X, ratio.Y)) * 4);
        float zoom = MathF.Pow(2, step / 4f);
        if (step == 0 || (step > 0 && Math.Max(size.X, size.Y) * zoom > LargestRedrawn))
            return this;
        sizes ??= [];
        if (!sizes.TryGetValue(step, out var found))
            sizes[step] = found = new Sprite(name, size * zoom, Pivot * zoom)
            {
                Margin = Margin * zoom,
                Zoom = zoom,
                Look = Look,
                Photo = Photo,
                IsMissing = IsMissing,
            };
        return found;
    }

    /// <summary>The sprite with this name suffix, such as "-pressed"; null if there is none.</summary>
    public Sprite? Variant(string ending)
    {
        variants ??= [];
        if (!variants.TryGetValue(ending, out var found))
            variants[ending] = found = World.Current.Sprites.FindIfDrawn(name + ending);
        return found;
    }

    public override string ToString() => name;

    private Sprite In(SpriteLook look) =>
        new(name, size, Pivot, border)
        {
            Margin = Margin,
            IsTiled = IsTiled,
            File = File,
            Corner = Corner,
            Zoom = Zoom,
            Look = look,
            Photo = Photo,
            IsMissing = IsMissing,
        };
}

/// <summary>A filter applied to a sprite after rasterising.</summary>
public enum SpriteLook
{
    AsDrawn,
    Grey,
    White,
    Blurred,
}
