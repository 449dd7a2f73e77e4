namespace Marchwyn.Tests;

internal static class Garbage
{
    /// <summary>
    /// The bytes that an action allocates each time: the least of several runs, because the JIT compiler's allocations
    /// are sometimes charged to the thread.
    /// </summary>
    public static long Measure(Action action)
    {
        long least = long.MaxValue;
        for (int i = 0; i < 10; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            action();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
