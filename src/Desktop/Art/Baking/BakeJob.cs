namespace Marchwyn.Desktop.Art.Baking;

/// <summary>Something to be painted in the background and put on an atlas page afterwards.</summary>
internal abstract class BakeJob
{
    private int taken;

    /// <summary>True for the first who asks: a job may wait in two queues.</summary>
    public bool Take() => Interlocked.Exchange(ref taken, 1) == 0;

    /// <summary>Called by one of the painting threads.</summary>
    public abstract void Paint();

    /// <summary>Called on the main thread once it is painted.</summary>
    public abstract void Place(AtlasPages pages);
}
