namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

/// <summary>
/// Hands out the network ids of this client's own block. It goes round, so an id that was released rests for a long while,
/// and a late release from an earlier room meets no new object.
/// </summary>
internal sealed class IdAllocator
{
    private readonly HashSet<int> taken = [];
    private int actor;
    private int next;

    public void Start(int ownActor)
    {
        actor = ownActor;
        taken.Clear();
    }

    public int Allocate()
    {
        for (int tries = 0; tries < ObjectIds.BlockSize; tries++)
        {
            int id = ObjectIds.FirstOf(actor) + next;
            next = (next + 1) % ObjectIds.BlockSize;
            if (taken.Add(id))
                return id;
        }
        throw new InvalidOperationException(
            $"all {ObjectIds.BlockSize} network ids of player {actor} are in use: release those of destroyed objects"
        );
    }

    public void Release(int id) => taken.Remove(id);
}
