namespace Marchwyn.Desktop.Art.Baking;

/// <summary>An image to rasterise in the background and then upload to an atlas page.</summary>
internal abstract class BakeJob
{
    private int claimed;

    /// <summary>Returns true only for the first caller, because a job can be in two queues.</summary>
    public bool TryClaim() => Interlocked.Exchange(ref claimed, 1) == 0;

    /// <summary>Called on a worker thread.</summary>
    public abstract void Rasterize();

    /// <summary>Called on the main thread after rasterising.</summary>
    public abstract void Upload(AtlasPages pages);
}
