namespace Marchwyn.Rooms.Protocol;

/// <summary>
/// Who may use which network ids. Players' actor numbers are 1 to 999, objects begin at 1000, so that the two never meet.
/// Each actor has a block of its own to allocate from, which is why an object can exist on its creator at once.
/// </summary>
public static class ObjectIds
{
    public const int MaxActor = 999;

    /// <summary>Fixed ids of objects that outlast levels, such as those of the start scene.</summary>
    public const int FirstLasting = 1000;

    /// <summary>Fixed ids of objects that are part of a level.</summary>
    public const int FirstOfLevel = 2000;
    public const int BlockSize = 10_000;

    public static int FirstOf(int actor) => actor * BlockSize;

    /// <summary>The actor whose block holds the id; 0: a scene's fixed id.</summary>
    public static int AllocatorOf(int id) => id / BlockSize;

    public static bool IsScene(int id) => id is >= FirstLasting and < BlockSize;

    public static bool IsLasting(int id) => id is >= FirstLasting and < FirstOfLevel;

    public static bool IsAllocated(int id) => id >= BlockSize && id < (MaxActor + 1) * BlockSize;
}
