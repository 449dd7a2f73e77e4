namespace Marchwyn.Desktop.Art.Baking;

using System.Diagnostics;
using System.Numerics;
using Marchwyn.Desktop.Art.Lettering;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.Typography;
using Microsoft.Xna.Framework.Graphics;

/// <summary>
/// Bakes sprites and glyphs in the background at the window's resolution, and uploads a few each frame.
/// </summary>
internal sealed class PictureHost : IPictureHost, IDisposable
{
    private static readonly TimeSpan UploadTime = TimeSpan.FromMilliseconds(3);
    private static readonly TimeSpan LongestWait = TimeSpan.FromMilliseconds(400);

    private readonly AtlasPages pages;
    private readonly SpriteLibrary library;
    private readonly SpritePainter painter;
    private readonly LetterPainter letterPainter;
    private readonly PictureCache cache;
    private readonly PictureKeys keys = new();
    private readonly string skeletons;
    private readonly PaintQueue queue = new();
    private readonly Dictionary<Sprite, SpriteJob> sprites = [];
    private readonly HashSet<LetterPicture> letters = [];
    private readonly HashSet<string> atlases = [];
    private readonly Resolution resolution = new();
    private int unfinished;
    private bool isMissing;
    private bool hasWaited;

    /// <summary>The window was resized; the old images stay in use until all are rebaked.</summary>
    private bool isRenewing;

    public PictureHost(GraphicsDevice device, World world, string cacheFolder)
    {
        library = world.Sprites;
        pages = new AtlasPages(device);
        cache = new PictureCache(cacheFolder);
        painter = new SpritePainter(library, world.Settings.ContentFolder!, cache, keys);
        skeletons = Path.Combine(world.Settings.ContentFolder!, "lettering", "skeletons.tsv");
        var fonts = new PlayerFonts();
        world.Alphabet.ForeignAdvance = fonts.Advance;
        letterPainter = new LetterPainter(world.Alphabet, fonts);
        PlaceWhite();
    }

    public PictureRegion White { get; private set; }
    public AtlasPages Pages => pages;

    /// <summary>Whether any job is still being rasterised or waiting for upload.</summary>
    public bool IsBusy => unfinished > 0;

    public void Bake(Sprite sprite)
    {
        // it may already be queued as a prefetch; queue it again with a higher priority
        if (!sprites.TryGetValue(sprite, out var job))
            job = Begin(sprite, GroupOf(sprite));
        queue.Add(job, job.Urgency);
        isMissing |= !hasWaited || job.Urgency == Urgency.Interface;
        if (job.Group == PageGroup.Battlefield && atlases.Add(Path.GetDirectoryName(sprite.Name) ?? ""))
            foreach (var neighbour in library.NeighboursOf(sprite))
                if (!sprites.ContainsKey(neighbour))
                    queue.Add(Begin(neighbour, job.Group), Urgency.Ahead);
    }

    public void Bake(LetterPicture letter)
    {
        isMissing = true;
        letters.Add(letter);
        unfinished++;
        queue.Add(new LetterJob(letter, letterPainter, cache, keys, skeletons), Urgency.Interface);
    }

    public void Drop(Sprite sprite)
    {
        if (!sprites.Remove(sprite, out var job))
            return;
        Cancel(job);
        if (job.Group == PageGroup.Ground && sprite.Region.IsBaked)
            pages.Drop(sprite.Region.Page);
    }

    /// <summary>Rasterises a sprite as the window's icon.</summary>
    public void BakeIcon(string name, Action<BakedPicture> show)
    {
        if (library.Find(name) is not { } sprite)
            return;
        unfinished++;
        queue.Add(new IconJob(sprite, painter, show), Urgency.Ahead);
    }

    /// <summary>Tracks the screen size, and rebakes everything once a new size is stable.</summary>
    public void Fit(Vector2 screen, float seconds)
    {
        if (!resolution.Follow(screen, seconds))
            return;
        Log.Info($"pictures are baked for {screen.X} x {screen.Y}");
        if (sprites.Count + letters.Count == 0)
            return;
        pages.BeginAnew();
        PlaceWhite();
        isRenewing = true;
        foreach (var (sprite, old) in sprites.ToList())
            queue.Add(Begin(sprite, old.Group), old.Urgency);
        // rebake only the glyphs on screen: at the new size, texts request different ones anyway
        foreach (var letter in letters.ToList())
            if (letter.LastShown >= Time.FrameCount - 1)
                Bake(letter);
            else if (letters.Remove(letter))
                letter.Forget();
    }

    /// <summary>Uploads finished images, within the frame's time budget.</summary>
    public void TakePainted() => TakePainted(UploadTime);

    private void TakePainted(TimeSpan most)
    {
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < most && queue.TryTakePainted(out var job))
        {
            job!.Place(pages); // not null after a successful dequeue
            Finish();
        }
    }

    private void Finish()
    {
        if (--unfinished > 0)
            return;
        pages.DropRetired();
        isRenewing = false;
    }

    /// <summary>
    /// Waits briefly for the images that this frame requested, so that panels, texts and the first frame appear
    /// complete. Returns true if the draw list must be rebuilt.
    /// </summary>
    public bool WaitForMissing()
    {
        bool waits = isMissing && !isRenewing && !resolution.IsChanging;
        isMissing = false;
        if (!waits)
            return false;
        queue.Wait(hasWaited ? Urgency.Interface : Urgency.Battlefield, LongestWait);
        TakePainted(LongestWait);
        hasWaited = true;
        return true;
    }

    public void Dispose()
    {
        queue.Dispose();
        cache.Dispose();
        pages.Dispose();
    }

    private SpriteJob Begin(Sprite sprite, PageGroup group)
    {
        unfinished++;
        // cancel the job for the previous size
        if (sprites.TryGetValue(sprite, out var old))
            Cancel(old);
        return sprites[sprite] = new SpriteJob(sprite, painter, group, resolution.ScaleOf(group));
    }

    private void Cancel(SpriteJob job)
    {
        job.IsOutdated = true;
        if (job.Take())
            Finish();
    }

    private PageGroup GroupOf(Sprite sprite) =>
        sprite.File is not null ? PageGroup.Ground
        : sprite.IsOnBattlefield || (library.FileOf(sprite) is null && sprite.Photo is null) ? PageGroup.Battlefield
        : PageGroup.Interface;

    private void PlaceWhite()
    {
        byte[] white = new byte[4 * 4 * 4];
        Array.Fill(white, (byte)255);
        var region = pages.Place(new BakedPicture(4, 4, white, default), PageGroup.Interface, 1);
        var middle = (region.UvMin + region.UvMax) / 2;
        White = region with { UvMin = middle, UvMax = middle };
    }
}
