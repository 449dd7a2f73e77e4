namespace Marchwyn.Engine.Rendering;

using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;

/// <summary>
/// A picture as the game knows it: name, size, pivot and borders, all in pixels at 1920 × 1080. Whoever bakes
/// it fills in where on which atlas page it stands.
/// </summary>
public sealed class Sprite(string name, Vector2 size, Vector2? pivot = null, Vector4 border = default) : IMayBeMissing
{
    /// <summary>Larger than this nothing is painted anew: what is stretched so far is a glow or a sky.</summary>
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

    /// <summary>Left, top, right, bottom: the parts that keep their size when the picture is stretched.</summary>
    public Vector4 Border => border;

    /// <summary>Left, top, right, bottom: shadows and glows that reach beyond the widget that shows the picture.</summary>
    public Vector4 Margin { get; init; }

    /// <summary>What lies between the borders is repeated, not stretched.</summary>
    public bool IsTiled { get; init; }

    /// <summary>The size without its margins.</summary>
    public Vector2 BodySize => size - new Vector2(Margin.X + Margin.Z, Margin.Y + Margin.W);

    /// <summary>Its vector file, when that isn't the one of its name: a tile's.</summary>
    public string? File { get; init; }

    /// <summary>The picture itself, when it is no drawing of the game's.</summary>
    public byte[]? Photo { get; init; }

    /// <summary>Where in its file the picture begins; not at the corner for the tiles of a large one.</summary>
    public Vector2 Corner { get; init; }

    /// <summary>How much larger than in its file it is painted.</summary>
    public float Zoom { get; private init; } = 1;

    /// <summary>What is done to the picture after it has been painted.</summary>
    public SpriteLook Look { get; private init; }

    /// <summary>The same picture without colours, for what is locked or switched off.</summary>
    public Sprite Grey => grey ??= In(SpriteLook.Grey);

    /// <summary>Its shape in plain white, for flashes.</summary>
    public Sprite White => white ??= In(SpriteLook.White);

    /// <summary>Out of focus, for what lies far behind.</summary>
    public Sprite Blurred => blurred ??= In(SpriteLook.Blurred);

    /// <summary>Content names it, but nobody has drawn it.</summary>
    public bool IsMissing { get; init; }

    /// <summary>A camera draws it anew each frame, so there is nothing to bake.</summary>
    public bool IsLive { get; init; }

    /// <summary>First asked for by a camera and not by the interface: it will be drawn among units and trees.</summary>
    public bool IsOnBattlefield { get; private set; }

    /// <summary>Where the baked picture stands; empty until it is baked.</summary>
    public PictureRegion Region { get; set; }

    /// <summary>Has the picture baked, if that wasn't asked for before.</summary>
    internal void Want(IPictureHost? host, bool onBattlefield = false)
    {
        if (isWanted || IsLive || host is null)
            return;
        isWanted = true;
        IsOnBattlefield = onBattlefield;
        host.Bake(this);
    }

    /// <summary>Gives up the baked picture, for one so large that it can't stay when its screen or level goes.</summary>
    internal void Drop(IPictureHost? host)
    {
        if (!isWanted || host is null)
            return;
        host.Drop(this);
        Region = default;
        isWanted = false;
    }

    /// <summary>The same picture painted for the size in which it is shown, in steps of a fifth, so that it stays sharp.</summary>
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

    /// <summary>The sprite whose name has this ending more, such as "-pressed"; null when nobody drew one.</summary>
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

/// <summary>How a picture is treated once it is painted.</summary>
public enum SpriteLook
{
    AsDrawn,
    Grey,
    White,
    Blurred,
}
