namespace Marchwyn.Desktop.Art.Baking;

using System.Diagnostics;
using System.Numerics;
using Marchwyn.Desktop.Art.Lettering;
using Marchwyn.Desktop.Drawing;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.Typography;

/// <summary>
/// Bakes sprites and glyphs in the background at the window's resolution, and uploads a few each frame.
/// </summary>
internal sealed class TextureBaker : ITextureBaker, IDisposable
{
    /// <summary>
    /// A player sees some hundreds in an evening. But strangers can put ever new letters into their names, and would fill
    /// the memory.
    /// </summary>
    private const int MaxGlyphs = 5_000;

    private static readonly TimeSpan UploadBudget = TimeSpan.FromMilliseconds(3);
    private static readonly TimeSpan MaxWait = TimeSpan.FromMilliseconds(400);

    private readonly AtlasPages pages;
    private readonly SpriteLibrary library;
    private readonly SpriteRasterizer spriteRasterizer;
    private readonly GlyphRasterizer glyphRasterizer;
    private readonly ImageCache cache;
    private readonly ImageCacheKeys keys = new();
    private readonly string skeletonFile;
    private readonly BakeQueue queue = new();
    private readonly Dictionary<Sprite, SpriteJob> sprites = [];
    private readonly HashSet<BakedGlyph> glyphs = [];
    private readonly HashSet<string> atlases = [];
    private readonly BakeResolution resolution = new();
    private int unfinished;
    private bool hasMissing;
    private bool hasWaited;

    public TextureBaker(IPainter painter, World world, string cacheFolder)
    {
        library = world.Sprites;
        pages = new AtlasPages(painter);
        cache = new ImageCache(cacheFolder);
        spriteRasterizer = new SpriteRasterizer(library, world.Settings.ContentFolder!, cache, keys);
        skeletonFile = SkeletonFile.GetPath(world.Settings.ContentFolder!);
        var fonts = new SystemFonts();
        world.Font.FallbackAdvance = fonts.Advance;
        glyphRasterizer = new GlyphRasterizer(world.Font, fonts);
        PackWhitePixel();
    }

    public AtlasRegion White { get; private set; }
    public AtlasPages Pages => pages;

    /// <summary>Whether any job is still being rasterised or waiting for upload.</summary>
    public bool IsBusy => unfinished > 0;

    public void Bake(Sprite sprite)
    {
        // it may already be queued as a prefetch; queue it again with a higher priority
        if (!sprites.TryGetValue(sprite, out var job))
            job = CreateJob(sprite, GetPageGroup(sprite));
        queue.Add(job, job.Priority);
        hasMissing |= !hasWaited || job.Priority == BakePriority.Interface;
        if (
            job.Group is PageGroup.World or PageGroup.LargeUnits
            && atlases.Add(Path.GetDirectoryName(sprite.Name) ?? "")
        )
            foreach (var neighbour in library.GetRelated(sprite))
                if (!sprites.ContainsKey(neighbour))
                    queue.Add(CreateJob(neighbour, job.Group), BakePriority.Prefetch);
    }

    public void Bake(BakedGlyph glyph) => Bake(glyph, BakePriority.Text);

    public void AwaitText() => hasMissing = true;

    public void Release(Sprite sprite)
    {
        if (!sprites.Remove(sprite, out var job))
            return;
        Cancel(job);
        if (job.Group == PageGroup.Ground && sprite.Region.IsBaked)
            pages.RemovePage(sprite.Region.Page);
    }

    /// <summary>Rasterises a sprite as the window's icon.</summary>
    public void BakeIcon(string name, Action<BakedImage> onReady)
    {
        if (library.Find(name) is not { } sprite)
            return;
        unfinished++;
        queue.Add(new IconJob(sprite, spriteRasterizer, onReady), BakePriority.Prefetch);
    }

    /// <summary>
    /// Tracks the screen size, and rebakes everything once a new size is stable, or when there are too many glyphs. The
    /// old images stay in use until all are done, and what a screen shows for the first time comes before them.
    /// </summary>
    public void UpdateResolution(Vector2 screen, float seconds)
    {
        if (!resolution.Update(screen, seconds) && glyphs.Count <= MaxGlyphs)
            return;
        Log.Info($"images are baked for {screen.X} x {screen.Y}");
        if (sprites.Count + glyphs.Count == 0)
            return;
        pages.RetireAll();
        PackWhitePixel();
        foreach (var (sprite, old) in sprites.OrderBy(static pair => pair.Value.Priority).ToList())
            queue.Add(CreateJob(sprite, old.Group), GetResizedPriority(sprite.Region, old.Priority));
        // rebake only the glyphs on screen: at the new size, texts request different ones anyway
        foreach (var glyph in glyphs.ToList())
            if (glyph.LastDrawnFrame >= Time.FrameCount - 1)
                Bake(glyph, GetResizedPriority(glyph.Face, BakePriority.Text));
            else if (glyphs.Remove(glyph))
                glyph.Evict();
    }

    /// <summary>Uploads finished images, within the frame's time budget.</summary>
    public void UploadFinished() => UploadFinished(UploadBudget, isUrgentOnly: false);

    private void UploadFinished(TimeSpan budget, bool isUrgentOnly)
    {
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < budget && queue.TryDequeueFinished(isUrgentOnly, out var job))
        {
            job!.Upload(pages); // not null after a successful dequeue
            CompleteJob();
        }
    }

    private void CompleteJob()
    {
        if (--unfinished > 0)
            return;
        pages.RemoveRetired();
    }

    /// <summary>
    /// Waits briefly for the images that this frame requested, so that panels, texts and the first frame appear
    /// complete. Returns true if the draw list must be rebuilt.
    /// </summary>
    public bool WaitForMissing()
    {
        if (!hasMissing || resolution.IsChanging)
            return false;
        hasMissing = false;
        queue.Wait(hasWaited ? BakePriority.Interface : BakePriority.World, MaxWait);
        UploadFinished(MaxWait, isUrgentOnly: true);
        hasWaited = true;
        return true;
    }

    public void Dispose()
    {
        queue.Dispose();
        cache.Dispose();
        pages.Dispose();
    }

    private static BakePriority GetResizedPriority(AtlasRegion old, BakePriority priority) =>
        old.IsBaked ? BakePriority.Resized : priority;

    private void Bake(BakedGlyph glyph, BakePriority priority)
    {
        glyphs.Add(glyph);
        unfinished++;
        queue.Add(new GlyphJob(glyph, glyphRasterizer, cache, keys, skeletonFile), priority);
    }

    private SpriteJob CreateJob(Sprite sprite, PageGroup group)
    {
        unfinished++;
        // cancel the job for the previous size
        if (sprites.TryGetValue(sprite, out var old))
            Cancel(old);
        return sprites[sprite] = new SpriteJob(sprite, spriteRasterizer, group, resolution.GetScale(group));
    }

    private void Cancel(SpriteJob job)
    {
        job.IsOutdated = true;
        if (job.TryClaim())
            CompleteJob();
    }

    private PageGroup GetPageGroup(Sprite sprite) =>
        sprite.File is not null ? PageGroup.Ground
        : library.GetFile(sprite) is not null || sprite.EncodedBytes is not null
            ? (sprite.IsInWorld ? PageGroup.World : PageGroup.Interface)
        : sprite.Zoom <= 1 && sprite.Name.Contains("soldier", StringComparison.Ordinal) ? PageGroup.World
        : PageGroup.LargeUnits;

    private void PackWhitePixel()
    {
        byte[] white = new byte[4 * 4 * 4];
        Array.Fill(white, (byte)255);
        var region = pages.Pack(new BakedImage(4, 4, white, default), PageGroup.Interface, 1);
        var center = (region.UvMin + region.UvMax) / 2;
        White = region with { UvMin = center, UvMax = center };
    }
}
