namespace Marchwyn.Desktop;

/// <summary>Something to be painted in the background and put on an atlas page afterwards.</summary>
internal abstract class BakeJob
{
    /// <summary>Called by one of the painting threads.</summary>
    /// <param name="scale">The screen's pixels in one pixel of 1920 × 1080.</param>
    public abstract void Paint(float scale);

    /// <summary>Called on the main thread once it is painted.</summary>
    public abstract void Place(AtlasPages pages);
}
