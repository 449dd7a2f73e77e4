namespace Marchwyn.Network;

public sealed partial class NetworkController
{
    public void RegisterViewId(int viewId)
    {
    }

    public void RegisterViewIdForDelayedRemove(int viewId)
    {
    }

    public void UnAllocateViewID(int id)
    {
    }

    public void CleanUp()
    {
    }
}
