/*
 * Keeps a list of the view ids in use, from which CleanUp releases whatever is left. A single id
 * goes through UnAllocateViewID, either directly or after the delay in ReleaseLater, and stays
 * listed until then.
 */
namespace Marchwyn.Network;

/// <summary>View ids of armies and swarms, released after their destruction or when the room is left.</summary>
public sealed partial class NetworkController
{
    private const float ViewIdReleaseDelaySeconds = 3;

    private readonly List<int> allocatedViewIds = [];

    public void RegisterViewId(int viewId)
    {
        if (!allocatedViewIds.Contains(viewId))
            allocatedViewIds.Add(viewId);
    }

    public void RegisterViewIdForDelayedRemove(int viewId) => StartRoutine(ReleaseLater(viewId));

    public void UnAllocateViewID(int id)
    {
        Client.ReleaseId(id);
        allocatedViewIds.Remove(id);
    }

    public void CleanUp()
    {
        // Runs from the end because UnAllocateViewID removes the entry from this same list.
        for (int i = allocatedViewIds.Count - 1; i >= 0; i--)
            UnAllocateViewID(allocatedViewIds[i]);
    }

    private IEnumerator<Wait> ReleaseLater(int viewId)
    {
        yield return Wait.Seconds(ViewIdReleaseDelaySeconds);
        UnAllocateViewID(viewId);
    }
}
