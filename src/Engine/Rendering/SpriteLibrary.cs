namespace Marchwyn.Engine.Rendering;

using System.Numerics;
using System.Xml;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;

/// <summary>
/// All sprites by name. Sizes and pivots are read from the files themselves, so they are known without a window.
/// </summary>
public sealed partial class SpriteLibrary
{
    private readonly Dictionary<string, Sprite?> sprites = [];
    private readonly Dictionary<string, string> files = [];
    private readonly string? folder;

    internal SpriteLibrary(string? contentFolder)
    {
        ContentValues.Register(
            typeof(Sprite),
            name => Find(name) ?? new Sprite(name, new Vector2(100)) { IsMissing = true },
            "the name of a sprite"
        );
        folder = contentFolder is null ? null : Path.Combine(contentFolder, "sprites");
        if (folder is null || !Directory.Exists(folder))
            return;
        foreach (
            string file in Directory
                .EnumerateFiles(folder, "*.svg", SearchOption.AllDirectories)
                .Order(StringComparer.Ordinal)
        )
        {
            string name = Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/');
            files[name] = file;
            files.TryAdd(Path.GetFileName(name), file);
        }
    }

    /// <summary>Names of all sprites that have a file, with their atlas.</summary>
    public IEnumerable<string> FileNames => files.Keys.Where(static name => name.Contains('/'));

    /// <summary>A sprite's vector file; null for generated sprites.</summary>
    public string? GetFile(Sprite sprite) => sprite.File ?? files.GetValueOrDefault(sprite.Name);

    /// <summary>A sprite by "ATLAS/NAME" or by name alone. A missing one gives null and is logged once.</summary>
    public Sprite? Find(string name)
    {
        if (sprites.TryGetValue(name, out var sprite))
            return sprite;
        if (files.TryGetValue(name, out string? file))
        {
            // files come from the folder
            string fullName = Path.ChangeExtension(Path.GetRelativePath(folder!, file), null).Replace('\\', '/');
            sprites[name] = null; // stops a data-like cycle
            sprite = name == fullName ? Read(fullName, file) : Find(fullName);
        }
        else if (
            name.Split('/') is [var unit, _, _]
            && FindUnit(unit) is not null
            && sprites.TryGetValue(name, out sprite)
        )
            return sprite;
        else
            Log.WarnOnce($"there is no sprite '{name}'");
        return sprites[name] = sprite;
    }

    /// <summary>Like <see cref="Find"/>, but a missing sprite is not logged.</summary>
    public Sprite? FindOptional(string name) => files.ContainsKey(name) ? Find(name) : null;

    /// <summary>
    /// Splits an image that is too large for one texture into tiles, row by row. The path is relative to the content
    /// folder; a missing file gives no tiles and is logged once.
    /// </summary>
    public IReadOnlyList<Sprite> CreateTiles(string file, int tileSize)
    {
        string path = Path.Combine(folder ?? "", "..", file);
        if (!File.Exists(path))
        {
            Log.WarnOnce($"there is no image '{file}'");
            return [];
        }
        if (Read(file, path) is not { } whole)
            return [];
        var tiles = new List<Sprite>();
        for (int y = 0; y < whole.Size.Y; y += tileSize)
        for (int x = 0; x < whole.Size.X; x += tileSize)
        {
            var corner = new Vector2(x, y);
            tiles.Add(
                new Sprite(
                    $"{file}#{tiles.Count}",
                    Vector2.Min(new Vector2(tileSize), whole.Size - corner),
                    whole.Pivot - corner
                )
                {
                    File = path,
                    SourceOffset = corner,
                }
            );
        }
        return tiles;
    }

    /// <summary>Registers a sprite that has no file, such as a unit's frame or a render target.</summary>
    public void Add(Sprite sprite) => sprites[sprite.Name] = sprite;

    private Sprite? Read(string name, string file)
    {
        try
        {
            using var reader = XmlReader.Create(
                file,
                new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore, XmlResolver = null }
            );
            reader.MoveToContent();
            if (reader.GetAttribute("data-like") is { } other)
                return IsVariant(reader) ? ReadBase(name, file, other) : Find(other);
            return new Sprite(
                name,
                ReadSize(reader),
                ReadAttribute<Vector2>(reader, "data-pivot"),
                ReadAttribute<Vector4>(reader, "data-border") ?? default
            )
            {
                Margin = ReadAttribute<Vector4>(reader, "data-margin") ?? default,
                IsTiled = reader.GetAttribute("data-tiled") == "true",
            };
        }
        catch (Exception exception) when (exception is XmlException or IOException or ContentException)
        {
            Log.WarnOnce($"sprite '{name}' can't be read: {exception.Message}");
            return null;
        }
    }

    /// <summary>Otherwise "data-like" only gives the other sprite a second name.</summary>
    private static bool IsVariant(XmlReader root) =>
        (root.GetAttribute("data-colours") ?? root.GetAttribute("data-show") ?? root.GetAttribute("data-hide"))
            is not null;

    /// <summary>A variant has the measures of its base, which lies in the same folder and is no variant itself.</summary>
    private Sprite? ReadBase(string name, string file, string baseName) =>
        Read(name, Path.Combine(Path.GetDirectoryName(file) ?? "", baseName + ".svg"));

    private static Vector2 ReadSize(XmlReader root)
    {
        if (ReadAttribute<Vector4>(root, "viewBox") is { } box)
            return new Vector2(box.Z, box.W);
        return ReadAttribute<float>(root, "width") is { } width && ReadAttribute<float>(root, "height") is { } height
            ? new Vector2(width, height)
            : throw Error(root, "svg needs a viewBox, or width and height");
    }

    /// <summary>Null without the attribute.</summary>
    private static T? ReadAttribute<T>(XmlReader root, string name)
        where T : struct
    {
        if (root.GetAttribute(name) is not { } text)
            return null;
        // drawing programs write "12px" and "0,0,12,12"
        string numbers = text.Replace("px", "").Replace(',', ' ');
        return ContentValues.TryRead(typeof(T), numbers, out object? value, out string expected)
            ? (T?)value
            : throw Error(root, $"{name} is \"{text}\", expected {expected}");
    }

    private static ContentException Error(XmlReader root, string message) =>
        ContentException.At(new Uri(root.BaseURI).LocalPath, (IXmlLineInfo)root, message);
}
