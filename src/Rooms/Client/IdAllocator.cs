namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

/// <summary>
/// Allocates the network ids of this client's block in rotation, so that a released id is not reused for a long time
/// and a late release from an earlier room hits no new object.
/// </summary>
internal sealed class IdAllocator
{
    private readonly HashSet<int> usedIds = [];
    private int actor;
    private int next;

    public void Start(int ownActor)
    {
        actor = ownActor;
        usedIds.Clear();
    }

    public int Allocate()
    {
        for (int tries = 0; tries < ObjectIds.BlockSize; tries++)
        {
            int id = ObjectIds.FirstOf(actor) + next;
            next = (next + 1) % ObjectIds.BlockSize;
            if (usedIds.Add(id))
                return id;
        }
        throw new InvalidOperationException(
            $"all {ObjectIds.BlockSize} network ids of player {actor} are in use: release those of destroyed objects"
        );
    }

    public void Release(int id) => usedIds.Remove(id);
}
