namespace Marchwyn.Network;

/// <summary>Network ids of armies and swarms, given back some time after their end or with the room.</summary>
public sealed partial class NetworkController
{
    private const float ReleaseAfterSeconds = 3;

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
        for (int i = allocatedViewIds.Count - 1; i >= 0; i--)
            UnAllocateViewID(allocatedViewIds[i]);
    }

    private IEnumerator<Wait> ReleaseLater(int viewId)
    {
        yield return Wait.Seconds(ReleaseAfterSeconds);
        UnAllocateViewID(viewId);
    }
}
