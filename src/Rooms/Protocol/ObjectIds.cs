namespace Marchwyn.Rooms.Protocol;

/// <summary>
/// The ranges of network ids. Actor numbers are 1 to 999 and object ids start at 1000, so the two never overlap. Each
/// actor allocates from its own block, so it can create an object without waiting for the server.
/// </summary>
public static class ObjectIds
{
    public const int MaxActor = 999;

    /// <summary>The first fixed id of objects that persist across levels, such as those of the start scene.</summary>
    public const int FirstPersistent = 1000;

    /// <summary>The first fixed id of objects that belong to a level.</summary>
    public const int FirstOfLevel = 2000;
    public const int BlockSize = 10_000;

    public static int FirstOf(int actor) => actor * BlockSize;

    /// <summary>The actor whose block contains the id; 0 for a scene object's fixed id.</summary>
    public static int AllocatorOf(int id) => id / BlockSize;

    public static bool IsScene(int id) => id is >= FirstPersistent and < BlockSize;

    public static bool IsPersistent(int id) => id is >= FirstPersistent and < FirstOfLevel;

    public static bool IsAllocated(int id) => id >= BlockSize && id < (MaxActor + 1) * BlockSize;
}
