namespace Marchwyn.Desktop;

using System.Collections.Concurrent;
using System.Diagnostics;
using System.Numerics;
using Marchwyn.Engine;
using Microsoft.Xna.Framework.Graphics;

/// <summary>Bakes pictures in the background at the window's resolution and brings them to the graphics card bit by bit.</summary>
internal sealed class PictureHost : IPictureHost, IDisposable
{
    private static readonly TimeSpan UploadTime = TimeSpan.FromMilliseconds(3);

    private readonly AtlasPages pages;
    private readonly SpritePainter painter;
    private readonly LetterPainter letters;
    private readonly BlockingCollection<BakeJob> wanted = [];
    private readonly ConcurrentQueue<BakeJob> finished = new();
    private float scale = 1;

    public PictureHost(GraphicsDevice device, SpriteLibrary sprites, Alphabet alphabet, string contentFolder)
    {
        pages = new AtlasPages(device);
        painter = new SpritePainter(sprites, contentFolder);
        var fonts = new PlayerFonts();
        letters = new LetterPainter(alphabet, fonts);
        alphabet.ForeignAdvance = fonts.Advance;
        byte[] white = new byte[4 * 4 * 4];
        Array.Fill(white, (byte)255);
        var region = pages.Place(new BakedPicture(4, 4, white, default), AtlasPages.Interface, 1);
        var middle = (region.UvMin + region.UvMax) / 2;
        White = region with { UvMin = middle, UvMax = middle };
        for (int i = 0; i < Math.Max(1, System.Environment.ProcessorCount - 1); i++)
            new Thread(PaintWanted) { IsBackground = true, Name = "Painter", Priority = ThreadPriority.BelowNormal }.Start();
    }

    public PictureRegion White { get; }
    public IReadOnlyList<Texture2D> Pages => pages.Textures;

    public void Bake(Sprite sprite) => wanted.Add(new SpriteJob(sprite, painter));
    public void Bake(LetterPicture letter) => wanted.Add(new LetterJob(letter, letters));

    /// <summary>Pictures that are baked from now on fit a screen of this size.</summary>
    public void Fit(Vector2 screen) => scale = screen.Y / 1080;

    public void TakeFinished()
    {
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < UploadTime && finished.TryDequeue(out var done))
            done.Place(pages);
    }

    public void Dispose()
    {
        wanted.CompleteAdding();
        pages.Dispose();
    }

    private void PaintWanted()
    {
        foreach (var job in wanted.GetConsumingEnumerable())
        {
            job.Paint(scale);
            finished.Enqueue(job);
        }
    }
}
