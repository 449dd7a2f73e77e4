namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    public void ShowSwarmUI(bool showSwarmUI)
    {
    }

    public void HideSwarmUI(bool hide) => ShowSwarmUI(!hide);

    public void UpdateSwarmUI(int groupBoidCount, Color groupColor)
    {
    }

    public void UpdateBotNameLabel()
    {
    }

    public Quaternion GetSwarmBottomRotation() => GetCurrentRotation();
}
